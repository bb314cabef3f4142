/*
 * Draws the node's sprite as a swaying, fading image below its foot. Draw() cuts the picture into
 * strips and asks Aside() for the sideways shift at both ends of each, so neighbouring strips get
 * the same shift where they meet.
 */
#include "engine/world/reflection.h"

#include <cmath>
#include <numbers>

#include "engine/app/engine.h"
#include "engine/core/text_tree.h"
#include "engine/world/node.h"
#include "engine/world/sprite.h"

namespace engine {
namespace {
constexpr int Strips = 24;
}

void Reflection::Load(const TextLine &line) {
	LoadOrder(line);
	tint = GetEngine().palette.Get(line, "tint");
	length = line.Number("length", length);
	alpha = line.Number("alpha", alpha);
	sway = line.Number("sway", sway);
	waves = line.Number("waves", waves);
	speed = line.Number("speed", speed);
}

float Reflection::Aside(float depth) const {
	const auto time = static_cast<float>(GetEngine().clock.Now(TimeKind::Scaled));
	return std::sin((depth * waves - time * speed) * 2 * std::numbers::pi_v<float>) * sway * depth;
}

// The picture in strips, its foot first. Each leans from where the one before ended to where the next begins.
void Reflection::Draw(Canvas &canvas, const DrawState &state) {
	const Sprite *sprite = GetNode().Get<Sprite>();
	if (!sprite || !sprite->GetPicture())
		return;
	const Vec2 size = sprite->size;
	const Rect area{-sprite->pivot.x * size.x, -size.y, size.x, size.y}; // stands on the water's edge
	const Affine onWater = Affine::Move({0, -(1 - sprite->pivot.y) * size.y}) * Affine::Scale(1, length);
	for (int strip = 0; strip < Strips; ++strip) {
		constexpr float thickness = 1.0f / Strips;
		const float depth = static_cast<float>(strip) * thickness;
		const float lean = (Aside(depth + thickness) - Aside(depth)) / thickness;
		// A point at depth d lies at y = -d * size.y, so the shear moves it by Aside(depth) + lean
		// * (d - depth): this strip's shift at its near end, the next one's at its far end.
		const Affine leaning{1, 0, -lean / size.y, 1, Aside(depth) - lean * depth, 0};
		DrawState shown = state.Under(onWater * leaning);
		// With an alpha of 0.5 the first strip gets 0.5 and the last 0.5 / 24, about 0.02.
		shown.tint.a *= alpha * (1 - depth);
		canvas.DrawPictureCut(*sprite->GetPicture(), {0, 1 - depth - thickness, 1, thickness}, area, shown);
	}
}

}
