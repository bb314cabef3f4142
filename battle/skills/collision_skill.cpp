/*
 * Carries a cast from the question whether it may start to its shot, and settles the hits that
 * come back. DoSkill charges up, shoots, searches for targets again and shows the effects, then
 * waits out the hero's animation. Hits arrive separately through OnPreHit, OnHit and OnAfterHit,
 * where damage is calculated, perhaps softened to spare the target, and dealt. The steps of a cast
 * share member state: each search overwrites the target list, and the charge-up must store the
 * animation's length before the last wait reads it.
 */
#include "battle/skills/collision_skill.h"

#include "battle/balls/base_ball_entity.h"
#include "battle/buffs/buff_component.h"
#include "battle/effects/effect_manager.h"
#include "battle/effects/flash_effect.h"
#include "battle/effects/hero_statistics_manager.h"
#include "battle/entities/components/state_component.h"
#include "battle/entities/entity_manager.h"
#include "battle/entities/hero/hero_animator_component.h"
#include "battle/entities/hero/hero_entity.h"
#include "battle/shots/shoot_manager.h"
#include "battle/skills/damage_system.h"
#include "battle/skills/skill_component.h"
#include "battle/skills/skill_condition_logic.h"
#include "battle/skills/skill_condition_manager.h"
#include "battle/skills/target_factory.h"
#include "battle/systems/base_battle.h"
#include "data/tables/table_manager.h"
#include "engine/app/engine.h"
#include "framework/events/event_controller.h"
#include "framework/jxlite_log.h"
#include "framework/va_dozavu.h"
#include "player/sound/sound_manager.h"

using engine::Ref;
using engine::Task;
using JXLite::VadoZavu;

