/*
 * Keeps a list of the rewards already shown, each known by its type and id together, so the same
 * id under another type counts as a different reward.
 */
#pragma once

#include "data/records/data_block.h"
#include "data/records/db_name_config.h"

#include <algorithm>

namespace Main {

struct ShowSeniorRewardItem {
	int type = 0; // a SystemDefine::RewardType
	int id = 0;

	bool operator==(const ShowSeniorRewardItem &) const = default;
};
BOOST_DESCRIBE_STRUCT(ShowSeniorRewardItem, (), (type, id))

// The rewards that have had their showcase, which some get only once.
class ShowSeniorRewardData : public DataBlock {
public:
	ShowSeniorRewardData() : DataBlock(DBNameConfig::ShowSeniorDBName) {}

	Property<std::vector<ShowSeniorRewardItem>> ShowSeniorRewardItems{*this, "ShowSeniorRewardItems"};

	// Adds without looking for an equal entry; duplicates don't change the answer, as CheckHistory
	// only asks whether there is at least one.
	void AddShowHistory(int type, int id) {
		ShowSeniorRewardItems.Edit([&](auto &shown) { shown.push_back({type, id}); });
	}
	bool CheckHistory(int type, int id) const {
		return std::ranges::count(*ShowSeniorRewardItems, ShowSeniorRewardItem{type, id}) > 0;
	}
};

}
