/*
 * Sends lightning from enemy to enemy with a pause between the links. DoSkill completes the
 * inherited cast, empties the list of those struck, charges again and starts Thunder as a task of
 * the battle, then waits only for the animation. Thunder stops when the chain has its full length,
 * no next target is found, the battle is over or the owner is no longer active.
 */
#include "battle/skills/kinds/thunder_skill.h"

#include "battle/entities/hero/hero_animator_component.h"
#include "battle/entities/hero/hero_entity.h"
#include "battle/skills/damage_args.h"
#include "battle/systems/base_battle.h"
#include "data/game_config.h"
#include "engine/async/scheduler.h"

using engine::Ref;
using engine::Task;

namespace DOvid {

Task<> ThunderSkill::DoSkill(HitInfo hitInfo, Ref<CombatEntity> target) {
	co_await CollisionSkill::DoSkill(hitInfo, target);
	_chosenList.clear();
	OnBeginAttack();
	co_await Prepare();
	Battle.Start(Thunder(target));
	co_await WaitAnimationEnd();
}

// The search lags a link behind the line: the second target is the one nearest to the caster.
Task<> ThunderSkill::Thunder(Ref<CombatEntity> target) {
	// The chain can outlive the cast that started it, so it holds the skill itself.
	const std::shared_ptr<BaseSkill> self = shared_from_this();
	Vec2 searchFrom = Owner->Position(), lineFrom = Owner->AtkPoint();
	for (int link = 0, length = ChainLength(); target && link < length && CheckValid(); ++link) {
		_chosenList.push_back(target);
		// Link 0 adds nothing, link 1 the attribute's share once, link 2 twice.
		const float addition =
			static_cast<float>(link) * Owner->GetAttValueF(AttrType::CatapultDmgInc) / Main::GameConfig::PERCENT_W;
		OnCollisionEnter({.Attacker = Owner, .Target = target, .DmgAddition = addition});
		const Vec2 struck = target->HitPoint();
		// Each line starts where the last one ended, the first at the owner's attack point.
		PlayEffect(std::exchange(lineFrom, struck), struck);
		UpdateEntityDir(*target);
		co_await engine::Milliseconds(LinkInterval);
		target = FindNextTarget(std::exchange(searchFrom, struck), EnemyCamp());
	}
}

bool ThunderSkill::CheckValid() const {
	return Battle.InBattle() && Owner->IsActive();
}

// Only his figure turns: with his node, the number on his bar would too.
void ThunderSkill::UpdateEntityDir(const CombatEntity &target) {
	if (Owner->Type == EntityType::Hero)
		static_cast<HeroEntity &>(*Owner).GetAnimator().SetAnimatorDir(target.Position());
}

}
