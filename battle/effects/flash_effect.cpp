/*
 * Colours a fighter's picture for hits and charges and lets the colour go again with time. A flash
 * is held back by a cooldown that OnFrame counts down. The red is a ramp that OnFrame moves along
 * and SetRedValue writes to the figure's cover. A figure is told once how long to flash, whereas
 * the sprite's flash is timed and ended here.
 */
#include "battle/effects/flash_effect.h"

#include "data/global_keys.h"
#include "engine/app/engine.h"
#include "engine/world/figure.h"
#include "engine/world/sprite.h"
#include "player/data_manager.h"

namespace DOvid {
namespace {

constexpr float FlashSeconds = 0.1f, FlashCoolDown = 0.8f, SpriteFlashCoolDown = 0.2f;
constexpr float FullRed = 0.4f, RevertSeconds = 0.2f;
constexpr engine::Color FlashColor = engine::Color::FromHex(0xFFF3DA), ChargeColor = engine::Color::FromHex(0xFF2448);

}

void FlashEffect::OnCreated() {
	_figure = GetNode().GetBelow<engine::Figure>(true);
}

void FlashEffect::ShowFlash() {
	if (_curCdDur > 0)
		return;
	// The cooldown starts even if there is no figure or the component is disabled.
	_curCdDur = FlashCoolDown;
	if (_figure && IsEnabled())
		_figure->Flash(FlashColor, FlashSeconds);
}

void FlashEffect::PlayTurnRed(float redTargetTime) {
	Ramp(0, FullRed, redTargetTime);
}

void FlashEffect::RevertTurnRed() {
	// Starts from the red of the moment, so a charge broken off halfway, at 0.2, fades from 0.2
	// without a jump.
	Ramp(_currRedValue, 0, RevertSeconds);
}

void FlashEffect::Ramp(float from, float to, float seconds) {
	SetRedValue(from);
	_formRedValue = from;
	_targetRedValue = to;
	_durationTime = 0;
	_redTargetTime = seconds;
}

void FlashEffect::OnFrame() {
	const float seconds = GetEngine().clock.Delta();
	_curCdDur -= seconds;
	// The exact comparison holds, because the last step has a part of exactly 1, for which
	// std::lerp gives the target itself.
	if (_currRedValue == _targetRedValue)
		return;
	_durationTime += seconds;
	// A ramp of 0 seconds takes the 1 and is never divided by.
	const float part = _durationTime < _redTargetTime ? _durationTime / _redTargetTime : 1;
	SetRedValue(std::lerp(_formRedValue, _targetRedValue, part));
}

void FlashEffect::SetRedValue(float value) {
	_currRedValue = value;
	if (_figure)
		_figure->cover = ChargeColor.WithAlpha(_currRedValue);
}

void SpriteFlash::ShowFlash() {
	if (_curCdDur > 0)
		return;
	_curCdDur = SpriteFlashCoolDown;
	_flashLeft = Main::GlobalFloat(Main::GameConfig::GlobalConfig::BuildingSkillShow) / 2;
	ResetFlash(IsEnabled());
}

void SpriteFlash::OnFrame() {
	_curCdDur -= GetEngine().clock.Delta();
	_flashLeft -= GetEngine().clock.Delta();
	if (_flashLeft <= 0)
		ResetFlash(false);
}

void SpriteFlash::ResetFlash(bool isFlashing) {
	if (auto *sprite = GetNode().Get<engine::Sprite>())
		sprite->cover = FlashColor.WithAlpha(isFlashing ? 1 : 0);
}

}
