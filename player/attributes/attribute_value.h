#pragma once

#include "data/attr_type.h"

#include <optional>

namespace Main {
struct AttributeCfg;
}

namespace DOvid {

// A change of a value: first the sum, then the product, unless another number takes its place. `{.Add = -30}`
struct AttributeModifier {
	float Add = 0;
	float Multiply = 1;
	std::optional<float> Override = std::nullopt;
};

// One attribute of one holder. The current value never leaves the range that the table gives; the base value is what
// shares are taken of.
class AttributeValue {
public:
	AttributeValue(AttrType name, float start);

	AttributeValue Clone() const; // it has the wide range, whatever the table says

	AttrType Name() const { return _name; }
	const Main::AttributeCfg *Config() const { return _config; } // none when the table has no row

	float CurValue() const { return _curValue; }
	float BaseValue() const { return _baseValue; }
	int CurValueInt() const;
	int BaseValueInt() const;

	float GetTargetValue(const AttributeModifier &modifier) const; // what it would make of the current value
	void UpdateValue(const AttributeModifier &modifier) { _curValue = GetTargetValue(modifier); }
	void SetBaseValue(float value) { _baseValue = value; }
	void UpdateCur2BaseValue() { _baseValue = _curValue; }
	void UpdateBase2CurValue() { _curValue = LimitToRange(_baseValue); }

private:
	static constexpr float WideMax = 2147483646.f;

	float LimitToRange(float value) const;

	const Main::AttributeCfg *_config;
	AttrType _name;
	float _min = 0, _max = WideMax;
	float _curValue, _baseValue;
};

}
