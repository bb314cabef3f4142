#pragma once

#include "services/server/own_rank.h"
#include "services/server/service_base.h"

namespace Main {

struct ChessRankItem {
	int64_t rank_value = 0; // the score
	int rank = 0;			// the place
	std::string name;
	int icon = 0, frame = 0;
	std::string frid, v;
};
BOOST_DESCRIBE_STRUCT(ChessRankItem, (), (rank_value, rank, name, icon, frame, frid, v))

struct ChessAreaRankItem {
	int64_t rank_value = 0;
	int rank = 0, area = 0;
};
BOOST_DESCRIBE_STRUCT(ChessAreaRankItem, (), (rank_value, rank, area))

struct ChessRanking {
	int64_t rank_value = 0; // the player's own
	int rank = 0;
	std::vector<ChessRankItem> rank_list;
	std::vector<ChessAreaRankItem> area_rank_list;
};

// The auto-chess area and its rankings. A season's tag is the second at which it starts. Failures reach the caller.
class ChessService : public JXLite::ServiceBase {
public:
	engine::Task<int> GetArea();
	engine::Task<> SetArea(int area);
	engine::Task<ChessRanking> GetRankList(int64_t tag);

	// Asleep: the game calls none of these.
	engine::Task<OwnRank> UpdGroup(int64_t tag, int rankValue, int64_t checkTime);
};

}
