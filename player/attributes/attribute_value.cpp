/*
 * Keeps an attribute's number inside its table range. Each new current value passes through
 * LimitToRange, while the base value is stored as given and may lie outside the range.
 */
#include "player/attributes/attribute_value.h"

#include "data/tables/shared_rows.h"
#include "data/tables/table_manager.h"
#include "framework/jxlite_log.h"
#include "framework/va_dozavu.h"
#include "player/tools/number_tools.h"

namespace DOvid {

AttributeValue::AttributeValue(AttrType name, float start)
	: _config(JXLite::VadoZavu::TableMgr().GetTable<Main::AttributeCfg>().Find(static_cast<int>(name))), _name(name),
	  _baseValue(start) {
	// Without a row of exactly two numbers the range stays 0 to WideMax, so the attribute still
	// works but can't go below 0.
	if (_config && _config->range.size() == 2) {
		_min = static_cast<float>(_config->range[0]);
		_max = static_cast<float>(_config->range[1]);
	} else {
		JXLite::JXLiteLog::LogError("AttributeCfg range 配置错误 id", static_cast<int>(name));
	}
	_curValue = LimitToRange(start);
}

AttributeValue AttributeValue::Clone() const {
	AttributeValue copy = *this;
	copy._min = 0;
	copy._max = WideMax;
	return copy;
}

int AttributeValue::CurValueInt() const {
	return Main::SaturateToInt(_curValue);
}

int AttributeValue::BaseValueInt() const {
	return Main::SaturateToInt(_baseValue);
}

float AttributeValue::GetTargetValue(const AttributeModifier &modifier) const {
	// An override skips the sum and the product, but not the range. From 100, Add -30 and Multiply
	// 2 make 140.
	return LimitToRange(modifier.Override.value_or((_curValue + modifier.Add) * modifier.Multiply));
}

float AttributeValue::LimitToRange(float value) const {
	return value < _min ? _min : std::min(value, _max);
}

}
