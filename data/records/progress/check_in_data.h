#pragma once

#include "data/records/data_block.h"
#include "data/records/db_name_config.h"

namespace Main {

struct CheckInComplexCfg;
struct CheckInDayCfg;

// How one kind of check-in stands.
struct CheckInGroupInfo {
	std::vector<int> dates; // of this cycle's check-ins: day numbers, rising
	int curLoop = 0;		// this cycle, from 0; the tables count their loops from 1
	int loopCount = 0;		// cycles ended
};
BOOST_DESCRIBE_STRUCT(CheckInGroupInfo, (), (dates, curLoop, loopCount))

// The days on which the player has checked in, and the rules for it. A kind counts either visits, from 1, or calendar
// days since its cycle's first visit, from 0. Windows ask in this order: GetCheckIn, CanCheckIn, CheckIn; the rewards
// are theirs to grant.
class CheckInData : public DataBlock {
public:
	CheckInData() : DataBlock(DBNameConfig::CheckInDBName) {}

	Property<OrderedMap<int, CheckInGroupInfo>> CheckInDict{*this, "CheckInDict"}; // by kind

	std::optional<CheckInGroupInfo> GetCheckIn(int type); // ends a finished cycle first; none for an unknown kind
	bool CanCheckIn(int type);
	int CheckIn(int type);		 // the day index earned, or -1
	void ResetCheckIn(int type); // begins the next cycle

	// The tables
	static const CheckInComplexCfg *GetCheckGroupConfigByType(int type);
	static int GetLastRewardLoop(int gid);
	static std::vector<const CheckInDayCfg *> GetRewardConfigList(int gid, int loop); // past the last loop, the last
	static const CheckInDayCfg *GetRewardConfigByDay(int gid, int loop, int dayTime);

	// Asleep: the game calls none of these.
	bool HasRefreshTime(int type); // the kind's last cycle isn't over yet

private:
	const CheckInGroupInfo &StateOf(const CheckInComplexCfg &kind);
	bool IsOpenToday(const CheckInComplexCfg &kind);
};

}
