#pragma once

#include "battle/battle_config.h"
#include "engine/core/living.h"

namespace DOvid {

class BaseBallEntity;
class BaseSkill;
class CombatEntity;

// How a hit's crit is decided. Unset and Common are rolled, but only Common gives way to a skill's IsCritNum.
enum class ESkillCrit { Unset = 0, Common = 1, Crit = 2, NoCrit = 3 };

// What came of a hit.
enum class EHurtType {
	None = 0, // the battle is over
	Damage = 1,
	Hemophagia = 2, // it healed whoever struck
	Dodge = 3,
	Seckill = 4,   // it killed at once
	DeathBlow = 5, // a passive skill left its target one point of health
	Crit = 6,
	Unbeatable = 7,
	ShieldNumb = 8,
	ShieldHP = 9,
	FightBack = 10,
	Blind = 11,
	LeftShieldHp = 12, // stopped by the shield on that side
	RightShieldHp = 13,
	FrontShieldHp = 14,
	BackShieldHp = 15
};

// One hit, as whoever saw it reports it to the skill.
struct DamageArgs {
	BaseSkill *Skill = nullptr; // set by the skill that is handed the hit
	engine::Ref<CombatEntity> Attacker = nullptr;
	engine::Ref<CombatEntity> Target = nullptr;
	engine::Ref<BaseBallEntity> Ball = nullptr; // its attributes count for crit and increase; shields stop only balls
	Vec2 HitDirection{0, 0};					// the side that was hit; what isn't down, left or right is the back
	float DmgAddition = 0;						// 0.2 is a fifth more
	ESkillCrit CritType = ESkillCrit::Unset;
};

// The numbers are those by which a condition row names a side. A monster's front faces down.
enum class HitSide { None = 0, Down = 1, Up = 2, Left = 3, Right = 4 };

inline HitSide SideOf(Vec2 hitDirection) {
	const auto is = [=](float x, float y) {
		return (hitDirection.x - x) * (hitDirection.x - x) + (hitDirection.y - y) * (hitDirection.y - y) < 1e-10f;
	};
	using enum HitSide;
	return is(0, -1) ? Down : is(0, 1) ? Up : is(-1, 0) ? Left : is(1, 0) ? Right : None;
}

}
