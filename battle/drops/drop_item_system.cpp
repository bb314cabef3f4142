/*
 * Puts rewards on the field as drops and pays them out when they are collected. A drop in play is
 * listed in _allDropItems; RemoveDropItem takes it off that list, resets it and returns it to the
 * pool for the next reward. What is left when the battle ends is removed without being paid.
 */
#include "battle/drops/drop_item_system.h"

#include "battle/drops/collect_show.h"
#include "battle/drops/drop_item.h"
#include "battle/effects/asset_cache_manager.h"
#include "battle/entities/entity_factory.h"
#include "battle/entities/entity_manager.h"
#include "battle/entities/hero/player_entity.h"
#include "battle/systems/base_battle.h"
#include "battle/systems/ui_system.h"
#include "data/records/reward_show.h"
#include "data/tables/shared_rows.h"
#include "data/tables/table_manager.h"
#include "engine/world/node.h"
#include "framework/va_dozavu.h"

namespace DOvid {

DropItemSystem::DropItemSystem(BaseBattle &battle)
	: SystemBase(battle), _root(battle.Entities().Root().AddChild("DropItemRoot")) {}

void DropItemSystem::Add2AllDropItems(std::span<const Main::RewardShow> rewards, Vec2 pos) {
	if (Battle.IsFinished())
		return;
	for (const Main::RewardShow &reward : rewards) {
		const auto *item = Battle.Assets().GetRow<Main::ItemsCfg>("Items", reward.Id);
		// A reward without an item row is skipped alone, but a drop that can't be created ends the
		// whole batch.
		if (!item)
			continue;
		DropItem *drop = _pool.GetObject();
		if (!drop && !(drop = EntityFactory::CreateDropItem(Battle, _root)))
			return;
		drop->Init(Battle, *item, reward.Number, pos);
		_allDropItems.push_back(drop);
	}
}

void DropItemSystem::GetDropItem(const DropItem &dropItem) {
	if (dropItem.IsSilver())
		Battle.Entities().Player().AddSilverCoin(dropItem.Number());
	else if (dropItem.IsFusionBall())
		Battle.GetSystem<UISystem>().AskFusion();
}

void DropItemSystem::RemoveDropItem(DropItem &dropItem) {
	// The count shows whether the drop was in play, so a second removal can't put it into the pool
	// twice.
	if (std::erase(_allDropItems, &dropItem) == 0)
		return JXLite::JXLiteLog::LogError("移除掉落物失败，掉落物不存在");
	dropItem.OnRelease();
	_pool.Recycle(&dropItem);
}

CollectShow *DropItemSystem::ShowEarnFloating(std::string_view icon, Vec2 pos) {
	CollectShow *label = _earnFloatingPool.GetObject();
	if (!label && !(label = EntityFactory::CreateEarnFloating(Battle, _root)))
		return nullptr;
	// Placed before it is shown, so that a reused icon doesn't appear at its old spot.
	label->SetPos(pos);
	label->OnGetPool(icon);
	return label;
}

void DropItemSystem::ReleaseEarnFloating(CollectShow &label) {
	label.OnReleasePool();
	_earnFloatingPool.Recycle(&label);
}

void DropItemSystem::OnBattleEnd(EBattleState) {
	// RemoveDropItem erases from this very list, which would break an iterator over it.
	while (!_allDropItems.empty())
		RemoveDropItem(*_allDropItems.back());
}

}
