/*
 * Sorts reward ids into kinds, describes them for display and grants them. GetRewardTypeById
 * decides the kind from the id alone; GetRewardShowById uses it to pick the table that fills the
 * record, and Grant to pick the manager that receives the reward. The map helpers add up counts by
 * id for the rolling code and for costs or rewards written in tables.
 */
#include "player/rewards/reward_tools.h"

#include "data/game_config.h"
#include "data/tables/hero_rows.h"
#include "data/tables/shared_rows.h"
#include "data/tables/shop_rows.h"
#include "data/tables/table_manager.h"
#include "framework/jxlite_log.h"
#include "framework/va_dozavu.h"
#include "player/equipment/equip_system_manager.h"
#include "player/heroes/hero_system_manager.h"
#include "player/items/sim_data_manager.h"
#include "player/language/language_manager.h"
#include "player/tools/number_tools.h"
#include "shop/chests/treasure_chest_manager.h"

using namespace JXLite;
using Main::SystemDefine::RewardType;

namespace Main::RewardTools {
namespace {

template <class Row> const Row *Find(int id) {
	return VadoZavu::TableMgr().GetTable<Row>().Find(id);
}

// An empty key means that there is no text, so it is not looked up.
std::string TextOf(const std::string &key) {
	return key.empty() ? key : Tr(key);
}

// Items and equipment are described by the same columns.
template <class Row> void DescribeThing(RewardShow &show, const Row &row) {
	show.Icon = "ui://Common/" + row.Icon;
	show.Name = TextOf(row.NameKey);
	show.Desc = TextOf(row.TipsKey);
	show.Rarity = row.Rarity;
	show.Quality = row.Quality;
}

void Describe(RewardShow &show, const ItemsCfg &row) {
	DescribeThing(show, row);
	show.SortId = row.Sort;
}

// Sets no SortId, so equipment keeps the 1 that GetRewardShowById starts with.
void Describe(RewardShow &show, const EquipCfg &row) {
	DescribeThing(show, row);
}

// Icon stays empty for a hero. PictureOf in the display code relies on that to fetch the hero's
// own picture instead.
void Describe(RewardShow &show, const HeroCardCfg &row) {
	show.Name = TextOf(row.Name);
	show.Rarity = row.Rarity;
	show.Quality = row.Quality;
	show.SortId = row.Sort;
}

void Describe(RewardShow &show, const RankBoxCfg &row) {
	if (TreasureChestManager::Ins().IsTreasureChestFull()) {
		show.Icon = "ui://Common/RankBox0";
		show.Name = Tr("Q3RankBoxTip6");
		show.Quality = 1;
		return;
	}
	show.Icon = "ui://Common/" + row.Icon;
	// The name is the second entry, so a shorter list gives an empty name.
	show.Name = row.BoxName.size() > 1 ? TextOf(row.BoxName[1]) : "";
	show.Quality = row.Quality;
}

// The row type selects the Describe overload. If the row is missing, the record keeps its type, id
// and count but has no name or picture.
template <class Row> void DescribeFrom(RewardShow &show) {
	if (const Row *row = Find<Row>(show.Id))
		Describe(show, *row);
	else
		Debugger::LogError(LogKey::DEV5, "物品配置不存在id:", show.Id);
}

// Items are changed once by the whole count, while chests, heroes and equipment are created piece
// by piece. The type stands in each loop's condition, so at most one loop runs, and UnDefined
// grants nothing. Only items pass `reason` on.
void Grant(RewardType type, int id, int count, std::string_view reason) {
	if (type == RewardType::Item)
		SimDataManager::Ins().ChangeResItemNum(id, count, reason, {.isShowSeniorReward = false});
	for (int piece = 0; type == RewardType::TreasureChest && piece < count; ++piece)
		TreasureChestManager::Ins().CreateTreasureChest(id);
	for (int piece = 0; type == RewardType::Hero && piece < count; ++piece)
		HeroSystemManager::Ins().CreateHero(id, false);
	for (int piece = 0; type == RewardType::Equip && piece < count; ++piece)
		EquipSystemManager::Ins().CreateEquip(id);
}

}

// Both ends of each range belong to it. A new kind of reward needs a range here, a case in
// GetRewardShowById and a branch in Grant.
RewardType GetRewardTypeById(int id) {
	using namespace GameConfig::IdArea;
	if (id >= ItemsMin && id <= ItemsMax)
		return RewardType::Item;
	if (id >= HeroMin && id <= HeroMax)
		return RewardType::Hero;
	if (id >= TreasureChestMin && id <= TreasureChestMax)
		return RewardType::TreasureChest;
	if (id >= EquipMin && id <= EquipMax)
		return RewardType::Equip;
	Debugger::LogError(LogKey::DEV5, "id:", id, "未划分物品类型");
	return RewardType::UnDefined;
}

RewardShow GetRewardShowById(int id, int num) {
	RewardShow show{.Type = GetRewardTypeById(id), .Id = id, .Number = num, .SortId = 1};
	switch (show.Type) {
		case RewardType::Item: DescribeFrom<ItemsCfg>(show); break;
		case RewardType::Hero: DescribeFrom<HeroCardCfg>(show); break;
		case RewardType::TreasureChest: DescribeFrom<RankBoxCfg>(show); break;
		case RewardType::Equip: DescribeFrom<EquipCfg>(show); break;
		case RewardType::UnDefined: break;
	}
	return show;
}

// Builds the whole record for its picture, so the count does not matter. Heroes give an empty
// string.
std::string IconOf(int id) {
	return GetRewardShowById(id, 0).Icon;
}

// A new id starts from 0 and joins the end of the map; a known id keeps its place and only its
// count grows.
void AddIntDic(RewardMap &rewards, int id, int count) {
	int &total = rewards[id];
	total = SaturatingAdd(total, count);
}

void MergeIntDic(RewardMap &into, const RewardMap &from) {
	for (const auto &[id, count] : from)
		AddIntDic(into, id, count);
}

// The pairs {101, 2}, {102, 1}, {101, 3} give 5 of 101 and 1 of 102. Entries with fewer than two
// numbers are skipped, and numbers after the second are ignored.
RewardMap FromPairs(std::span<const std::vector<int>> pairs) {
	RewardMap rewards;
	for (const std::vector<int> &pair : pairs)
		if (pair.size() >= 2)
			AddIntDic(rewards, pair[0], pair[1]);
	return rewards;
}

void ReceiveCommonItem(int id, std::string_view reason, int num) {
	Grant(GetRewardTypeById(id), id, num, reason);
}

// Heroes in a map are created, unlike those in a list.
void ReceiveCommonItemDict(const RewardMap &rewards, std::string_view reason) {
	for (const auto &[id, count] : rewards)
		ReceiveCommonItem(id, reason, count);
}

// Goes by the Type in the record and does not work it out from the id again. A refused hero is
// logged, and the rest of the list is still granted.
void ReceiveCommonItemDict(const std::vector<RewardShow> &rewards, std::string_view reason) {
	for (const RewardShow &reward : rewards)
		if (reward.Type == RewardType::Hero)
			JXLiteLog::LogError("请配置英雄整卡");
		else
			Grant(reward.Type, reward.Id, reward.Number, reason);
}

}
