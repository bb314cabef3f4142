#pragma once

#include "engine/world/drawable.h"

namespace engine {

// The sprite of its node, upside down in the water at its foot. Deeper parts are fainter and sway more.
class Reflection final : public Drawable {
public:
	float length = 0.7f; // of the sprite's height: water is seen at a slant
	float alpha = 0.5f;	 // at the water's edge; nothing is left at the far end
	float sway = 0.06f;	 // world units
	float waves = 4;	 // from one end to the other
	float speed = 0.3f;	 // waves a second

	void Load(const TextLine &line); // reflection alpha=0.5 length=0.7 sway=0.06 waves=4 speed=0.3 order=1
	void Draw(Canvas &canvas, const DrawState &state) override;

private:
	float Aside(float depth) const; // from 0 at the edge to 1
};

}
