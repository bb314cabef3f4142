/*
 * Passes contacts on to the bound skill. A beginning contact becomes a hit if an entity is found
 * and Admit agrees, while an ending one is reported without asking Admit. WuRanBullet refuses
 * contacts and hits by counting particles instead.
 */
#include "battle/shots/behaviours/skill_touch.h"

#include "battle/entities/components/mono_component.h"
#include "battle/skills/base_skill.h"
#include "battle/skills/damage_args.h"
#include "engine/physics/collider.h"
#include "engine/world/particles.h"

namespace DOvid {

BaseSkill *SkillTouch::Skill() const {
	return _bulletSkill && _bulletSkill->Owner ? _bulletSkill.get() : nullptr;
}

void SkillTouch::OnContactBegan(const engine::Contact &contact) {
	const engine::Node &touched = contact.other->GetNode();
	if (CombatEntity *target = Skill() ? MonoComponent::EntityOf(touched) : nullptr; target && Admit(touched, *target))
		Hit(*target);
}

void SkillTouch::OnContactEnded(const engine::Contact &contact) {
	if (BaseSkill *skill = Skill())
		skill->OnCollisionLeave(MonoComponent::EntityOf(contact.other->GetNode()));
}

void SkillTouch::Hit(CombatEntity &target) {
	// This copy keeps the skill alive through its own callback, even if the part is bound to
	// another meanwhile.
	const std::shared_ptr<BaseSkill> skill = _bulletSkill;
	skill->OnCollisionEnter({.Attacker = skill->Owner, .Target = target});
}

void WuRanBullet::OnFrame() {
	const auto *particles = GetNode().Get<engine::Particles>();
	if (!particles || !Skill() || !Trigger)
		return;
	const int before = _particlesInside;
	// Stored even when no hit follows. Going from 2 inside to 5 gives one hit in that frame, and
	// staying at 5 gives none.
	_particlesInside = particles->CountWhere([this](Vec2 place) { return Trigger->Contains(place); });
	CombatEntity *target = MonoComponent::EntityOf(Trigger->GetNode());
	if (_particlesInside > before && target && target->Camp != Skill()->Owner->Camp)
		Hit(*target);
}

}
