#include "battle/systems/selected_system.h"

#include "battle/balls/ball_component.h"
#include "battle/effects/asset_cache_manager.h"
#include "battle/entities/entity_manager.h"
#include "battle/entities/hero/hero_entity.h"
#include "battle/systems/base_battle.h"
#include "data/tables/battle_rows.h"
#include "data/tables/table_manager.h"
#include "framework/utility/id_factory.h"
#include "framework/va_dozavu.h"

namespace DOvid {

using DOvidConfig::ItemMaxLevel;

int SelectedSystem::AddBattleItemCfg(const Main::BattleItemsCfg &row) {
	EquipedItems &items = ListFor(row);
	for (int index = 0; index < std::ssize(items); ++index)
		if (items[index]->BattleItemId == row.ID && items[index]->Level < ItemMaxLevel) {
			SelectItemUpgrade(items, index);
			return items[index]->Level;
		}
	CreatNewSelectItem(row.ID, 1, JXLite::IdFactory::NewGuid(), EBattleItemType{row.Type});
	return 1;
}

void SelectedSystem::SelectItemUpgrade(EquipedItems &items, int index) {
	++items[index]->Level;
	if (&items == &SelectedBalls && Balls())
		Balls()->UpgradeBall(items[index]);
}

void SelectedSystem::CreatNewSelectItem(int cid, int lv, int insId, EBattleItemType itemType) {
	AddBattleItem(std::make_shared<EquipedItem>(EquipedItem{cid, lv, insId, itemType}));
}

void SelectedSystem::AddBattleItem(EquipedItemPtr item) {
	const auto *row = Battle.Assets().GetRow<Main::BattleItemsCfg>("BattleItems", item->BattleItemId);
	if (!row)
		return;
	EquipedItems &items = ListFor(*row);
	items.push_back(item);
	if (&items == &SelectedBalls && Balls())
		Balls()->CreateBall(std::move(item));
}

EquipedItemPtr SelectedSystem::GetBallEquipedItemWithId(int ballId, int lv) const {
	for (const EquipedItemPtr &ball : SelectedBalls)
		if (ball->BattleItemId == ballId && ball->Level == lv)
			return ball;
	return nullptr;
}

void SelectedSystem::RemoveBalls(std::array<int, 2> removeIds) {
	const auto findTop = [this](int id, EquipedItems::iterator taken) {
		return std::ranges::find_if(SelectedBalls, [&](const EquipedItemPtr &ball) {
			return ball->BattleItemId == id && ball->Level >= ItemMaxLevel && &ball != std::to_address(taken);
		});
	};
	const auto none = SelectedBalls.end(), first = findTop(removeIds[0], none), second = findTop(removeIds[1], first);
	if (first == none || second == none)
		return;
	for (const auto &ball : {std::max(first, second), std::min(first, second)}) {
		if (Balls())
			Balls()->RemoveBall(**ball);
		SelectedBalls.erase(ball);
	}
}

void SelectedSystem::AddMergeRecord(EquipedItemPtr consume1, EquipedItemPtr consume2, const EquipedItemPtr &result) {
	if (result)
		_allMergeRecord[result->SelectInsId] = {std::move(consume1), std::move(consume2)};
}

EquipedItems SelectedSystem::GetEquipCount(const EquipedItemPtr &equip) const {
	EquipedItems makeUp{equip};
	const Parts *record = PartsOf(equip);
	if (!record)
		return makeUp;
	const auto &[first, second] = *record;
	for (const EquipedItemPtr &part : PartsOf(first) ? *record : Parts{second, first}) {
		makeUp.push_back(part);
		if (const Parts *own = PartsOf(part))
			makeUp.insert(makeUp.end(), own->begin(), own->end());
	}
	return makeUp;
}

EquipedItems &SelectedSystem::ListFor(const Main::BattleItemsCfg &row) {
	return EBattleItemType{row.Type} == EBattleItemType::PassiveProp ? SelectedProps : SelectedBalls;
}

const SelectedSystem::Parts *SelectedSystem::PartsOf(const EquipedItemPtr &item) const {
	const auto record = item ? _allMergeRecord.find(item->SelectInsId) : _allMergeRecord.end();
	return record == _allMergeRecord.end() ? nullptr : &record->second;
}

BallComponent *SelectedSystem::Balls() const {
	HeroEntity *hero = Battle.Entities().FirstHero();
	return hero ? &hero->GetBallComponent() : nullptr;
}

}
