#pragma once

#include "engine/world/drawable.h"

namespace engine {

struct Picture;

// Light that falls on the ground around its node: it brightens what lies below, and flickers as flames do.
class Glow final : public Drawable {
public:
	Vec2 size{4, 2.4f};	   // in world units; flatter than wide, since it is seen from above
	float flicker = 0.06f; // by what share it grows and shrinks

	void Load(const TextLine &line); // glow color=lantern size=8,5 order=0,5
	void Draw(Canvas &canvas, const DrawState &state) override;

private:
	const Picture *_picture = nullptr;
	float _phase = 0; // two lamps never flicker together
};

}
