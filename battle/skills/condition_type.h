// What the rows of SkillCondition speak of.
#pragma once

#include <optional>

namespace DOvid {

// A row's Type.
enum class ConditionKind { Chance = 1, State = 2, Event = 3 };

// The events for which passive skills wait.
enum class ConditionType {
	None = 0,
	Dead = 1,
	Dodge = 3, // of the attacker's hit, as are Crit and SuckBlood
	Crit = 4,
	SuckBlood = 6,
	PlayerLvUp = 8,
	BeforePlayerAttackSettlement = 11,
	WhenHitEnemy = 21, // by a ball; with the side
	BattleItemChanged = 22,
	SelectSkillFinished = 23,
	PlayerBeHit = 24,
	WhenHitBurningEnemy = 25,
	KillEnemy = 26,
	WhenHitBleedingEnemy = 27, // never raised
	AttackCount = 34,		   // with the hits so far
	DeathBlow = 36,			   // with 1
	MonsterBeFrozen = 37,
	MonsterReachedBottom = 38,
	MonsterMoveStepCount = 39 // with the rows walked
};

// The number that four of the events come with.
using ConditionArg = std::optional<int>;

}
