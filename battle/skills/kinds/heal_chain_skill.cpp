/*
 * Hits the caster within the cast, then passes the chain along his own camp in a battle task, one
 * link per LinkInterval.
 */
#include "battle/skills/kinds/heal_chain_skill.h"

#include "battle/skills/damage_args.h"
#include "battle/systems/base_battle.h"
#include "engine/async/scheduler.h"

using engine::Ref;
using engine::Task;

namespace DOvid {

Task<> HealChainSkill::Execute(HitInfo, Ref<CombatEntity>) {
	_chosenList.clear();
	OnBeginAttack();
	co_await Prepare();
	OnCollisionEnter({.Attacker = Owner, .Target = Owner});
	Battle.Start(Heal());
}

Task<> HealChainSkill::Heal() {
	const std::shared_ptr<BaseSkill> self = shared_from_this();
	Vec2 searchFrom = Owner->Position(), lineFrom = Owner->AtkPoint();
	// Counts from 1 because the caster is the first link: a length of 3 reaches two more.
	for (int link = 1, length = ChainLength(); link < length && Owner->IsActive(); ++link) {
		CombatEntity *target = FindNextTarget(searchFrom, Owner->Camp);
		if (!target)
			break;
		_chosenList.push_back(target);
		searchFrom = target->HitPoint();
		// The exchange yields the old end and stores the new one, so each line starts where the
		// last ended.
		PlayEffect(std::exchange(lineFrom, searchFrom), searchFrom);
		OnCollisionEnter({.Attacker = Owner, .Target = target});
		co_await engine::Milliseconds(LinkInterval);
	}
}

}
