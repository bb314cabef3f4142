#include "battle/spare/camp_targets.h"

#include "battle/entities/entity_manager.h"
#include "battle/entities/hero/hero_entity.h"
#include "battle/entities/monster/monster_entity.h"
#include "battle/systems/base_battle.h"

namespace DOvid {
namespace {

TargetList CandidatesOf(BaseBattle &battle, ECamp camp) {
	TargetList found =
		camp == ECamp::Player ? TargetsOf(battle.Entities().Heros()) : TargetsOf(battle.Entities().Monsters());
	std::erase_if(found, [](const engine::Ref<CombatEntity> &entity) { return !IsAdmitted(*entity); });
	return found;
}

}

TargetList GetTargetListByCamp(BaseBattle &battle, ECamp camp, ESortType sortType, Vec2 startPos) {
	return GetTargetsByCamp(battle, camp, AllTargets, sortType, startPos);
}

TargetList GetTargetsByCamp(BaseBattle &battle, ECamp camp, int count, ESortType sortType, Vec2 startPos) {
	return battle.Targets().GetSortedTargetList(CandidatesOf(battle, camp), sortType, startPos, count);
}

int GetTargetCountByCamp(BaseBattle &battle, ECamp camp) {
	return static_cast<int>(CandidatesOf(battle, camp).size());
}

bool HasTargetsInCamp(BaseBattle &battle, ECamp camp) {
	return !CandidatesOf(battle, camp).empty();
}

}
