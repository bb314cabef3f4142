/*
 * Lists, counts or checks the attackable entities of a camp. Everything starts from CandidatesOf,
 * which copies the registry's list and strikes out whoever is not admitted; the pickers shared
 * with the target factory then order the copy or draw from it.
 */
#include "battle/spare/camp_targets.h"

#include "battle/entities/entity_manager.h"
#include "battle/entities/hero/hero_entity.h"
#include "battle/entities/monster/monster_entity.h"
#include "battle/systems/base_battle.h"
#include "engine/app/engine.h"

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
	// The point counts only for the two distance sorts. A count above the number of candidates
	// gives them all, and one of zero or less gives none; Random with AllTargets shuffles the
	// whole list.
	TargetList found = CandidatesOf(battle, camp);
	switch (sortType) {
		case ESortType::MinHP: return GetMinHPEntity(found, count);
		case ESortType::MinDis: return GetMinDistanceEntity(found, count, startPos);
		case ESortType::MaxDis: return GetMaxDistanceEntity(found, count, startPos);
		case ESortType::Random: return GetRandomEntity(std::move(found), count, battle.GetEngine().random);
	}
	return {};
}

int GetTargetCountByCamp(BaseBattle &battle, ECamp camp) {
	return static_cast<int>(CandidatesOf(battle, camp).size());
}

bool HasTargetsInCamp(BaseBattle &battle, ECamp camp) {
	return !CandidatesOf(battle, camp).empty();
}

}
