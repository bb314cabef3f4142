#pragma once

#include "data/records/data_block.h"
#include "data/records/db_name_config.h"

#include <fmt/format.h>

#include <algorithm>

namespace Main {

// How often each past war has been won, and which of its rewards are claimed. Ids are rows of FightPastChallengeCfg.
class PastWarsData : public DataBlock {
public:
	PastWarsData() : DataBlock(DBNameConfig::PastWarsDBName) {}

	Property<std::vector<std::string>> ReceivedList{*this, "ReceivedList"};
	Property<OrderedMap<int, int>> WarsData{*this, "WarsData"};

	int GetWarIndex(int id) const { return WarsData->contains(id) ? WarsData->at(id) : 0; }
	void PassWar(int id) {
		WarsData.Edit([&](auto &wins) { ++wins[id]; });
	}
	bool CheckRewardReveice(int id, int index) const { return std::ranges::count(*ReceivedList, Key(id, index)) > 0; }
	void ReceiveReward(int id, int index) {
		ReceivedList.Edit([&](auto &claimed) { claimed.push_back(Key(id, index)); });
	}

private:
	static std::string Key(int id, int index) { return fmt::format("{}-{}", id, index); }
};

}
