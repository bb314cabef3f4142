#include "engine/graphics/ribbon.h"

#include <algorithm>
#include <array>
#include <cmath>

#include <glm/common.hpp>
#include <glm/geometric.hpp>

namespace engine {
namespace {

constexpr float SharpestCorner = 0.7f; // beyond this the outer corner would reach too far
constexpr float LeastWidth = 0.005f;   // nobody sees a finer line, and its many pictures would take for ever

Vec2 SideOf(Vec2 from, Vec2 to) {
	const Vec2 way = to - from;
	const float length = glm::length(way);
	return length > 0 ? Vec2(-way.y, way.x) / length : Vec2(0, 1);
}

// From the middle of the line to its left rim, for a line of width 1.
Vec2 RimAt(std::span<const Vec2> points, size_t i) {
	const Vec2 before = SideOf(points[i == 0 ? 0 : i - 1], points[i == 0 ? 1 : i]);
	const Vec2 after = i + 1 < points.size() ? SideOf(points[i], points[i + 1]) : before;
	const Vec2 middle = before + after;
	const float length = glm::length(middle);
	if (length < 0.01f)
		return after / 2.0f;
	const Vec2 direction = middle / length;
	return direction / (2 * std::max(SharpestCorner, glm::dot(direction, after)));
}

// One straight stretch between two corners. Its rims lean into them over a short way, or all along when it is short.
struct Stretch {
	Vec2 from, to, fromRim, toRim, rim;
	float start, length; // along the whole line
	float width;

	float Bend() const { return length > 2 * width ? width / 2 : 0; }
	float End() const { return start + length; }
	Vec2 RimAt(float at) const {
		const float bend = Bend(), toCorner = std::min(at - start, End() - at);
		if (bend <= 0)
			return glm::mix(fromRim, toRim, (at - start) / length);
		return toCorner >= bend ? rim : glm::mix(at < start + length / 2 ? fromRim : toRim, rim, toCorner / bend);
	}
};

class RibbonPainter {
public:
	RibbonPainter(Canvas &canvas, const RibbonStyle &style, const DrawState &state, float total)
		: _painter(canvas.GetPainter()), _style(style), _state(state), _total(total),
		  _tile(style.width * style.picture->size.x / style.picture->size.y), _fade(std::min(style.width, total) / 2),
		  _region(canvas.PixelsOf(*style.picture, {_tile, style.width}, state)) {}

	// Cuts a stretch where one picture ends and the next begins, where it leans and where it fades.
	void Draw(const Stretch &stretch) {
		if (!_region.texture)
			return;
		const float leastStep = _tile * 0.001f;
		for (float at = stretch.start; at < stretch.End();) {
			const float tileStart = (std::floor((at + leastStep) / _tile - _style.shift) + _style.shift) * _tile;
			float next = tileStart + _tile;
			for (const float cut :
				 {stretch.start + stretch.Bend(), stretch.End() - stretch.Bend(), _fade, _total - _fade, stretch.End()})
				if (cut > at + leastStep)
					next = std::min(next, cut);
			// Clear borders of the picture aren't in the atlas.
			const float left = std::max(at, tileStart + _region.inner.x * _tile);
			const float right = std::min(next, tileStart + _region.inner.Right() * _tile);
			if (left < right)
				DrawPiece(stretch, left, right, tileStart);
			// A step can be too small to count.
			at = std::max({next, at + leastStep, std::nextafter(at, stretch.End())});
		}
	}

private:
	void DrawPiece(const Stretch &stretch, float left, float right, float tileStart) {
		const auto corner = [&](float at, float across) {
			const Vec2 middle = glm::mix(stretch.from, stretch.to, (at - stretch.start) / stretch.length);
			const Vec2 place = _state.transform * (middle + stretch.RimAt(at) * ((1 - 2 * across) * _style.width));
			const float along = ((at - tileStart) / _tile - _region.inner.x) / _region.inner.w;
			const float down = (across - _region.inner.y) / _region.inner.h;
			Color color = Mix(_style.from, _style.to, at / _total) * _state.tint;
			if (_style.hasSoftEnds)
				color.a *= std::clamp(std::min(at, _total - at) / _fade, 0.0f, 1.0f);
			// Half a pixel short of its rims, so that no gap shows where pictures meet.
			constexpr float half = 0.5f / Atlas::PageSize;
			const Rect &uv = _region.uv;
			return SDL_Vertex{
				{place.x, place.y}, ToBytes(color), {uv.x + half + along * (uv.w - 2 * half), uv.y + down * uv.h}};
		};
		const float top = _region.inner.y, bottom = _region.inner.Bottom();
		const SDL_Vertex a = corner(left, top), b = corner(right, top), c = corner(right, bottom),
						 d = corner(left, bottom);
		_painter.DrawTriangles(_region.texture, std::array{a, b, c, a, c, d}, _style.blend);
	}

	Painter &_painter;
	const RibbonStyle &_style;
	const DrawState &_state;
	float _total, _tile, _fade;
	Region _region;
};

}

void DrawRibbon(Canvas &canvas, std::span<const Vec2> points, const RibbonStyle &style, const DrawState &state) {
	float total = 0;
	for (size_t i = 1; i < points.size(); ++i)
		total += glm::distance(points[i - 1], points[i]);
	if (total <= 0 || style.width < LeastWidth || !style.picture)
		return;
	RibbonPainter painter(canvas, style, state, total);
	float start = 0;
	Vec2 rim = RimAt(points, 0);
	for (size_t i = 1; i < points.size(); ++i) {
		const Vec2 next = RimAt(points, i);
		const float length = glm::distance(points[i - 1], points[i]);
		if (length > 0)
			painter.Draw({points[i - 1], points[i], rim, next, SideOf(points[i - 1], points[i]) / 2.0f, start, length,
						  style.width});
		start += length;
		rim = next;
	}
}

}
