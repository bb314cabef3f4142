#include "engine/tween/ease.h"

#include <array>
#include <cmath>
#include <numbers>
#include <string>

namespace engine {
namespace {

constexpr float Pi = std::numbers::pi_v<float>;

enum class Curve { Linear, Sine, Quad, Cubic, Quart, Quint, Expo, Circ, Back, Elastic, Bounce };

float Bounce(float t) { // the last hops of a dropped ball, seen from its end
	constexpr float width = 2.75f;
	const auto hop = [&](float middle, float floor) { return 7.5625f * (t - middle) * (t - middle) + floor; };
	if (t < 1 / width)
		return hop(0, 0);
	if (t < 2 / width)
		return hop(1.5f / width, 0.75f);
	if (t < 2.5f / width)
		return hop(2.25f / width, 0.9375f);
	return hop(2.625f / width, 0.984375f);
}

float In(Curve curve, float t) {
	switch (curve) {
		case Curve::Sine:
			return 1 - std::cos(t * Pi / 2);
		case Curve::Quad:
			return t * t;
		case Curve::Cubic:
			return t * t * t;
		case Curve::Quart:
			return t * t * t * t;
		case Curve::Quint:
			return t * t * t * t * t;
		case Curve::Expo:
			return t <= 0 ? 0 : std::exp2(10 * t - 10);
		case Curve::Circ:
			return 1 - std::sqrt(1 - t * t);
		case Curve::Back:
			return 2.70158f * t * t * t - 1.70158f * t * t;
		case Curve::Elastic:
			return t <= 0 ? 0 : t >= 1 ? 1 : -std::exp2(10 * t - 10) * std::sin((t * 10 - 10.75f) * 2 * Pi / 3);
		case Curve::Bounce:
			return 1 - Bounce(1 - t);
		default:
			return t;
	}
}

}

float Apply(Ease ease, float t) {
	if (t <= 0)
		return 0;
	if (t >= 1)
		return 1;
	if (ease == Ease::Linear)
		return t;
	const int index = static_cast<int>(ease) - 1;
	const Curve curve = static_cast<Curve>(index / 3 + 1);
	switch (index % 3) {
		case 0:
			return In(curve, t);
		case 1:
			return 1 - In(curve, 1 - t);
		default:
			return t < 0.5f ? In(curve, 2 * t) / 2 : 1 - In(curve, 2 - 2 * t) / 2;
	}
}

std::optional<Ease> ParseEase(std::string_view name) {
	static constexpr std::array<std::string_view, 10> curves = {"sine", "quad", "cubic", "quart",	"quint",
																"expo", "circ", "back",	 "elastic", "bounce"};
	static constexpr std::array<std::string_view, 3> directions = {"in-", "out-", "in-out-"};
	if (name == "linear")
		return Ease::Linear;
	for (size_t curve = 0; curve < curves.size(); ++curve)
		for (size_t direction = 0; direction < directions.size(); ++direction)
			if (name == std::string(directions[direction]) + std::string(curves[curve]))
				return static_cast<Ease>(1 + curve * 3 + direction);
	return std::nullopt;
}

}
