#pragma once

#include <memory>
#include <vector>

#include "battle/battle_config.h"
#include "battle/entities/components/base_component.h"
#include "engine/async/task.h"

namespace engine {
class Node;
}

namespace DOvid {

class BaseBattle;

enum class EntityType {
	Monster = 1, // elites and bosses too
	Summon = 4,
	Hero = 8,
	Player = 10,
	Ball = 12,
	OpponentEntity = 13
};

// Whatever takes part in a battle as a unit. It is made once and then has many lives, between which it lies in a pool.
//
// Whoever keeps an entity past the present call keeps an engine::Ref, and no pool hands out what a Ref points to. An
// old flow, buff or shot therefore finds the entity that it knew, dead but readable, and never a new life.
class Entity : public engine::Living {
public:
	Entity(BaseBattle &battle, EntityType type, engine::Node *node = nullptr);

	BaseBattle &Battle;
	const EntityType Type;
	const int InsID;			   // the same in all its lives
	engine::Node *const EntityObj; // the world's, and there for as long as the battle is; the player has none
	int ID = 0;					   // its row
	ECamp Camp = ECamp::None;

	bool IsActive() const { return _isActive; }
	void SetActive(bool isActive) { _isActive = isActive; }
	Vec2 Position() const;

	virtual void OnActive();	// tells the components; each kind sets itself active when it is ready
	virtual void FixedUpdate(); // these two while it is active
	virtual void Update();
	virtual void OnRelease(); // its flows and tweens end, and it is no longer active

	// The flow ends with this life, or when the battle is decided.
	void Start(engine::Task<> flow);
	const engine::CancelToken &LifeToken() const { return _life.Token(); }

protected:
	template <class Component, class... Arguments> Component &AddComponent(Arguments &&...arguments) {
		auto component = std::make_unique<Component>(std::forward<Arguments>(arguments)...);
		Component &result = *component;
		_allComponents.push_back(std::move(component));
		return result;
	}
	template <class Hook, class... Values> void TellComponents(Hook hook, Values... values) {
		for (const auto &component : _allComponents)
			(*component.*hook)(values...);
	}

private:
	void Tick(void (BaseComponent::*hook)());

	std::vector<std::unique_ptr<BaseComponent>> _allComponents;
	engine::CancelGroup _life;
	bool _isActive = false;
};

}
