#pragma once

#include "data/attr_type.h"

namespace DOvid {

// One ability of an entity. It is made once and lives through all the entity's lives; the entity calls its components
// in the order in which it added them.
class BaseComponent {
public:
	BaseComponent() = default;
	BaseComponent(const BaseComponent &) = delete;
	virtual ~BaseComponent() = default; // reaches for nothing else

	bool Enabled = true; // if not, it has no steps and frames, but hears all else

	virtual void OnActive() {} // a life begins; its attributes are still empty
	virtual void OnFixedUpdate() {}
	virtual void OnUpdate() {}
	virtual void OnAttributeChanged(AttrType) {}
	virtual void OnRelease() {} // a life ends

	virtual void OnPause() { Enabled = false; }
	virtual void OnUnPause() { Enabled = true; }
	virtual void OnSelectSkillBegin() { Enabled = true; }
	virtual void OnSelectSkillEnd() {}
};

// `class MonsterMoveComponent : public ComponentOf<MonsterEntity>`. Its constructor finds those added before it.
template <class Owner> class ComponentOf : public BaseComponent {
public:
	explicit ComponentOf(Owner &entity) : _entity(entity) {}

protected:
	Owner &_entity;
};

}
