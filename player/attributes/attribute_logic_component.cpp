/*
 * Heals a fixed amount each time the steps add up to a second. CheckReliveAttr works out that
 * amount and switches the timer, and BloodReturn limits each heal to the health that is missing.
 */
#include "player/attributes/attribute_logic_component.h"

#include "data/game_config.h"
#include "engine/core/log.h"
#include "player/attributes/attribute_component.h"
#include "player/tools/number_tools.h"

namespace DOvid {
namespace {

constexpr float RebirthSeconds = 1;

}

void AttributeLogicComponent::CheckReliveAttr(const AttributeValue &rate) {
	if (!IsCanReLive)
		return;
	const float share = static_cast<float>(rate.CurValueInt());
	// A rate of 50 with a maximum of 1000 gives 5 a period. If it is already running, the started
	// second goes on.
	if (share >= 1)
		_rebirthValue =
			Main::SaturateToInt(_attributes.GetValueF(AttrType::MaxHP) * share / Main::GameConfig::PERCENT_W);
	if (share < 1 || _rebirthValue < 1)
		SetReliveState(false);
	else if (!_isStartReliveTime && !_isSummon)
		SetReliveState(true);
}

void AttributeLogicComponent::SetReliveState(bool start) {
	_isStartReliveTime = start;
	_dealtTime = 0;
}

void AttributeLogicComponent::OnFixedUpdate(float stepSeconds) {
	if (!_isStartReliveTime)
		return;
	_dealtTime += stepSeconds;
	if (_dealtTime < RebirthSeconds)
		return;
	// Time beyond the full second is dropped, so one step heals at most once.
	_dealtTime = 0;
	StartReliveTimer();
}

void AttributeLogicComponent::StartReliveTimer() {
	if (_rebirthValue == 0)
		engine::LogInfo("再生值为0，不能回血!");
	else if (IsCanReLive)
		_attributes.BloodReturn(_rebirthValue);
}

}
