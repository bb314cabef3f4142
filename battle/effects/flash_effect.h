#pragma once

#include "engine/world/component.h"

namespace engine {
class Figure;
class Sprite;
}

namespace DOvid {

// What a fighter's figure shows of hits and charges: a short flash, not too often, and a red that rises and fades.
class FlashEffect final : public engine::Component {
public:
	void OnCreated() override;
	void ShowFlash();
	void PlayTurnRed(float redTargetTime); // seconds
	void RevertTurnRed();
	void OnFrame() override;

private:
	void Ramp(float from, float to, float seconds);
	void SetRedValue(float value);

	engine::Figure *_figure = nullptr;
	float _curCdDur = 0;
	float _formRedValue = 0, _targetRedValue = 0, _currRedValue = 0;
	float _durationTime = 0, _redTargetTime = 0;
};

// The same flash for what is drawn as one sprite.
class SpriteFlash final : public engine::Component {
public:
	void ShowFlash();
	void OnEnabled() override { ResetFlash(false); }
	void OnFrame() override;

private:
	void ResetFlash(bool isFlashing);

	float _curCdDur = 0, _flashLeft = 0;
};

}
