/*
 * Rolls drop bags into maps of rewards, opens random boxes and, on request, grants what came out.
 * A Roll collects a bag's rows from the drop table, picks among them by the bag's draw type and
 * follows rows that name further bags. Repeated rolls go through AddRolls, which merges their
 * results. Opening boxes leads back into AddRolls with checkRandom off, which ends that recursion
 * after one level.
 */
#include "player/rewards/reward_tools.h"

#include "data/game_config.h"
#include "data/tables/hub_enums.h"
#include "data/tables/shared_rows.h"
#include "data/tables/table_manager.h"
#include "framework/jxlite_log.h"
#include "framework/va_dozavu.h"
#include "player/profile/rank_tool.h"
#include "player/tools/number_tools.h"
#include "player/tools/random_tools.h"

#include <fmt/ranges.h>

using namespace JXLite;

namespace Main {

// Subtracts the weights in turn from a random number until it falls below zero. With weights 20,
// 0, 30 and a draw of 20 the rest goes 0, 0, -30, so index 2 is picked and the weight of 0 is
// passed over. An empty span also gives 0, so a caller that indexes with the result must rule that
// out first, as Draw does.
int CommonTools::WeightRandom(std::span<const int> weights) {
	int total = 0;
	for (const int weight : weights)
		total = SaturatingAdd(total, std::max(weight, 0));
	int drawn = RandomRange(0, total);
	for (size_t index = 0; index < weights.size(); ++index)
		if ((drawn -= std::max(weights[index], 0)) < 0)
			return static_cast<int>(index);
	return std::max(static_cast<int>(weights.size()) - 1, 0);
}

namespace RewardTools {
namespace {

constexpr int AnyRank = -1, WholeChance = 10000;

// One roll of a bag and of the bags within it, each of which counts once.
class Roll {
public:
	RewardMap rewards;

	void Draw(int bagID) {
		if (std::ranges::count(_visited, bagID) > 0) {
			JXLiteLog::LogError(fmt::format("循环引用: list:{} current:{}", fmt::join(_visited, ","), bagID));
			return;
		}
		_visited.push_back(bagID);
		const DropBag bag = GetDropCfgByBagID(bagID);
		if (bag.type == DrawType::Independent)
			CalItemIndependentNew(bag);
		else if (bag.type == DrawType::Dependent && !bag.rows.empty())
			CalDependentNew(bag);
	}

private:
	// No hero is collected by fragments, so their rows never drop by their own weight.
	void CalDependentNew(const DropBag &bag) {
		// One weight for each row, with 0 for a row that may not drop, so that the picked index
		// also fits bag.rows. When all are 0, the last row is taken.
		std::vector<int> weights;
		for (const DropCfg *row : bag.rows)
			weights.push_back(
				FitsRank(*row) && ContentType{row->ContentType} != ContentType::HeroFragment ? row->ContentWeight : 0);
		Take(*bag.rows[static_cast<size_t>(CommonTools::WeightRandom(weights))]);
	}

	// Each row has its own draw against 10000, so a bag may give nothing or several rewards. A
	// ContentWeight of 2500 passes on a draw of 2499 and fails on 2500.
	void CalItemIndependentNew(const DropBag &bag) {
		for (const DropCfg *row : bag.rows) {
			if (CommonTools::RandomRange(0, WholeChance) >= row->ContentWeight || !FitsRank(*row))
				continue;
			if (ContentType{row->ContentType} == ContentType::HeroFragment)
				JXLiteLog::Log("排除未解锁且未拥有的英雄的碎片: ", row->ID);
			else
				Take(*row);
		}
	}

	bool FitsRank(const DropCfg &row) const { return row.Rank == AnyRank || row.Rank == _rank; }

	// A nested bag is rolled once, whatever its ContentNum.
	void Take(const DropCfg &row) {
		if (ContentType{row.ContentType} == ContentType::Bag)
			Draw(row.ContentId);
		else
			AddIntDic(rewards, row.ContentId, row.ContentNum);
	}

