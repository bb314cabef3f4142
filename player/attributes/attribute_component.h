#pragma once

#include "engine/core/ordered_map.h"
#include "player/attributes/attribute_value.h"

#include <limits>
#include <string>
#include <vector>

namespace DOvid {

class IAttributeOwner;

// The numbers of a hero, a monster or a ball. Every change goes through SetValue, which minds resistances, keeps health
// within its maximum and tells the owner. Without an owner, as for the sums outside a battle, nobody is told anything.
class AttributeComponent {
public:
	using AttributeSet = engine::OrderedMap<AttrType, AttributeValue>;
	static constexpr float Resisted = std::numeric_limits<float>::max();

	explicit AttributeComponent(IAttributeOwner *owner = nullptr) : _owner(owner) {}
	AttributeComponent(const AttributeComponent &) = delete;
	AttributeComponent &operator=(const AttributeComponent &) = delete;

	// Setting up
	void Reset() { _attrSet.clear(); }
	void Add(AttrType id, float value);							   // or sets, when it is there already
	void SetAttribute(const engine::OrderedMap<int, int> &values); // Add, for all that aren't 0
	void InitDefaultValue();
	void CopyFrom(const AttributeComponent &other);
	void CulLevelValue(float healthFactor, float attackFactor); // growth by level; it ends at full health
	void CulAttrValues(const KFValue &growth);					// sets; either kind of share is of the current value
	void UpdateAllCur2BaseAttr();

	// Reading. An attribute that nobody has set comes into being with the table's default.
	int GetValue(AttrType id) { return Attribute(id).CurValueInt(); }
	float GetValueF(AttrType id) { return Attribute(id).CurValue(); }
	int GetBaseValue(AttrType id) { return Attribute(id).BaseValueInt(); }
	float GetBaseValueF(AttrType id) { return Attribute(id).BaseValue(); }
	static float GetDefaultValue(AttrType id);
	float AmountOf(const KFValue &change);
	float GetAttrByArgs(const std::vector<int> &param); // the amount that [attribute, flag, number] stands for
	bool HasResist(AttrType id);
	const AttributeSet &AttrSet() const { return _attrSet; }

	// Changing
	float SetValue(AttrType id, AttributeModifier modifier); // answers by how much it changed, or Resisted
	void AddValue(const KFValue &change);
	void SetBaseValue(AttrType id, float value);
	int BloodReturn(int value); // heals whole points, and answers how many

	// Asleep: the game calls none of these.
	void UpdateAllBaseAttr2CurrAttr();
	const AttributeValue &GetAttribute(AttrType id) { return Attribute(id); }
	std::vector<std::string> GetAllAttr() const; // "MaxHP,1000", of those that are shown

private:
	AttributeValue &Attribute(AttrType id);
	void KeepHealthWithinMax();
	void SyncHp(const AttributeModifier &ofMax, float maxBefore);
	void CheckAttributeEffect(const AttributeValue &value, float before) const;
	void Announce(AttrType id, float before, float now);
	void TellChange(AttrType id) const;

	IAttributeOwner *_owner;
	AttributeSet _attrSet;
};

}
