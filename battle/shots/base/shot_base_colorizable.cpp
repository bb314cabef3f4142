/*
 * Tints the shot each frame, after the rotation and movement of its base. The colour comes from
 * ShiftedColor if there are at least two to run through, the alpha from FadedAlpha. A shot that
 * fades ends once it is nearly invisible; InitialSet resets both courses for the next life.
 */
#include "battle/shots/base/shot_base_colorizable.h"

#include "engine/app/engine.h"
#include "engine/world/sprite.h"

namespace DOvid {

namespace {

constexpr float SharePerSpeed = 0.125f; // in a second

}

void ShotBaseColorizable::Read(Settings &read) {
	ShotBaseRotatable::Read(read);
	read("ColorShift", ColorShift);
	read("colorShiftSpeed", colorShiftSpeed);
	read("steppedShift", steppedShift);
	read("randomStartColor", randomStartColor);
	read("Opacity", Opacity);
	read("DissipateDelay", DissipateDelay);
	read("DissipateSpeed", DissipateSpeed);
}

void ShotBaseColorizable::InitialSet() {
	ShotBaseRotatable::InitialSet();
	_dissipateTimer.Reset();
	_faded = _shifted = 0;
	_shiftDir = 1;
	_shiftIndex = randomStartColor ? GetEngine().visualRandom.Int(0, static_cast<int>(ColorShift.size()) - 1) : 0;
	if (Rend())
		Rend()->tint = (ColorShift.size() < 2 ? Rend()->tint : ColorShift.front()).WithAlpha(Opacity);
}

void ShotBaseColorizable::Update(float seconds) {
	constexpr float unseen = 0.01f;
	ShotBaseRotatable::Update(seconds);
	const float alpha = FadedAlpha(seconds);
	if (Rend())
		Rend()->tint = (ColorShift.size() < 2 ? Rend()->tint : ShiftedColor(seconds)).WithAlpha(alpha);
	if (DissipateDelay >= 1 && alpha <= unseen)
		RePoolOrDestroy();
}

// Runs along the list and turns round at either end: three colours go 0, 1, 2, 1, 0. The turn
// comes on arrival, so the neighbour in _shiftDir exists when the two are mixed. With steppedShift
// the share stays 0 and the colour jumps.
engine::Color ShotBaseColorizable::ShiftedColor(float seconds) {
	_shifted += seconds * SharePerSpeed * static_cast<float>(colorShiftSpeed);
	if (_shifted >= 1) {
		_shifted = 0;
		_shiftIndex += _shiftDir;
		if (_shiftIndex == 0 || _shiftIndex + 1 == std::ssize(ColorShift))
			_shiftDir = -_shiftDir;
	}
	return engine::Mix(ColorShift[_shiftIndex], ColorShift[_shiftIndex + _shiftDir], steppedShift ? 0 : _shifted);
}

// Fading starts once the delay has run out. At a DissipateSpeed of 4 the share grows by 0.5 a
// second, so it takes two seconds.
float ShotBaseColorizable::FadedAlpha(float seconds) {
	if (DissipateDelay < 1)
		return Opacity;
	if (_dissipateTimer.Flag)
		_faded = std::min(1.0f, _faded + seconds * SharePerSpeed * static_cast<float>(DissipateSpeed));
	else
		_dissipateTimer.Run(static_cast<float>(DissipateDelay), seconds);
	return Opacity * (1 - _faded);
}

}
