#pragma once

#include <compare>
#include <cstdint>
#include <numbers>
#include <optional>
#include <string_view>

#include <glm/vec2.hpp>

namespace engine {

using Vec2 = glm::vec2;

constexpr float ToRadians = std::numbers::pi_v<float> / 180;

struct Rect {
	float x = 0, y = 0, w = 0, h = 0;

	float Right() const { return x + w; }
	float Bottom() const { return y + h; }
	Vec2 Center() const { return {x + w / 2, y + h / 2}; }
	bool Contains(Vec2 p) const { return p.x >= x && p.y >= y && p.x < x + w && p.y < y + h; }
	bool Overlaps(const Rect &o) const { return x < o.x + o.w && o.x < x + w && y < o.y + o.h && o.y < y + h; }
	Rect CutTo(const Rect &o) const;
	Rect JoinedWith(const Rect &o) const;
	bool operator==(const Rect &) const = default;
};

// A colour with straight (not premultiplied) alpha, each part from 0 to 1.
struct Color {
	float r = 1, g = 1, b = 1, a = 1;

	static constexpr Color FromHex(uint32_t rgb, float alpha = 1) {
		return {static_cast<float>(rgb >> 16 & 255) / 255, static_cast<float>(rgb >> 8 & 255) / 255,
				static_cast<float>(rgb & 255) / 255, alpha};
	}
	Color WithAlpha(float alpha) const { return {r, g, b, alpha}; }
	Color operator*(const Color &o) const { return {r * o.r, g * o.g, b * o.b, a * o.a}; }
	auto operator<=>(const Color &) const = default;
};

Color Mix(const Color &from, const Color &to, float part);

// "#rgb", "#rrggbb" or "#rrggbbaa"; nothing for any other text.
std::optional<Color> ParseColor(std::string_view text);

// A 2D transform: turns, scales, mirrors and moves points.
struct Affine {
	float a = 1, b = 0, c = 0, d = 1, x = 0, y = 0;

	static Affine Move(Vec2 by) { return {1, 0, 0, 1, by.x, by.y}; }
	static Affine Scale(float sx, float sy) { return {sx, 0, 0, sy, 0, 0}; }
	static Affine Turn(float radians);

	Vec2 operator*(Vec2 p) const { return {a * p.x + c * p.y + x, b * p.x + d * p.y + y}; }
	// Applies `o` first, then this one.
	Affine operator*(const Affine &o) const {
		return {a * o.a + c * o.b, b * o.a + d * o.b,	  a * o.c + c * o.d,
				b * o.c + d * o.d, a * o.x + c * o.y + x, b * o.x + d * o.y + y};
	}
	Vec2 Direction(Vec2 p) const { return {a * p.x + c * p.y, b * p.x + d * p.y}; }
	float Determinant() const { return a * d - b * c; }
	Affine Inverse() const; // of a transform that flattens everything: no transform at all
	float MeanScale() const;
	bool IsStraight() const { return b == 0 && c == 0; }
};

// The smallest straight rectangle around the transformed one.
Rect Around(const Affine &transform, const Rect &rect);

}
