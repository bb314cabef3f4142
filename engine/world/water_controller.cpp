/*
 * Draws moving water over the rectangle of the node's sprite. Nothing is carried from one frame to
 * the next: where a crest or fleck lies follows from its number and the clock. Draw turns y
 * downwards and lays the foam over the waves, and both are made of ribbons that DrawCrest bends
 * along a sine.
 */
#include "engine/world/water_controller.h"

#include <algorithm>
#include <cmath>

#include <glm/trigonometric.hpp>

#include "engine/app/engine.h"
#include "engine/core/text_tree.h"
#include "engine/graphics/ribbon.h"
#include "engine/world/node.h"
#include "engine/world/sprite.h"

namespace engine {
namespace {

constexpr float RoomOfACrest = 1.2f;	// square crest lengths of water
constexpr float CrestThickness = 0.06f; // of its length
constexpr float BendEvery = 0.1f;		// world units

// Works for negative values too: -0.25 gives 0.75, which brings a crest that leaves on the left
// back from the right.
float Wrapped(float value) {
	return value - std::floor(value);
}

// The nth of any number of places in the unit square, which neither clump nor form rows.
Vec2 Scattered(int n) {
	// Place 1 is about 0.75, 0.57 and place 2 about 0.51, 0.14. The same n has to give the same
	// place in every frame, or crests would jump about.
	return {Wrapped(static_cast<float>(n) * 0.7548777f), Wrapped(static_cast<float>(n) * 0.5698403f)};
}

}

void WaterController::Load(const TextLine &line) {
	LoadOrder(line);
	tint = GetEngine().palette.Get(line, "tint");
	// The pairs hold references, so the loop writes into the fields themselves, and a key that the
	// line lacks leaves its field as it was.
	const std::pair<const char *, float &> numbers[] = {
		{"wave-size", waveSize},		   {"wave-opacity", waveOpacity},	  {"wave-speed", waveSpeed},
		{"wave-direction", waveDirection}, {"wave-amplitude", waveAmplitude}, {"wave-frequency", waveFrequency},
		{"water-speed", waterSpeed},	   {"foam-size", foamSize},			  {"foam-opacity", foamOpacity},
		{"foam-speed", foamSpeed},		   {"foam-length", foamLength},		  {"foam-amount", foamAmount}};
	for (const auto &[key, number] : numbers)
		number = line.Number(key, number);
}

void WaterController::Draw(Canvas &canvas, const DrawState &state) {
	const Sprite *sprite = GetNode().Get<Sprite>();
	if (!sprite)
		return;
	const Vec2 size = sprite->size;
	const Rect area{-sprite->pivot.x * size.x, -sprite->pivot.y * size.y, size.x, size.y};
	const DrawState downwards = state.Under(Affine::Scale(1, -1)); // as the sprite runs
	DrawWaves(canvas, area, downwards);
	DrawFoam(canvas, area, downwards);
}

// A crest fades before it reaches a shore, and comes back from the opposite one.
void WaterController::DrawWaves(Canvas &canvas, const Rect &area, const DrawState &state) const {
	// A crest reaches waveSize to the right of its place, so its left end has only the rest of the
	// width to move in.
	const Vec2 room{area.w - waveSize, area.h};
	if (waveSize <= 0 || room.x <= 0 || room.y <= 0)
		return;
	const float angle = glm::radians(waveDirection);
	// The sine is negated because y runs down here. Dividing by the room turns world units into
	// shares of it, as Scattered gives them.
	const Vec2 drift = Vec2(std::cos(angle), -std::sin(angle)) * waveSpeed * Seconds() / room;
	// An area of 10 by 4 with crests of length 1 has room for 33.
	const auto count = static_cast<int>(area.w * area.h / (RoomOfACrest * waveSize * waveSize));
	for (int crest = 0; crest < count; ++crest) {
		const Vec2 share = Scattered(crest) + drift, at = Vec2(Wrapped(share.x), Wrapped(share.y)) * room;
		// Crests are at full strength from half their length inwards, and at nothing on the edge
		// itself, which hides the jump to the other side.
		const float toShore = std::min({at.x, room.x - at.x, at.y, room.y - at.y});
		DrawCrest(canvas, {area.x + at.x, area.y + at.y, waveSize, waveSize * CrestThickness},
				  waveOpacity * std::min(1.0f, 2 * toShore / waveSize), state);
	}
}

// An unbroken rim, from which flecks float off and melt.
void WaterController::DrawFoam(Canvas &canvas, const Rect &area, const DrawState &state) const {
	constexpr float turn = glm::radians(360.0f), reach = 3; // rims
	DrawCrest(canvas, {area.x, area.y, area.w, foamLength}, foamOpacity, state);
	for (int fleck = 0; fleck < static_cast<int>(foamAmount); ++fleck) {
		const Vec2 share = Scattered(fleck);
		// A fleck keeps its x, and share.y only sets how far along it starts. At a foamSpeed of 1
		// its life lasts about 6.3 seconds.
		const float age = Wrapped(share.y + Seconds() * foamSpeed / turn);
		// Sinks from one foamLength below the upper edge to four.
		const Rect place{area.x + share.x * (area.w - foamSize), area.y + (1 + age * reach) * foamLength, foamSize,
						 foamLength / 2};
		// Half a sine: nothing at both ends of its life, strongest in the middle, so its return to
		// the rim isn't seen.
		DrawCrest(canvas, place, foamOpacity * std::sin(age * turn / 2), state);
	}
}

void WaterController::DrawCrest(Canvas &canvas, const Rect &place, float alpha, const DrawState &state) const {
	// At least one, as x is divided by it below.
	const int bends = std::max(1, static_cast<int>(place.w / BendEvery));
	std::vector<Vec2> points;
	for (int bend = 0; bend <= bends; ++bend) {
		const float x = place.x + place.w * static_cast<float>(bend) / static_cast<float>(bends);
		// With place.y in the phase, crests at different depths don't rise and fall together.
		const float swell = std::sin((x + place.y) * waveFrequency - Seconds() * waterSpeed);
		points.emplace_back(x, place.Center().y + waveAmplitude * swell);
	}
	const Color white = Color().WithAlpha(alpha);
	const Picture &plain = canvas.GetPictures().Shape({.fill = Color(), .fill2 = Color()});
	DrawRibbon(canvas, points, {.picture = &plain, .width = place.h, .from = white, .to = white, .hasSoftEnds = true},
			   state);
}

float WaterController::Seconds() const {
	return static_cast<float>(GetEngine().clock.Now(TimeKind::Scaled));
}

}
