/*
 * Draws the parent's sprite a second time, through its own node's transform, as a net of triangles
 * whose corners sway and fade. SetProperties() works out the node's place, turn, scale and draw
 * order from the parent and then records the starting heights; OnLateFrame() measures the parent's
 * rise against those, so it relies on SetProperties() having run. Draw() reads the alpha that
 * these two leave behind. The node must have a parent, since it is used without a check.
 */
#include "engine/world/reflection_script.h"

#include <algorithm>
#include <array>
#include <cmath>
#include <numbers>

#include <glm/trigonometric.hpp>

#include "engine/app/engine.h"
#include "engine/core/text_tree.h"
#include "engine/world/node.h"
#include "engine/world/sprite.h"

namespace engine {
namespace {

constexpr int Columns = 10, Rows = 20; // of the net over the picture, whose knots sway and fade

// In the order of FadeMode, as Load() casts the index found here to it.
constexpr std::array<std::string_view, 4> FadeNames = {"edges", "top", "bottom", "top-and-bottom"};

}

void ReflectionScript::Load(const TextLine &line) {
	tint = GetEngine().palette.Get(line, "tint");
	if (line.Find("order")) {
		LoadOrder(line);
		automaticDrawOrder = false;
	}
	rotateAroundParent = !line.Flag("beside");
	rotation = static_cast<int>(line.Number("rotation", static_cast<float>(rotation)));
	flipHorizontally = line.Flag("flip-x");
	flipVertically = line.Flag("flip-y");
	reflectionSize = line.Pair("size", reflectionSize);
	reflectionOffset = line.Pair("offset", reflectionOffset);
	allignOffsetToParent = !line.Flag("world-offset");
	seperateVerticalHeight = line.Flag("stays-down");
	const std::string fade = line.Text("fade", std::string(FadeNames[0]));
	const auto mode = std::ranges::find(FadeNames, fade);
	if (mode == FadeNames.end())
		line.Complain("fade is edges, top, bottom or top-and-bottom");
	else
		fadeMode = static_cast<FadeMode>(mode - FadeNames.begin());
	const std::pair<const char *, float &> numbers[] = {{"max-separation", maxSeperation},
														{"dropoff", transparencyDropoff},
														{"alpha", transparency},
														{"fade-amount", fadeAmount},
														{"distortion", distortionAmount},
														{"waves", waveFrequency},
														{"speed", waveSpeed}};
	for (const auto &[key, number] : numbers)
		number = line.Number(key, number);
}

void ReflectionScript::SetProperties() {
	Node &node = GetNode(), &parent = *node.Parent();
	const auto *sprite = parent.Get<Sprite>();
	ResetTransform();
	bool isMirrored = flipHorizontally;
	float turn = flipVertically ? 180 : 0;
	if (rotateAroundParent) {
		const Vec2 middle = parent.WorldPosition();
		const Vec2 edge{middle.x, sprite ? sprite->Bounds().y : middle.y};
		const auto angle = static_cast<float>(rotation);
		// Swings the middle about the lower edge. With the middle at (3, 2) and the edge at (3,
		// 1), 180 degrees leads to (3, 0) and 90 degrees to (2, 1). Without a sprite the two
		// points are one, and the node lands on its parent.
		node.SetWorldPosition(edge + Affine::Turn(glm::radians(angle)).Direction(middle - edge));
		node.SetLocalPosition(node.LocalPosition() + reflectionOffset);
		turn += angle;
		// Half a turn swaps left and right as well as up and down; mirroring x swaps the sides
		// back, which leaves the picture just upside down. If flipHorizontally is set too, the two
		// mirrorings cancel.
		isMirrored = isMirrored != (rotation >= 180);
	} else if (allignOffsetToParent) {
		node.SetLocalPosition(reflectionOffset);
	} else {
		node.SetWorldPosition(parent.WorldPosition() + reflectionOffset);
	}
	node.SetLocalRotation(turn);
	node.SetLocalScale(reflectionSize * Vec2(isMirrored ? -1 : 1, 1));
	if (automaticDrawOrder && sprite)
		drawOrder = {sprite->drawOrder.layer, sprite->drawOrder.order - 1};
	_alpha = transparency;
	_startYLocalPos = node.LocalPosition().y;
	_startYPos = node.WorldPosition().y;
	_startParentYPos = parent.WorldPosition().y;
}

void ReflectionScript::ResetTransform() {
	GetNode().SetLocalPosition({0, 0});
	GetNode().SetLocalRotation(0);
	GetNode().SetLocalScale(1);
}

void ReflectionScript::OnLateFrame() {
	if (seperateVerticalHeight)
		SeperateVerticalHeight();
}

void ReflectionScript::SeperateVerticalHeight() {
	Node &node = GetNode();
	const float risen = std::max(0.0f, node.Parent()->WorldPosition().y - _startParentYPos);
	// The world y is written anew, as the node would otherwise rise with its parent. For a rise of
	// 0.4 it sinks by 0.4, and the default alpha of 0.5 falls to 0.5 - 0.4 * 0.5 = 0.3.
	if (risen > 0)
		node.SetWorldPosition({node.WorldPosition().x, _startYPos - std::min(risen, maxSeperation)});
	else
		node.SetLocalPosition({node.LocalPosition().x, _startYLocalPos});
	_alpha = std::clamp(transparency - risen * transparencyDropoff, 0.0f, 1.0f);
}

// At a place in the picture, from its upper left (0, 0) to its lower right (1, 1).
float ReflectionScript::Fade(Vec2 share) const {
	const float toSide = std::min(share.x, 1 - share.x), toTop = share.y, toBottom = 1 - share.y;
	float distance = std::min(toTop, toBottom);
	if (fadeMode == FadeMode::Edges)
		distance = std::min(distance, toSide);
	else if (fadeMode != FadeMode::Top_and_Bottom)
		distance = fadeMode == FadeMode::Top ? toTop : toBottom;
	// With a fadeAmount of 0.1, a point 0.05 from the nearest fading edge gets half the alpha. At
	// 0 nothing fades and the division is avoided.
	return fadeAmount > 0 ? std::clamp(distance / fadeAmount, 0.0f, 1.0f) : 1;
}

// The foot stands still, where the thing itself touches the water.
float ReflectionScript::Sway(float height) const {
	const auto time = static_cast<float>(GetEngine().clock.Now(TimeKind::Scaled));
	const float wave = height * waveFrequency - time * waveSpeed;
	return std::sin(wave * 2 * std::numbers::pi_v<float>) * distortionAmount * height;
}

void ReflectionScript::Draw(Canvas &canvas, const DrawState &state) {
	const auto *sprite = GetNode().Parent()->Get<Sprite>();
	if (!sprite || !sprite->GetPicture())
		return;
	const Region pixels = canvas.PixelsOf(*sprite->GetPicture(), sprite->size, state);
	if (!pixels.texture)
		return;
	const Rect &inner = pixels.inner, &uv = pixels.uv;
	const auto knot = [&](int column, int row) {
		const Vec2 part{static_cast<float>(column) / Columns, static_cast<float>(row) / Rows};
		// `part` runs over pixels.inner, `share` over the whole picture: sway, fade and pivot are
		// reckoned in the latter, texture coordinates in the former.
		const Vec2 share{inner.x + part.x * inner.w, inner.y + part.y * inner.h};
		const Vec2 shown = share + Vec2(Sway(1 - share.y), 0) - sprite->pivot;
		const Vec2 place = state.transform * (shown * sprite->size * Vec2(1, -1));
		Color color = state.tint * sprite->tint;
		color.a *= _alpha * Fade(share);
		return SDL_Vertex{{place.x, place.y}, ToBytes(color), {uv.x + part.x * uv.w, uv.y + part.y * uv.h}};
	};
	for (int row = 0; row < Rows; ++row)
		for (int column = 0; column < Columns; ++column) {
			// Neighbouring cells work out their common corners from the same column and row, so
			// the sway opens no gaps between them.
			const SDL_Vertex a = knot(column, row), b = knot(column + 1, row), c = knot(column + 1, row + 1),
							 d = knot(column, row + 1);
			canvas.GetPainter().DrawTriangles(pixels.texture, std::array{a, b, c, a, c, d});
		}
}

}
