#include "battle/summons/summon_registry.h"

#include "battle/effects/asset_cache_manager.h"
#include "battle/effects/effect_helper.h"
#include "battle/entities/components/state_component.h"
#include "battle/entities/entity_manager.h"
#include "battle/summons/summon_entity.h"
#include "battle/summons/summon_move_component.h"
#include "battle/systems/base_battle.h"
#include "data/tables/battle_rows.h"
#include "data/tables/table_manager.h"
#include "framework/va_dozavu.h"
#include "player/tools/effect_tools.h"

namespace DOvid {

SummonRegistry::SummonRegistry(BaseBattle &battle) : _battle(battle) {}
SummonRegistry::~SummonRegistry() = default;

SummonEntity *SummonRegistry::CreateSummon(int monsterId, Vec2 position, CombatEntity *summoner) {
	SummonEntity *summon = _summonPool.Get(monsterId);
	if (!summon)
		summon = Make(monsterId);
	if (!summon)
		return nullptr;
	summon->EntityObj->SetActive(true);
	summon->OnActive(position, summoner);
	return _allSummons.emplace_back(summon);
}

SummonEntity *SummonRegistry::Make(int monsterId) {
	const auto *row = JXLite::VadoZavu::TableMgr().GetTableData<Main::XMonsterCfg>(monsterId);
	if (!row)
		return nullptr;
	const std::string location = Main::CommonTools::BattlePrefabPath("Monsters/" + row->MonsterModel);
	engine::Node *node = _battle.Assets().Instantiate(location, _battle.Entities().Root());
	return node ? _owned.emplace_back(std::make_unique<SummonEntity>(_battle, *node, *row)).get() : nullptr;
}

void SummonRegistry::ReleaseSummon(SummonEntity &summon) {
	if (std::erase(_allSummons, &summon) == 0)
		return;
	summon.OnRelease();
	_summonPool.Release(summon.ID, &summon);
}

void SummonRegistry::ReleaseAllSummon() {
	while (!_allSummons.empty())
		ReleaseSummon(*_allSummons.back());
}

void SummonRegistry::OnPauseBattle() {
	StopAllAnimation();
	std::ranges::for_each(_allSummons, &CombatEntity::PauseBattle);
}

void SummonRegistry::OnUnPauseBattle() {
	StartAllAnimation();
	std::ranges::for_each(_allSummons, &CombatEntity::UnPauseBattle);
}

void SummonRegistry::StopAllAnimation() {
	for (SummonEntity *summon : _allSummons)
		summon->MoveCom().SetMoveActive(false);
}

void SummonRegistry::StartAllAnimation() {
	for (SummonEntity *summon : _allSummons)
		summon->MoveCom().SetMoveActive(true);
}

void SummonRegistry::SetMonsterState(StateType state) {
	for (SummonEntity *summon : std::vector(_allSummons))
		summon->GetStateComponent()->SetState(state);
}

void SummonRegistry::ShowMonsterEventFlag(bool isShow) {
	for (SummonEntity *summon : _allSummons)
		summon->GetEffectHelper().ShowEventFlag(isShow);
}

}
