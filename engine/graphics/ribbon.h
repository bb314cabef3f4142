#pragma once

#include <span>

#include "engine/graphics/canvas.h"

namespace engine {

// How a line looks: a picture laid along it again and again. The picture's x runs with the line.
struct RibbonStyle {
	const Picture *picture = nullptr;
	float width = 1;
	float shift = 0; // how many pictures further along it begins: a growing one lets it flow
	Color from, to;	 // at the two ends
	Blend blend = Blend::Normal;
	bool hasSoftEnds = false; // fades out at both, as light does
};

// Draws along the points, with its corners joined. Where a line doubles back they are cut off.
void DrawRibbon(Canvas &canvas, std::span<const Vec2> points, const RibbonStyle &style, const DrawState &state);

}