	// Read once for each Roll, so nested bags are drawn for the same rank.
	const int _rank = RankTool::GetRankPre();
	// Bags stay listed after their Draw has ended, so a bag that two rows lead to is drawn for the
	// first of them only.
	std::vector<int> _visited;
};

// The bag that an item stands for, if it is a random box.
std::optional<int> BagInside(int id) {
	const ItemsCfg *item = VadoZavu::TableMgr().GetTable<ItemsCfg>().Find(id);
	const bool isBox = item && item->Type == static_cast<int>(GameConfig::ResourceType::RandomDrop);
	return isBox && !item->TypePar.empty() ? std::optional(item->TypePar.front()) : std::nullopt;
}

void AddRolls(RewardMap &rewards, int bagID, int rolls, bool checkRandom) {
	for (int roll = 0; roll < rolls; ++roll)
		MergeIntDic(rewards, CalDropByBagIDNew(bagID, checkRandom));
}

void ListRows(int bagID, std::vector<RewardShow> &list, std::vector<int> &visited) {
	visited.push_back(bagID);
	for (const DropCfg *row : GetDropCfgByBagID(bagID).rows)
		if (ContentType{row->ContentType} != ContentType::Bag)
			list.push_back(GetRewardShowById(row->ContentId, row->ContentNum));
		else if (std::ranges::count(visited, row->ContentId) == 0)
			ListRows(row->ContentId, list, visited);
}

}

// The draw type comes from the row with the lowest BagIndex, or the first such row in the table if
// several share it. With indexes 3, 1, 2 the second row decides.
DropBag GetDropCfgByBagID(int bagID) {
	DropBag bag;
	int leastIndex = 1000; // rows from here on have no say in how the bag is drawn
	for (const DropCfg &row : VadoZavu::TableMgr().GetTable<DropCfg>()) {
		if (row.DropBagId != bagID)
			continue;
		bag.rows.push_back(&row);
		if (row.BagIndex < leastIndex) {
			leastIndex = row.BagIndex;
			bag.type = static_cast<DrawType>(row.RandomType);
		}
	}
	if (bag.rows.empty())
		JXLiteLog::LogError("没有找到bagID为", bagID, "的掉落配置");
	return bag;
}

RewardMap CalDropByBagIDNew(int bagID, bool checkRandom) {
	Roll roll;
	roll.Draw(bagID);
	return checkRandom ? CalRandomItems(roll.rewards) : roll.rewards;
}

// Take A, box, B, box with the contents X, A, Y, Z. X gets the last box's place, Y the first
// one's, and Z goes to the end. A is appended too, but AddIntDic adds it to the A that already
// stands in front. The result is A, Y, B, X, Z.
RewardMap CalRandomItems(const RewardMap &rewards) {
	RewardMap contents;
	std::vector<std::optional<std::pair<int, int>>> places;
	std::vector<size_t> freed;
	for (const auto &entry : rewards) {
		const std::optional<int> bag = BagInside(entry.first);
		if (bag) {
			AddRolls(contents, *bag, entry.second, false);
			freed.push_back(places.size());
		}
		places.push_back(bag ? std::nullopt : std::optional(entry));
	}
	for (const auto &entry : contents) {
		// A box among the contents counts as new even if its id is in rewards, because its own
		// place was emptied above.
		const bool isNew = !rewards.contains(entry.first) || BagInside(entry.first);
		if (isNew && !freed.empty()) { // the place that was freed last is taken first
			places[freed.back()] = entry;
			freed.pop_back();
		} else {
			places.emplace_back(entry);
		}
	}
	RewardMap opened;
	for (const auto &place : places)
		if (place)
			AddIntDic(opened, place->first, place->second);
	return opened;
}

RewardMap GetCommonItemDictByDropsNew(const engine::OrderedMap<int, int> &drops, bool checkRandom) {
	RewardMap rewards;
	for (const auto &[bagID, rolls] : drops)
		AddRolls(rewards, bagID, rolls, checkRandom);
	return rewards;
}

std::vector<RewardShow> GetRewardsByBagIDNew(int bagID, std::string_view reason, int num, bool isAddReward,
											 bool checkRandom) {
	std::vector<RewardShow> list;
	for (const auto &[id, count] : GetCommonItemDictByDropsNew({{bagID, num}}, checkRandom))
		list.push_back(GetRewardShowById(id, count));
	// This overload logs a hero instead of creating it, though the hero stays in the returned
	// list.
	if (isAddReward)
		ReceiveCommonItemDict(list, reason);
	return list;
}

std::vector<RewardShow> RollOnce(int bagID) {
	return GetRewardsByBagIDNew(bagID, {}, 1, false);
}

std::vector<RewardShow> GetAllPossibleReward(int bagID) {
	std::vector<RewardShow> list;
	std::vector<int> visited;
	ListRows(bagID, list, visited);
	return list;
}

}
}
