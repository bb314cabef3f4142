#pragma once

#include "engine/core/geometry.h"
#include "engine/world/component.h"

namespace engine {

struct TextLine;

// Looks at the world from its node's place. The screen is measured in root units, y down.
class Camera final : public Component {
public:
	float halfHeight = 5; // world units from the middle of the screen to its top

	void Load(const TextLine &line); // camera half-height=10
	Affine WorldToScreen() const;
	Vec2 ToScreen(Vec2 world) const { return WorldToScreen() * world; }
	Vec2 ToWorld(Vec2 screen) const { return WorldToScreen().Inverse() * screen; }
	Rect Seen() const; // in world units
};

}
