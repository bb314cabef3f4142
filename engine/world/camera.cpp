/*
 * Turns the place of the camera's node and the least half sizes it has to show into transforms
 * between world and screen. HalfSeen settles how much is visible, and the transform and the seen
 * rectangle build on it. A shake counts down each frame and moves only the drawn picture, not the
 * calm transform used for aiming.
 */
#include "engine/world/camera.h"

#include <algorithm>
#include <cmath>

#include "engine/app/engine.h"
#include "engine/core/text_tree.h"
#include "engine/world/node.h"

namespace engine {

void Camera::Load(const TextLine &line) {
	halfHeight = line.Number("half-height", halfHeight);
	halfWidth = line.Number("half-width", halfWidth);
}

Vec2 Camera::HalfSeen() const {
	const Vec2 size = GetEngine().screen.RootSize();
	// With half-height=10 half-width=5.6 on a 1000 by 2000 screen, the width needs 5.6 * 2 = 11.2
	// of height, which beats 10.
	const float height = std::max(halfHeight, halfWidth * size.y / size.x);
	return {height * size.x / size.y, height};
}

Affine Camera::WorldToScreen() const {
	const Vec2 size = GetEngine().screen.RootSize();
	const float scale = size.y / 2 / HalfSeen().y;
	const Vec2 eye = GetNode().WorldPosition();
	// Applied from right to left: the eye goes to the origin, y flips while units are scaled, then
	// the origin goes to mid-screen.
	return Affine::Move(size / 2.0f) * Affine::Scale(scale, -scale) * Affine::Move(-eye);
}

void Camera::Shake(float strength, float seconds) {
	// A jolt of 1 with half its time left counts as 0.5, so 0.4 is ignored and 0.6 takes over.
	// Refusing zero seconds keeps this divisor above zero.
	const float strengthNow = _strength * _left / _seconds;
	if (strength < strengthNow || seconds <= 0)
		return;
	_strength = strength;
	_seconds = _left = seconds;
}

void Camera::OnFrame() {
	_left = std::max(0.0f, _left - GetEngine().clock.UnscaledDelta());
}

Affine Camera::ShakenWorldToScreen() const {
	if (_left <= 0)
		return WorldToScreen();
	const float left = _left / _seconds, reach = _strength * left * left, time = _seconds - _left;
	// The shift stands on the right, before the scaling, so it is in world units. Squaring makes
	// it a quarter at half time.
	return WorldToScreen() * Affine::Move({reach * std::sin(time * 61), reach * std::cos(time * 47)});
}

// A camera that draws back makes all smaller, for which the pixels are there already.
PixelScale Camera::Scale() {
	const float seen = WorldToScreen().MeanScale();
	const float change = _madeScale > 0 ? seen / _madeScale : 0;
	// A scale made at 100 serves from 50 to 101. Beyond that it is made anew, though not during a
	// resize, which would remake it again and again.
	const bool isCrisp = change >= 0.5f && change <= 1.01f;
	if (change == 0 || (!isCrisp && !GetEngine().screen.IsBeingResized()))
		_madeScale = seen;
	return {seen, _madeScale};
}

Rect Camera::Seen() const {
	const Vec2 eye = GetNode().WorldPosition(), half = HalfSeen();
	return {eye.x - half.x, eye.y - half.y, 2 * half.x, 2 * half.y};
}

}
