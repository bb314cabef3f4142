#pragma once

#include <optional>

#include "services/server/own_rank.h"
#include "services/server/service_base.h"

namespace Main {

struct CrusadeGroup {
	std::string group;
	int group_level = 0;
};
BOOST_DESCRIBE_STRUCT(CrusadeGroup, (), (group, group_level))

struct CrusadeRankItem {
	int64_t rank_value = 0; // the score
	int rank = 0;			// the place
	std::string name;
	int icon = 0, frame = 0;
	std::string frid;
};
BOOST_DESCRIBE_STRUCT(CrusadeRankItem, (), (rank_value, rank, name, icon, frame, frid))

// The player's own standing, and that of the whole group.
struct CrusadeRankData {
	bool on_rank = false;
	int64_t rank_value = 0;
	int rank = 0;
	std::string uname;
	int icon = 0, frame = 0;
	std::vector<CrusadeRankItem> rank_list;
	int group_level = 0;
};
BOOST_DESCRIBE_STRUCT(CrusadeRankData, (), (on_rank, rank_value, rank, uname, icon, frame, rank_list, group_level))

// Rankings within groups of players. No mode uses them, and start-up doesn't register this client. A failure is logged
// and yields nothing.
class CrusadeService : public JXLite::ServiceBase {
public:
	engine::Task<std::optional<CrusadeGroup>> GetGroup(int64_t tag, int lv);
	// As much of it as could be read.
	engine::Task<OwnRank> UpdGroup(std::string group, int64_t tag, std::string uname, int icon, int frame,
								   int64_t rankValue, int64_t checkTime);
	// The server's refusal reaches the caller.
	engine::Task<std::optional<CrusadeRankData>> GetRankList(std::string group, int64_t tag);
	engine::Task<> ClearUserData();
};

}
