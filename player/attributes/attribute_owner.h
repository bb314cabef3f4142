#pragma once

#include "data/attr_type.h"

namespace DOvid {

// What attributes need of the entity that has them. One change calls these in the order in which they stand here.
class IAttributeOwner {
public:
	// An attribute that has a scene effect has changed: the effect shows while the value isn't 0.
	virtual void UpdateAttributeEffect(AttrType, bool /* isShown */, int /* effectId */) {}
	virtual void OnHealed(int /* amount */) {}	 // as much as there was room for
	virtual void OnAttributeChanged(AttrType) {} // of a new attribute only this is told
	// These two also follow a change by nothing, such as a heal at full health.
	virtual void OnHealthChanged(float /* before */, float /* now */) {}
	virtual void OnHealthRatio(int /* per 10000 of the maximum */) {} // for buffs that end at a threshold

	virtual void OnMiniBallNumb(float /* before */, float /* now */) {}
	virtual void OnFrozen(float /* before */, float /* now */) {}
	virtual void OnDizziness(float /* before */, float /* now */) {}
	virtual void OnPoisoning(float /* before */, float /* now */) {}

protected:
	~IAttributeOwner() = default;
};

}
