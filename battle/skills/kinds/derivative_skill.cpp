/*
 * Works in two steps: DoSkill lays an item on the field, and DOExecute later starts a separate hit
 * for whoever touches it. The target of the cast only decides where the item lies and isn't hit by
 * the cast itself.
 */
#include "battle/skills/kinds/derivative_skill.h"

#include "battle/entities/entity_factory.h"
#include "battle/entities/entity_manager.h"
#include "battle/skills/damage_args.h"
#include "battle/systems/base_battle.h"
#include "engine/world/node.h"

using engine::Ref;
using engine::Task;

namespace DOvid {
namespace {

// The row's AddTarget. With any other number the thing lies at the field's origin.
constexpr int AtTargetsFeet = 0, OnTarget = 2;

}

Task<> DerivativeSkill::DoSkill(HitInfo hitInfo, Ref<CombatEntity> target) {
	LastHitInfo = hitInfo;
	if (!target || Config.BulletConfig.empty())
		co_return;
	// With OnTarget the item hangs from the target's own node, otherwise from the root of the
	// entities.
	engine::Node &parent = Config.AddTarget == OnTarget ? *target->EntityObj : Battle.Entities().Root();
	const Vec2 position = Config.AddTarget == OnTarget		  ? target->Position()
						  : Config.AddTarget == AtTargetsFeet ? target->AnchorPosition()
															  : Vec2{0, 0};
	EntityFactory::CreateDerivativeItem(Config.BulletConfig.front(), *this, parent, position);
}

void DerivativeSkill::DOExecute(CombatEntity &toucher) {
	Battle.Start(HitToucher(toucher));
}

Task<> DerivativeSkill::HitToucher(Ref<CombatEntity> toucher) {
	const std::shared_ptr<BaseSkill> self = shared_from_this(); // the thing may go before the hit lands
	co_await Prepare();
	// Set after the wait, not before: several touchers may be in Prepare at once, and each would
	// overwrite the other's target.
	SkillTargets = {toucher};
	Target = toucher;
	DoReleaseEffect();
	DoPerpareEffect();
	OnCollisionEnter({.Attacker = Owner, .Target = toucher});
}

}
