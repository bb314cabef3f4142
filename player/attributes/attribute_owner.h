#pragma once

#include "player/attributes/attr_type.h"

namespace DOvid {

// What attributes need of the entity that has them. One change calls these in the order in which they stand here; the
// attribute's change event is sent between OnHealed and OnHealthChanged.
class IAttributeOwner {
public:
	virtual int GetInsID() const = 0;				// names its change events
	virtual bool IsEnabled() const { return true; } // if not, nobody is told of a new attribute

	// An attribute that has a scene effect has changed: the effect shows while the value isn't 0.
	virtual void UpdateAttributeEffect(AttrType, bool /* isShown */, int /* effectId */) {}
	virtual void OnHealed(int /* amount */) {} // as much as there was room for
	// These two also follow a change by nothing, such as a heal at full health.
	virtual void OnHealthChanged(float /* before */, float /* now */) {}
	virtual void OnHealthRatio(int /* per 10000 of the maximum */) {} // for buffs that end at a threshold

	virtual void OnFrozen(float /* before */, float /* now */) {}
	virtual void OnDizziness(float /* before */, float /* now */) {}
	virtual void OnPoisoning(float /* before */, float /* now */) {}

protected:
	~IAttributeOwner() = default;
};

}
