#pragma once

#include "engine/core/geometry.h"
#include "engine/graphics/canvas.h"
#include "engine/world/component.h"

namespace engine {

struct TextLine;

// Looks at the world from its node's place. The screen is measured in root units, y down.
class Camera final : public Component {
public:
	float halfHeight = 5; // world units from the middle of the screen to its top, at least
	float halfWidth = 0;  // and to its side: a narrow screen shows more height in order to keep this

	void Load(const TextLine &line); // camera half-height=10 half-width=5.6
	Affine WorldToScreen() const;
	Vec2 ToScreen(Vec2 world) const { return WorldToScreen() * world; }
	Vec2 ToWorld(Vec2 screen) const { return WorldToScreen().Inverse() * screen; }
	Rect Seen() const; // in world units

	// Jolts the picture by up to `strength` world units and calms down. What is aimed at stays where it is. A weaker
	// jolt never ends a stronger one.
	void Shake(float strength, float seconds = 0.4f);
	Affine ShakenWorldToScreen() const; // what the picture is drawn with
	PixelScale Scale();					// in root units
	void OnFrame() override;

private:
	Vec2 HalfSeen() const;

	float _madeScale = 0;
	float _strength = 0, _seconds = 1, _left = 0;
};

}
