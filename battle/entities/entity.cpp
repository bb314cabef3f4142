/*
 * Carries the part of a unit's life that all kinds share: it passes each hook on to the
 * components, and ties flows to the present life and to the battle.
 */
#include "battle/entities/entity.h"

#include "battle/systems/base_battle.h"
#include "engine/app/engine.h"
#include "framework/utility/id_factory.h"

namespace DOvid {

Entity::Entity(BaseBattle &battle, EntityType type, engine::Node *node)
	: Battle(battle), Type(type), InsID(JXLite::IdFactory::NewGuid()), EntityObj(node) {}

Vec2 Entity::Position() const {
	return EntityObj ? EntityObj->WorldPosition() : Vec2{0, 0};
}

void Entity::OnActive() {
	TellComponents(&BaseComponent::OnActive);
}

void Entity::FixedUpdate() {
	Tick(&BaseComponent::OnFixedUpdate);
}

void Entity::Update() {
	Tick(&BaseComponent::OnUpdate);
}

// A component may end the life of its own entity.
void Entity::Tick(void (BaseComponent::*hook)()) {
	for (const auto &component : _allComponents)
		if (_isActive && component->Enabled)
			(*component.*hook)();
}

void Entity::OnRelease() {
	// Cleared first, so that a Tick under way calls no further component. Flows and tweens end
	// before the components clear up.
	_isActive = false;
	_life.Cancel();
	Battle.GetEngine().tweens.KillAllOf(*this);
	TellComponents(&BaseComponent::OnRelease);
}

void Entity::Start(engine::Task<> flow) {
	std::move(flow).BoundTo(*this).With(_life.Token()).With(Battle.CancelTokens.Get());
}

}
