#include "engine/core/geometry.h"

#include <algorithm>
#include <charconv>
#include <cmath>

namespace engine {

Rect Rect::CutTo(const Rect &o) const {
	const float left = std::max(x, o.x), top = std::max(y, o.y);
	return {left, top, std::max(0.0f, std::min(Right(), o.Right()) - left),
			std::max(0.0f, std::min(Bottom(), o.Bottom()) - top)};
}

Rect Rect::JoinedWith(const Rect &o) const {
	const float left = std::min(x, o.x), top = std::min(y, o.y);
	return {left, top, std::max(Right(), o.Right()) - left, std::max(Bottom(), o.Bottom()) - top};
}

Color Mix(const Color &from, const Color &to, float part) {
	return {std::lerp(from.r, to.r, part), std::lerp(from.g, to.g, part), std::lerp(from.b, to.b, part),
			std::lerp(from.a, to.a, part)};
}

std::optional<Color> ParseColor(std::string_view text) {
	if (text.empty() || text[0] != '#')
		return std::nullopt;
	text.remove_prefix(1);
	uint32_t value = 0;
	const auto [end, error] = std::from_chars(text.data(), text.data() + text.size(), value, 16);
	if (error != std::errc() || end != text.data() + text.size())
		return std::nullopt;
	if (text.size() == 3)
		return Color::FromHex((value >> 8 & 15) * 0x110000 | (value >> 4 & 15) * 0x1100 | (value & 15) * 0x11);
	if (text.size() == 6)
		return Color::FromHex(value);
	if (text.size() == 8)
		return Color::FromHex(value >> 8, static_cast<float>(value & 255) / 255);
	return std::nullopt;
}

Affine Affine::Turn(float radians) {
	const float s = std::sin(radians), c = std::cos(radians);
	return {c, s, -s, c, 0, 0};
}

Affine Affine::Inverse() const {
	const float det = Determinant();
	if (det == 0)
		return {};
	const Affine turned{d / det, -b / det, -c / det, a / det, 0, 0};
	const Vec2 back = turned * Vec2(x, y);
	return {turned.a, turned.b, turned.c, turned.d, -back.x, -back.y};
}

float Affine::MeanScale() const {
	return std::sqrt(std::abs(Determinant()));
}

Rect Around(const Affine &transform, const Rect &rect) {
	const Vec2 corners[] = {transform * Vec2(rect.x, rect.y), transform * Vec2(rect.Right(), rect.y),
							transform * Vec2(rect.x, rect.Bottom()), transform * Vec2(rect.Right(), rect.Bottom())};
	Vec2 low = corners[0], high = corners[0];
	for (const Vec2 &p : corners) {
		low = {std::min(low.x, p.x), std::min(low.y, p.y)};
		high = {std::max(high.x, p.x), std::max(high.y, p.y)};
	}
	return {low.x, low.y, high.x - low.x, high.y - low.y};
}

}
