#pragma once

#include <functional>
#include <limits>
#include <span>
#include <vector>

#include "battle/battle_config.h"
#include "data/tables/battle_enums.h"
#include "engine/core/living.h"
#include "engine/core/recycling.h"

namespace engine {
class Random;
}

namespace DOvid {

class BaseBattle;
class BaseSkill;
class CombatEntity;

constexpr int AllTargets = std::numeric_limits<int>::max();

using TargetList = engine::RecycledVector<engine::Ref<CombatEntity>>;
using Exclusions = std::span<const engine::Ref<CombatEntity>>;

template <class List> TargetList TargetsOf(const List &entities) {
	return {entities.begin(), entities.end()};
}

bool IsAdmitted(const CombatEntity &entity); // as a target at all

// So many of a list, or all that it has: the first in an order, or by chance, none twice.
TargetList LowestBy(const TargetList &targets, int count, const std::function<double(const CombatEntity &)> &key);
TargetList GetMinHPEntity(const TargetList &targets, int count);
TargetList GetMaxHPEntity(const TargetList &targets, int count);
TargetList GetMinDistanceEntity(const TargetList &targets, int count, Vec2 startPos);
TargetList GetMaxDistanceEntity(const TargetList &targets, int count, Vec2 startPos);
TargetList GetRandomEntity(TargetList targets, int count, engine::Random &random);

// Finds whom a skill is aimed at, and where it is placed. The hero's side finds monsters, and everybody else heroes.
// The candidates are the registry's lists; every answer is sorted for its own asker, and may be kept.
class TargetFactory {
public:
	explicit TargetFactory(BaseBattle &battle) : _battle(battle) {}

	// By the skill's FilterCondition, within its AttRange around `startPos`. Who asks for his own camp finds heroes.
	TargetList SelectTargets(ECamp targetCamp, const BaseSkill &skill, Vec2 startPos, Exclusions excluded = {});
	CombatEntity *SelectTarget(const BaseSkill &skill, Vec2 startPos, ECamp targetCamp, Exclusions excluded = {});
	int GetTargetCount(const CombatEntity &caster) const; // of the kind that it finds, dead or alive, near or far

	// Heroes
	TargetList SelectHeroTargets(ECamp camp, const BaseSkill &skill);
	CombatEntity *SelectHeroTarget(const BaseSkill &skill, ECamp camp);
	TargetList RandomNumTargets(int count);

	// Places
	std::vector<Vec2> GetSkillPos(const CombatEntity &caster, const CombatEntity *target, const BaseSkill &skill);
	std::vector<Vec2> GetPositions(int type, int num, ECamp camp); // of the scene's marker `type`, from 100 on

	// Asleep: the game calls none of these.
	TargetList SelectRangTargets(Vec2 centre, float range) const;

private:
	TargetList EnemiesOf(const CombatEntity &caster) const;

	BaseBattle &_battle;
};

}
