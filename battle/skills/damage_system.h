#pragma once

#include "battle/skills/damage_args.h"

namespace Main {
struct SkillCfg;
}

namespace DOvid {

class AttributeComponent;

struct DamageResult {
	int Damage = 0;
	int BloodSuck = 0; // what it heals the attacker
	EHurtType HurtType = EHurtType::None;

	bool operator==(const DamageResult &) const = default;
};

// The one calculation that settles every hit of a skill. It changes nobody's health: it rolls the dice, tells the
// passive skills of dodges and crits, and answers what the skill is to deal.
namespace TDamageSystem {

DamageResult Process(const DamageArgs &args); // of a record with its skill, attacker and target

// Its steps, in their order
bool IsBlind(const CombatEntity &owner);
bool IsDodge(const CombatEntity &target);
EHurtType IsShield(const CombatEntity &target, Vec2 hitDirection, const BaseBallEntity *ball); // None: it isn't
bool IsKilled(const CombatEntity &attacker);
float CalSkillDamage(const BaseSkill &skill, const CombatEntity &attacker);
bool CheckCrit(ESkillCrit critType, const CombatEntity &attacker, Vec2 hitDirection, const BaseBallEntity *ball);
bool IsCrit(const CombatEntity &attacker, Vec2 hitDirection, const BaseBallEntity *ball);
bool IsHemophagia(const CombatEntity &attacker);
int CalculateAttrbuteByHurt(CombatEntity &attacker, CombatEntity &target, int hurt); // the heal by blood suck

// Asleep: the game calls none of these.
int ShareDamage(CombatEntity &attacker, CombatEntity &target, int damage); // deals it in parts, and answers one
float CalculateWeaponDamageAddition(const Main::SkillCfg &skill, AttributeComponent &attributes, float skillDamage);

}

}
