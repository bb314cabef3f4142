/*
 * Turns what happens in a battle into checks of passive skills. Raise puts an event to the skills
 * of the entity passed as attacker, while OnDead asks those of the one who died. A ball's hit runs
 * through the whole chain: OnWhenHitEnemy raises the hit, then lets the target bleed, then calls
 * TriggerDead, which lets a death through once. Running counts of hits and rows are kept as
 * condition parameters on the entities, and go along with the event as its argument.
 */
#include "battle/skills/skill_condition_logic.h"

#include "battle/balls/base_ball_entity.h"
#include "battle/balls/hit_info.h"
#include "battle/buffs/buff_component.h"
#include "battle/effects/effect_manager.h"
#include "battle/effects/hero_statistics_manager.h"
#include "battle/entities/entity_manager.h"
#include "battle/entities/hero/hero_entity.h"
#include "battle/skills/damage_args.h"
#include "battle/skills/skill_component.h"
#include "battle/skills/skill_condition_manager.h"
#include "battle/systems/base_battle.h"
#include "data/game_config.h"
#include "player/tools/number_tools.h"

namespace DOvid {
namespace {

// Rows moved belong to the monster and not to one of its skills, so they are counted under this
// id, while hits are counted under the id of a skill.
constexpr int NoSkill = 0;
constexpr auto HitsKey = static_cast<int>(ConditionType::AttackCount);
constexpr auto RowsKey = static_cast<int>(ConditionType::MonsterMoveStepCount);

// To the attacker's own passive skills. True when one was cast.
bool Raise(ConditionType event, CombatEntity &attacker, CombatEntity *target, const HitInfo &hitInfo = {},
		   ConditionArg arg = {}) {
	return attacker.GetSkillComponent().CheckPassiveSkill(&attacker, target, event, hitInfo, arg);
}

// Bleeding is a share of the attacker's BasicAp in parts per 10000, rounded up: 500 with a BasicAp
// of 130 gives 6.5, so 7 damage. By rounding up, any positive share costs at least 1, and the
// check below 1 stops only a product of zero or less.
void Bleed(CombatEntity &attacker, CombatEntity &target) {
	const double bleeding = target.GetAttValue(AttrType::Bleeding);
	if (bleeding < 1 || target.IsDead() || target.IsUnbeatable())
		return;
	const int damage = Main::SaturateToInt(
		std::ceil(bleeding * attacker.GetAttValueF(AttrType::BasicAp) / Main::GameConfig::PERCENT_W));
	if (damage < 1)
		return;
	target.TakeHurt(&attacker, damage);
	target.Battle.Effects().ShowDamage(target, -damage, EHurtType::Damage, {});
	target.Battle.Statistics().RecordDamage(damage, attacker.Camp);
}

}

// Hits

void SkillConditionLogic::OnWhenHitEnemy(const HitInfo &hitInfo, CombatEntity &target) {
	if (!hitInfo.Ball || target.IsDead())
		return;
	CombatEntity &attacker = hitInfo.Ball->MasterEntity;
	// The returned object lives until the method ends, past the skills, the bleeding and the death
	// below. Without a name it would be destroyed at the end of this statement.
	const auto work = _battle.Statistics().WorkFor(hitInfo.Ball->Worker());
	// The side that was hit goes along as the argument, which CheckEventCondition compares with
	// the first parameter of the row.
	Raise(ConditionType::WhenHitEnemy, attacker, &target, hitInfo, static_cast<int>(SideOf(hitInfo.HitDirection)));
	if (target.GetAttValue(AttrType::Burning) > 0)
		Raise(ConditionType::WhenHitBurningEnemy, attacker, &target, hitInfo);
	// The skills raised above may have killed the target already, in which case Bleed returns at
	// once. TriggerDead comes last so that it sees a death from either cause; for a living target
	// it does nothing.
	Bleed(attacker, target);
	TriggerDead(&attacker, target);
}

void SkillConditionLogic::OnBeforePlayerAttackSettlement(CombatEntity &attacker, CombatEntity &target) {
	Raise(ConditionType::BeforePlayerAttackSettlement, attacker, &target);
}

void SkillConditionLogic::OnEventOnDodge(CombatEntity &attacker, CombatEntity &target) {
	Raise(ConditionType::Dodge, attacker, &target);
	_battle.Effects().ShowMiss(target);
}

void SkillConditionLogic::OnEventOnCrit(CombatEntity &attacker, CombatEntity &target) {
	Raise(ConditionType::Crit, attacker, &target);
}

void SkillConditionLogic::OnSuckBloodEvent(CombatEntity &attacker, CombatEntity &target) {
	Raise(ConditionType::SuckBlood, attacker, &target);
}

void SkillConditionLogic::KillEnemy(CombatEntity &attacker, CombatEntity &target) {
	Raise(ConditionType::KillEnemy, attacker, &target);
}

void SkillConditionLogic::OnAttacksCount(int skillID, CombatEntity &attacker) {
	attacker.IncConditionParam(skillID, HitsKey, 1);
}

// The count goes back to 0 only when a skill was cast. With a row that asks for 3 hits, counts 1
// and 2 are refused and kept, and 3 is accepted; if nothing is cast then, 4 is offered next time
// and still suffices. Before the first counted hit there may be no value, and then nothing is
// raised.
void SkillConditionLogic::OnCheckAttacksCount(int skillID, CombatEntity &attacker) {
	const std::optional<int> hits = attacker.GetConditionParam(skillID, HitsKey);
	if (hits && Raise(ConditionType::AttackCount, attacker, nullptr, {}, hits))
		attacker.SetConditionParam(skillID, HitsKey, 0);
}

// Deaths

void SkillConditionLogic::TriggerDead(CombatEntity *attacker, CombatEntity &target) {
	// The flag is touched only once the target is dead, as the first test cuts the second short.
	// It is set before OnDead runs, so a skill that is cast on death and leads back here finds it
	// set and goes no further.
	if (!target.IsDead() || std::exchange(target.IsTriggerDead, true))
		return;
	OnDead(attacker, target);
	OnDead(&target, target);
}

// TriggerDead calls this first with the killer and then with the dead entity as its own attacker.
// The share link goes in that second pass, so it is still there while skills answer to the killer.
// A death without a killer skips the first pass.
void SkillConditionLogic::OnDead(CombatEntity *attacker, CombatEntity &target) {
	if (!attacker)
		return;
	if (attacker == &target)
		_battle.Effects().RemoveShareLink(target);
	target.GetSkillComponent().CheckPassiveSkill(attacker, &target, ConditionType::Dead);
}

// Monsters

void SkillConditionLogic::OnMonsterBeFrozen(CombatEntity &monster) {
	if (HeroEntity *hero = _battle.Entities().FirstHero())
		Raise(ConditionType::MonsterBeFrozen, *hero, &monster);
}

void SkillConditionLogic::OnMonsterReachedBottom(CombatEntity &monster) {
	// The monster's own skills hear this, with the first hero as target. That target is null when
	// there is no hero.
	if (!monster.IsDead())
		Raise(ConditionType::MonsterReachedBottom, monster, _battle.Entities().FirstHero());
}

void SkillConditionLogic::OnMoveNRow(CombatEntity &monster) {
	if (monster.IsDead())
		return;
	// The count is raised before the event, so the first row arrives as 1. It isn't reset here:
	// the condition tests for multiples, so a row with 3 holds at 3, 6 and 9.
	monster.IncConditionParam(NoSkill, RowsKey, 1);
	Raise(ConditionType::MonsterMoveStepCount, monster, &monster, {}, monster.GetConditionParam(NoSkill, RowsKey));
}

// Levels and choices

void SkillConditionLogic::OnPlayerLvUp() {
	for (HeroEntity *hero : _battle.Entities().Heros())
		Raise(ConditionType::PlayerLvUp, *hero, nullptr);
}

// No event is raised here; only buffs with this removal type are taken off.
void SkillConditionLogic::SelectSkillBegin() {
	for (HeroEntity *hero : _battle.Entities().Heros())
		hero->GetBuffComponent().CheckRemove(EBuffRemoveType::SelectSkillBegin);
}

void SkillConditionLogic::BattleItemAdded() {
	for (HeroEntity *hero : _battle.Entities().Heros())
		Raise(ConditionType::BattleItemChanged, *hero, nullptr);
}

void SkillConditionLogic::SelectSkillEnd() {
	for (HeroEntity *hero : _battle.Entities().Heros())
		Raise(ConditionType::SelectSkillFinished, *hero, hero);
}

}
