/*
 * Holds a hero in his cast while an effect ties him to his target. After Prepare, Execute picks
 * the target, shows the bond and lets GiveBuffs say how long to hold, then checks each frame
 * whether the time is up, the target has died or the owner is no longer active.
 */
#include "battle/skills/kinds/bind_skill.h"

#include "battle/effects/effect_manager.h"
#include "battle/entities/hero/hero_animator_component.h"
#include "battle/entities/hero/hero_entity.h"
#include "battle/systems/base_battle.h"
#include "data/tables/table_manager.h"
#include "engine/app/engine.h"
#include "engine/core/on_exit.h"
#include "framework/va_dozavu.h"

using engine::Ref;
using engine::Task;

namespace DOvid {
namespace {

constexpr int ShortestHold = 2; // seconds

}

Task<> BindSkill::Execute(HitInfo, Ref<CombatEntity>) {
	if (Owner->Type != EntityType::Hero)
		co_return;
	co_await Prepare();
	UpdateTarget();
	const Ref<CombatEntity> target = FirstSkillTarget();
	if (!target)
		co_return;

	const std::vector<int> &effects = GetSkillEffectCfg();
	const Ref<BaseEffectNode> bond =
		effects.empty() ? nullptr : Battle.Effects().ShowEffect(effects[0], {*target, *Owner});
	// Being tied to the scope, this releases the bond on every way out of the coroutine.
	const engine::OnExit letGo([&bond, owner = Owner] {
		if (bond && owner) // a cancelled cast may unwind after the battle
			owner->Battle.Effects().ReleaseEffect(*bond);
	});

	const engine::Clock &clock = Battle.GetEngine().clock;
	const double end = clock.Now(engine::TimeKind::Scaled) + GiveBuffs(*target);
	while (clock.Now(engine::TimeKind::Scaled) < end && !target->IsDead() && Owner->IsActive())
		co_await engine::NextFrame();
	if (!Owner->IsDead())
		static_cast<HeroEntity &>(*Owner).GetAnimator().SetIdle();
}

int BindSkill::GiveBuffs(CombatEntity &target) {
	int hold = ShortestHold;
	for (const auto &[conds, buffID] : GetBuffCfg()) {
		// A buff without a table row is neither given nor counted towards the hold.
		const auto *row = JXLite::VadoZavu::TableMgr().GetTableData<Main::XBuffCfg>(buffID);
		if (!row || !CheckAllConditions(&target, conds))
			continue;
		target.AddBuff(buffID, Owner.Get(), InsID, ID);
		// Whole seconds only: a LifeTime of 3500 holds for 3, while 1500 gives 1 and the minimum
		// of 2 wins.
		hold = std::max(hold, row->LifeTime / 1000);
	}
	return hold;
}

}
