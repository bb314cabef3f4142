/*
 * Settles a single hit into a DamageResult. Process tries the ways a hit can fail or end early in
 * a fixed order (blindness, dodge, shield, instant kill), and the first that applies answers at
 * once. What remains goes to Land, which takes the base damage from CalSkillDamage, multiplies it
 * by the crit and then by the summed additions, and works out the blood suck. The rolls draw on
 * the engine's one random generator, so moving a check also shifts the numbers that later ones
 * get. ShareDamage stands apart: it calls TakeHurt itself.
 */
#include "battle/skills/damage_system.h"

#include "battle/balls/base_ball_entity.h"
#include "battle/buffs/buff_component.h"
#include "battle/entities/entity_manager.h"
#include "battle/entities/hero/hero_entity.h"
#include "battle/skills/base_skill.h"
#include "battle/skills/skill_component.h"
#include "battle/skills/skill_condition_logic.h"
#include "battle/skills/skill_condition_manager.h"
#include "battle/systems/base_battle.h"
#include "data/game_config.h"
#include "engine/app/engine.h"
#include "player/tools/number_tools.h"

using Main::SaturateToInt;
using Main::GameConfig::PERCENT_W;

namespace DOvid::TDamageSystem {

using enum AttrType;

namespace {

struct Flank {
	AttrType critRate, shield;
	EHurtType blocked;
};

// A side other than Down, Left and Right counts as the back, so there is an answer for any
// direction.
Flank FlankOf(Vec2 hitDirection) {
	switch (SideOf(hitDirection)) {
		case HitSide::Down: return {FrontCritRate, FrontShieldHp, EHurtType::FrontShieldHp};
		case HitSide::Left: return {LeftCritRate, LeftShieldHp, EHurtType::LeftShieldHp};
		case HitSide::Right: return {RightCritRate, RightShieldHp, EHurtType::RightShieldHp};
		default: return {BackCritRate, BackShieldHp, EHurtType::BackShieldHp};
	}
}

// PERCENT_W is the whole: half of it gives 0.5. The cast comes first so that the fraction survives
// the division.
float Share(int per10000) {
	return static_cast<float>(per10000) / PERCENT_W;
}

bool Rolls(const Entity &entity, int rate) {
	return SkillConditionManager::PercentCondition(entity.Battle.GetEngine().random, rate);
}

// Of the ball when there is one, which counts its master's in.
int StrikerValue(const CombatEntity &attacker, const BaseBallEntity *ball, AttrType id) {
	return ball ? ball->GetAttValue(id) : attacker.GetAttValue(id);
}

// What a row [attribute, weight] of a skill's AddType adds.
float WeightOf(const std::vector<int> &row, AttributeComponent &attributes) {
	// With the attribute at half of PERCENT_W and a weight of 2 this gives 1, which CalSkillDamage
	// turns into a doubling. A row of any other length gives 0 and so changes nothing.
	return row.size() == 2 ? attributes.GetValueF(AttrType{row[0]}) / PERCENT_W * static_cast<float>(row[1]) : 0;
}

// Bonuses and armour are summed, and only then multiply.
float AdditionOf(const DamageArgs &args) {
	const CombatEntity &attacker = *args.Attacker, &target = *args.Target;
	float addition = args.DmgAddition;
	// A bonding skill goes without the attacker's DmgInc, just as Land denies it crits and Process
	// denies it the instant kill.
	if (!args.Skill->IsBondingSkill)
		addition += Share(StrikerValue(attacker, args.Ball.Get(), DmgInc));
	// Two shares multiply here: a bonus of 0.5 against a poisoning of 0.2 adds 0.1.
	if (const int bonus = attacker.GetAttValue(EnemyPoisoningHurtAdd); bonus > 0)
		addition += Share(bonus) * Share(target.GetAttValue(Poisoning));
	// Armour comes off the same sum, so a bonus of 0.3 and an armour of 0.3 cancel out exactly. It
	// isn't counted for the dead.
	if (!target.IsDead())
		addition -= Share(target.GetAttValue(Shield));
	return addition;
}

DamageResult Land(const DamageArgs &args) {
	CombatEntity &attacker = *args.Attacker, &target = *args.Target;
	float damage = CalSkillDamage(*args.Skill, attacker);
	// CheckCrit stands first, so a bonding skill still uses up its roll; swapping the two would
	// change the random numbers that follow.
	const bool isCrit =
		CheckCrit(args.CritType, attacker, args.HitDirection, args.Ball.Get()) && !args.Skill->IsBondingSkill;
	if (isCrit) {
		// The event goes out before CritDmg is read and before the test for an unbeatable target,
		// so listeners hear even of a crit that ends up doing nothing.
		attacker.Battle.Conditions().OnEventOnCrit(attacker, target);
		damage *= Share(StrikerValue(attacker, args.Ball.Get(), CritDmg)) + 1;
	}
	damage *= 1 + AdditionOf(args);
	if (target.IsUnbeatable())
		return {.HurtType = EHurtType::Unbeatable};
	// Only a damage of exactly 0 stays 0; anything else hurts by at least 1. Armour that outweighs
	// the bonuses by 1.5 turns 100 into -50, which lands as 1.
	const int hurt = damage == 0 ? 0 : std::max(SaturateToInt(damage), 1);
	return {hurt, CalculateAttrbuteByHurt(attacker, target, hurt), isCrit ? EHurtType::Crit : EHurtType::Damage};
}

}

DamageResult Process(const DamageArgs &args) {
	const BaseSkill &skill = *args.Skill;
	if (!skill.Owner || skill.Battle.IsFinished())
		return {};
	CombatEntity &attacker = *args.Attacker, &target = *args.Target;
	// Blindness is read from the skill's owner, while the later steps look at the attacker in the
	// record.
	if (IsBlind(*skill.Owner))
		return {.HurtType = EHurtType::Blind};
	if (&attacker == &target) { // a heal, say: it neither misses nor counts as an attack
		// The record is const, so a copy carries the ban on crits. Going straight to Land skips
		// dodge, shield and instant kill.
		DamageArgs own = args;
		own.CritType = ESkillCrit::NoCrit;
		return Land(own);
	}
	// Stands before the dodge, so such a hit neither rolls nor raises an event.
	if (target.Type == EntityType::Hero && skill.Battle.HasLastBossFallen())
		return {};
	if (IsDodge(target)) {
		skill.Battle.Conditions().OnEventOnDodge(attacker, target);
		return {.HurtType = EHurtType::Dodge};
	}
	if (const EHurtType blocked = IsShield(target, args.HitDirection, args.Ball.Get()); blocked != EHurtType::None)
		return {.HurtType = blocked};
	// The roll comes last in the condition and is made only when a kill is possible. The damage is
	// the target's current HP, with no armour, additions or blood suck.
	if (target.Type == EntityType::Hero && !skill.IsBondingSkill && target.CanSeckill() && IsKilled(attacker))
		return {.Damage = target.GetAttValue(HP), .HurtType = EHurtType::Seckill};
	return Land(args);
}

bool IsBlind(const CombatEntity &owner) {
	return owner.GetAttValue(Blind) > 0;
}

bool IsDodge(const CombatEntity &target) {
	return Rolls(target, target.GetAttValue(Dodge));
}

// Such a shield never wears down.
EHurtType IsShield(const CombatEntity &target, Vec2 hitDirection, const BaseBallEntity *ball) {
	const Flank flank = FlankOf(hitDirection);
	// Only a ball can be blocked, and only by the shield of the flank it strikes.
	return ball && target.GetAttValue(flank.shield) > 0 ? flank.blocked : EHurtType::None;
}

bool IsKilled(const CombatEntity &attacker) {
	return Rolls(attacker, attacker.GetAttValue(OneHitKillRate));
}

// Rows multiply one another: two that add 0.5 each make 1.5 * 1.5 = 2.25, not 2.
// CalculateWeaponDamageAddition sums them instead.
float CalSkillDamage(const BaseSkill &skill, const CombatEntity &attacker) {
	float damage = attacker.AttrComponent.GetAttrByArgs(skill.GetAttrDamageCfg());
	for (const std::vector<int> &row : skill.Config.AddType)
		damage *= WeightOf(row, attacker.AttrComponent) + 1;
	return damage;
}

bool CheckCrit(ESkillCrit critType, const CombatEntity &attacker, Vec2 hitDirection, const BaseBallEntity *ball) {
	// Crit and NoCrit are settled without a roll, so a caller can roll once and pass the result on
	// for many targets.
	return critType == ESkillCrit::Crit || (critType != ESkillCrit::NoCrit && IsCrit(attacker, hitDirection, ball));
}

bool IsCrit(const CombatEntity &attacker, Vec2 hitDirection, const BaseBallEntity *ball) {
	// The general rate and that of the struck flank are added for a single roll: 0.1 and 0.2 of
	// PERCENT_W make a chance of 0.3.
	return Rolls(attacker,
				 StrikerValue(attacker, ball, CritRate) + StrikerValue(attacker, ball, FlankOf(hitDirection).critRate));
}

bool IsHemophagia(const CombatEntity &attacker) {
	// At full health there is nothing to heal, and no roll is made.
	return attacker.GetAttValue(HP) < attacker.GetAttValue(MaxHP) &&
		   attacker.Battle.GetEngine().random.Real(0, PERCENT_W) <=
			   static_cast<float>(attacker.GetAttValue(BloodSuckRate));
}

int CalculateAttrbuteByHurt(CombatEntity &attacker, CombatEntity &target, int hurt) {
	if (hurt == 0 || !IsHemophagia(attacker))
		return 0;
	float amount = Share(attacker.GetAttValue(BloodSuckHealRate)) * static_cast<float>(hurt);
	const std::span<const int> special = attacker.GetSkillComponent().CheckSpecialSkill(
		&attacker, &target, ConditionType::SuckBlood, ESkillType::SpecialFlag);
	// The first entry must name the heal rate, and the third is the extra share: 0.1 of 200 hurt
	// is 20, and an extra of 0.5 makes it 30.
	if (special.size() >= 3 && AttrType{special[0]} == BloodSuckHealRate)
		amount *= Share(special[2]) + 1;
	// Once blood suck has succeeded it heals at least 1, however small the share.
	return std::max(SaturateToInt(amount), 1);
}

int ShareDamage(CombatEntity &attacker, CombatEntity &target, int damage) {
	BaseBattle &battle = target.Battle;
	std::vector<HeroEntity *> sharers = battle.Entities().GetHerosByCamp(target.Camp);
	std::erase_if(sharers,
				  [](HeroEntity *hero) { return hero->IsDead() || !hero->GetBuffComponent().CheckShareBuff(); });
	// The target must carry the share buff as well. The test for no sharers also keeps the
	// division below from dividing by zero.
	if (sharers.empty() || !target.GetBuffComponent().CheckShareBuff())
		return damage;
	// Rounded down: 100 among three makes 33 each. Unbeatable sharers are counted here although
	// they take nothing.
	const int part = damage / static_cast<int>(sharers.size());
	// Death is tested again because the hurt and events of an earlier sharer may have changed a
	// later one.
	for (HeroEntity *sharer : sharers)
		if (!sharer->IsDead() && !sharer->IsUnbeatable()) {
			sharer->TakeHurt(&attacker, part);
			battle.Conditions().TriggerDead(&attacker, *sharer);
		}
	return part;
}

float CalculateWeaponDamageAddition(const Main::SkillCfg &skill, AttributeComponent &attributes, float skillDamage) {
	float weight = 0;
	for (const std::vector<int> &row : skill.AddType)
		weight += WeightOf(row, attributes);
	return weight * skillDamage;
}

}
