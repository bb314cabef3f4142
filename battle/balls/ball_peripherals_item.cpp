/*
 * Turns touches of colliders into casts of the hero's skills. An aura on a ball looks its skill up
 * by id at every contact, while an item left on the field holds its skill itself and counts its
 * own life. Both act only on what MonoComponent finds to be a monster.
 */
#include "battle/balls/ball_peripherals_item.h"

#include "battle/balls/base_ball_entity.h"
#include "battle/effects/hero_statistics_manager.h"
#include "battle/entities/components/mono_component.h"
#include "battle/entities/hero/hero_entity.h"
#include "battle/skills/base_skill.h"
#include "battle/skills/skill_component.h"
#include "battle/systems/base_battle.h"
#include "engine/app/engine.h"
#include "engine/physics/collider.h"

namespace DOvid {

void BallPeripheralsItem::Init(HeroEntity &master, int skillInsId) {
	_master = master;
	_skillInsId = skillInsId;
}

void AureoleBallPeripheralsItem::OnContactBegan(const engine::Contact &contact) {
	// A skill that the hero no longer has gives null here, and the touch does nothing.
	BaseSkill *skill = _master ? _master->GetSkillComponent().GetSkillByInsId(_skillInsId) : nullptr;
	CombatEntity *monster = skill ? MonoComponent::MonsterOf(contact.other->GetNode()) : nullptr;
	if (!monster)
		return;
	// Named, so that it lives until StartCast has returned.
	const auto work = skill->Battle.Statistics().WorkFor(GetNode().GetAbove<BallMonoCompoment>()->BallEntity.Worker());
	skill->StartCast({}, monster);
}

void DerivativeItem::Init(std::shared_ptr<BaseSkill> skill) {
	_skill = std::move(skill);
	_currTime = 0;
}

void DerivativeItem::Load(const engine::TextLine &line) {
	Lifecycle = line.Number("life", Lifecycle);
}

void DerivativeItem::OnFrame() {
	_currTime += GetEngine().clock.Delta();
	// With life=14 the node goes in the first frame whose sum passes 14 seconds.
	if (Lifecycle > 0 && _currTime > Lifecycle)
		GetNode().Destroy();
}

// The monster on which it lay has left the field, and mustn't bring it back in its next life.
void DerivativeItem::OnDisabled() {
	GetNode().Destroy();
}

void DerivativeItem::OnContactBegan(const engine::Contact &contact) {
	if (CombatEntity *monster = _skill && _skill->Owner ? MonoComponent::MonsterOf(contact.other->GetNode()) : nullptr)
		_skill->DOExecute(*monster);
}

}