namespace DOvid {

bool CollisionSkill::CanRelease() {
	// The order matters for cost and effect: targets are searched, and SkillTargets replaced, only
	// once state and cool-down allow a cast.
	return CheckReleaseStateAndCD() && CheckReleaseTargets();
}

bool CollisionSkill::CheckState() const {
	// Combo skills and rows with AutoRelease 0 don't start by this route, whatever their cool-down
	// says.
	if (IsComboSkill() || Config.AutoRelease == 0)
		return false;
	// Monsters are let through before the state component is asked for; only other owners are held
	// back by their state.
	if (Owner->Type == EntityType::Monster)
		return true;
	const StateType state = Owner->GetStateComponent()->GetStateType();
	return state != StateType::Perpare && state != StateType::Death && state != StateType::Waiting;
}

bool CollisionSkill::CheckReleaseTargets() {
	// A check with a side effect: the list found here stays in SkillTargets for the cast that
	// follows.
	UpdateTarget();
	return FirstSkillTarget();
}

// The cast

Task<> CollisionSkill::DoSkill(HitInfo hitInfo, Ref<CombatEntity> target) {
	BeginCast(hitInfo, target.Get());
	co_await Execute(hitInfo, target);
	co_await WaitAnimationEnd();
}

Task<> CollisionSkill::WaitAnimationEnd() {
	// Waits only for what the animation has left after the shot's delay: 600 ms with a delay of
	// 200 leaves 400. For owners other than heroes the duration stays 0, so there is no wait.
	if (const int rest = _aniDuration - GetDelayShotTimeCfg(); rest > 0)
		co_await engine::Milliseconds(rest);
}

Task<> CollisionSkill::Execute(HitInfo, Ref<CombatEntity>) {
	co_await Prepare();
	co_await Shoot();
	// Charge-up and shot took time, so the list from before the cast may be stale by now.
	UpdateTarget();
	DoReleaseEffect();
	DoPerpareEffect();
}

void CollisionSkill::OnBeginAttack() {
	Battle.Conditions().OnCheckAttacksCount(ID, *Owner);
}

void CollisionSkill::OnEndAttack() {
	Owner->GetBuffComponent().CheckRemove(EBuffRemoveType::AfterAttack);
}

Task<> CollisionSkill::Prepare() {
	co_await DoAccumulationAsyncAction();
	// Names beginning with "M_" aren't played here but sent out as an event for a listener to
	// handle. Either way the sound comes after the charge-up.
	if (Config.SoundAttID.starts_with("M_"))
		VadoZavu::StrEventMgr().Notify("CombatEvent_ReleaseSkill", JXLite::Args(Config.SoundAttID));
	else if (!Config.SoundAttID.empty())
		Main::SoundManager::Ins().PlaySkill(Config.SoundAttID);
}

Task<> CollisionSkill::DoAccumulationAsyncAction() {
	// Stays null without a charge, which skips both the tint and its removal; the two must remain
	// paired around the wait.
	FlashEffect *tint = Config.ChargeTime > 0 ? Owner->GetFlashEffect() : nullptr;
	if (tint)
		tint->PlayTurnRed(static_cast<float>(Config.ChargeTime / 1000)); // whole seconds: a short charge is red at once
	co_await AccumulationCount();
	if (tint)
		tint->RevertTurnRed();
	// The owner may have died during the wait. Setting Idle then would overwrite its death state.
	if (Owner->Type == EntityType::Hero && !Owner->IsDead())
		Owner->GetStateComponent()->SetState(StateType::Idle);
}

// Even without a charge it takes a frame, which keeps a hit apart from the event that has caused it.
Task<> CollisionSkill::AccumulationCount() {
	// Shown before the first wait and hidden after the last one, so the telegraph stands for the
	// whole charge-up.
	DoEarlyWarning();
	co_await engine::NextFrame();
	UpdateCfgCDTime();
	if (Owner->Type == EntityType::Hero)
		PlayHeroAnimation();
	if (Config.ChargeTime > 0)
		co_await engine::Milliseconds(AtAttackSpeed(Config.ChargeTime));
	HideEarlyWarning();
}

void CollisionSkill::PlayHeroAnimation() {
	const std::string_view name = GetSkillAnimCfg();
	// Attack speed only quickens the animation: a rate of 1.5 plays at 1.5, but 0.8 still plays at
	// 1.
	const float speed = std::max(1.0f, AttackRate());
	_aniDuration = static_cast<HeroEntity &>(*Owner).GetAnimator().PlayAttackAnim(
		Config.AnimCount, name.empty() ? AnimationDefine::Attack : name, speed);
}

// No coroutine itself: it hands on the task of the shot, which the caller must await. Without an
// origin it returns an empty task, and the cast goes on without a shot.
Task<> CollisionSkill::Shoot(const CombatEntity *target) {
	if (const std::optional<ShootOrigin> origin = GetShootParentAndPos(target))
		return Battle.Shots().Shoot(shared_from_this(), origin->parent, origin->position);
	JXLite::JXLiteLog::LogWarning("Skill ", ID, " starts at its target, and has none");
	return {};
}

// Finds the node and the position a shot starts from. It is empty in one case only, a start at the
// target when there is none; the others fall back to some place of the owner or take the stored
// position.
std::optional<CollisionSkill::ShootOrigin> CollisionSkill::GetShootParentAndPos(const CombatEntity *target) const {
	engine::Node &root = Battle.Entities().Root(), &owner = *Owner->EntityObj;
	switch (ESkillPositionType{Config.SkillPosition}) {
		case ESkillPositionType::TargetPos: return ShootOrigin{root, NextSkillPos};
		case ESkillPositionType::Target:
			// A target passed by the caller comes before the first one found by the search.
			if (!target && !(target = FirstSkillTarget()))
				return {};
			return ShootOrigin{*target->EntityObj, target->HitPoint()};
		case ESkillPositionType::Caster:
			// The first node that exists wins: the muzzle for the animation in use, then the
			// general one. An owner with neither shoots from its attack point.
			for (const char *path :
				 {GetSkillAnimCfg() == AnimationDefine::SpecialAttack1 ? "AttPos1" : "AttPos", "ImageOffset/attackPos"})
				if (engine::Node *muzzle = owner.Child(path))
					return ShootOrigin{*muzzle, muzzle->WorldPosition()};
			return ShootOrigin{owner, Owner->AtkPoint()};
		default:
			// One place is asked for. If the battle offers none, the shot starts from the owner's
			// anchor.
			const std::vector<Vec2> places = Battle.Targets().GetPositions(Config.SkillPosition, 1, Owner->Camp);
			return ShootOrigin{root, places.empty() ? Owner->AnchorPosition() : places.front()};
	}
}

// The hit

void CollisionSkill::OnPreHit(CombatEntity &attacker, CombatEntity &target) {
	Battle.Conditions().OnBeforePlayerAttackSettlement(attacker, target);
}

void CollisionSkill::OnHit(const DamageArgs &args) {
	CombatEntity &attacker = *args.Attacker, &target = *args.Target;
	// The ball's own worker comes before the one stored with the cast. The result is kept in a
	// local so that it lasts until the method returns, through the dealing and recording of
	// damage.
	const auto work = Battle.Statistics().WorkFor(args.Ball ? args.Ball->Worker() : Worker);
	auto [damage, bloodSuck, hurtType] = TDamageSystem::Process(args);
	// Must run before hurtType is rewritten below, so that a follow-up is judged by the calculated
	// outcome, such as a crit, and not by Hemophagia or DeathBlow.
	NextSkillConditionCheck(target, hurtType);
	if (bloodSuck > 0) {
		DoHemophagia(attacker, target, bloodSuck);
		hurtType = EHurtType::Hemophagia;
	}
	if (CheckDeathBlow(attacker, target, damage)) {
		// With 50 health, a hit of 80 becomes 49 and leaves 1. With 1 health it becomes 0, and the
		// branch for damage below 1 takes over. This label replaces Hemophagia if both apply.
		damage = target.GetAttValue(AttrType::HP) - 1;
		hurtType = EHurtType::DeathBlow;
	}
	if (ActionType() == ESkillActionType::Initiative) // a passive skill gave its buffs as it was triggered
		AddBuff(attacker, target);

	// Hits that take nothing still show their number and kind, but the target isn't hurt and
	// nothing is recorded.
	if (damage < 1) {
		Battle.Effects().ShowDamage(target, -damage, hurtType, Config.DamageColor);
		return;
	}
	DoDamage(target, damage, hurtType);
	Battle.Statistics().RecordDamage(damage, attacker.Camp);
}

void CollisionSkill::OnAfterHit(CombatEntity &attacker, CombatEntity &) {
	Battle.Conditions().OnAttacksCount(ID, attacker);
	// Ends the owner's buffs that last until a hit, whoever is named as the attacker. OnEndAttack
	// does the same for those that last until the attack is over.
	Owner->GetBuffComponent().CheckRemove(EBuffRemoveType::AfterHit);
}

// Whether a passive skill of the target saves it from this lethal hit. It may do so once for each attacking skill.
bool CollisionSkill::CheckDeathBlow(CombatEntity &attacker, CombatEntity &target, int damage) {
	const int health = target.GetAttValue(AttrType::HP);
	// Lethal means at least the whole health: at 30 health a hit of 30 counts, one of 29 doesn't.
	// A target already at 0 can't be saved.
	if (health < 1 || damage < health)
		return false;
	Battle.Conditions().KillEnemy(attacker, target);
	constexpr int key = static_cast<int>(ConditionType::DeathBlow);
	// The mark is read first, so a target that was saved from this skill before doesn't trigger
	// its passive skill again.
	if (target.GetConditionParam(ID, key) ||
		!target.GetSkillComponent().CheckPassiveSkill(&attacker, &target, ConditionType::DeathBlow, {}, 1))
		return false;
	// Set only after a passive skill has answered. An attempt that fails leaves the chance open
	// for the next lethal hit.
	target.SetConditionParam(ID, key, 1);
	return true;
}

// Conditions are tested on the target, which also receives the buff; the attacker is named as its
// giver.
void CollisionSkill::AddBuff(CombatEntity &attacker, CombatEntity &target) {
	for (const BuffConditions &buff : GetBuffCfg())
		if (CheckAllConditions(&target, buff.conds))
			target.AddBuff(buff.buffID, &attacker, InsID, ID);
}

bool CollisionSkill::CheckAllConditions(const CombatEntity *target, std::span<const int> conds) const {
	const auto holds = [&](int id) {
		const auto *row = VadoZavu::TableMgr().GetTableData<Main::SkillConditionCfg>(id);
		return row && SkillConditionManager::CheckCondition(Battle.GetEngine().random, target, row,
															ConditionType{row->Condition});
	};
	// A buff without conditions is never given. An id without a row fails as well, and 0 gets no
	// special treatment here, unlike in the check for passive skills.
	return !conds.empty() && std::ranges::all_of(conds, holds);
}

void CollisionSkill::OnLeaveArea(CombatEntity *target) {
	if (!target)
		return;
	// Takes back only buffs whose row ends them on leaving the area; others stay after the target
	// has left. InsID names this very skill, not merely its row.
	for (const BuffConditions &buff : GetBuffCfg())
		if (const auto *row = VadoZavu::TableMgr().GetTableData<Main::XBuffCfg>(buff.buffID);
			row && EBuffRemoveType{row->RemoveTime} == EBuffRemoveType::LeavArea)
			target->GetBuffComponent().RemoveBuffBySkillId(buff.buffID, InsID);
}

}
