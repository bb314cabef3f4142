/*
 * Turns a share of time into an eased share of change. Evaluate settles the ends, splits the ease
 * into curve and direction, and gets "out" and "in-out" by mirroring the "in" form; elastic alone
 * has forms of its own. Apply calls it with a duration of 1. The casts rely on EaseType, Curve,
 * Direction and ParseEase's tables keeping one order.
 */
#include "engine/tween/ease.h"

#include <algorithm>
#include <array>
#include <cmath>
#include <numbers>
#include <string>

#include "engine/tween/ease_manager.h"

namespace engine {
namespace {

constexpr float Pi = std::numbers::pi_v<float>;

enum class Curve { Linear, Sine, Quad, Cubic, Quart, Quint, Expo, Circ, Elastic, Back, Bounce };
enum class Direction { In, Out, InOut };

// After Linear, each curve has three neighbouring eases. BackOut is 26, so (26 + 2) / 3 = 9 is
// Back, and 28 % 3 = 1 is Out.
Curve CurveOf(EaseType ease) {
	return static_cast<Curve>((static_cast<int>(ease) + 2) / 3);
}

Direction DirectionOf(EaseType ease) {
	return static_cast<Direction>((static_cast<int>(ease) + 2) % 3);
}

// A swing that grows until `t` is 0, and dies away after it.
float Swing(float t, float amplitude, float period) {
	// asin needs 1 / amplitude to be at most 1. The swing is then -1 at t = 0, so "in" arrives at
	// 1, "out" leaves from 0 and the halves meet at 0.5.
	amplitude = std::max(amplitude, 1.0f);
	return amplitude * std::exp2(-10 * std::abs(t)) * std::sin(t * 2 * Pi / period - std::asin(1 / amplitude));
}

// Unlike the others, its way out is no mirror of its way in.
float Elastic(Direction direction, float t, float amplitude, float period) {
	if (period == 0)
		period = direction == Direction::InOut ? 0.45f : 0.3f;
	if (direction == Direction::In)
		return -Swing(t - 1, amplitude, period);
	if (direction == Direction::Out)
		return 1 + Swing(t, amplitude, period);
	const float half = Swing(2 * t - 1, amplitude, period) / 2;
	return t < 0.5f ? -half : 1 + half;
}

float Bounce(float t) { // the last hops of a dropped ball, seen from its end
	constexpr float width = 2.75f;
	// Neighbouring hops meet at 1: at t = 1 / 2.75 the first gives 1, and the second 0.25 + 0.75.
	const auto hop = [&](float middle, float floor) { return 7.5625f * (t - middle) * (t - middle) + floor; };
	if (t < 1 / width)
		return hop(0, 0);
	if (t < 2 / width)
		return hop(1.5f / width, 0.75f);
	if (t < 2.5f / width)
		return hop(2.25f / width, 0.9375f);
	return hop(2.625f / width, 0.984375f);
}

float In(Curve curve, float t, float overshoot) {
	switch (curve) {
		case Curve::Sine: return 1 - std::cos(t * Pi / 2);
		case Curve::Quad: return t * t;
		case Curve::Cubic: return t * t * t;
		case Curve::Quart: return t * t * t * t;
		case Curve::Quint: return t * t * t * t * t;
		case Curve::Expo: return t <= 0 ? 0 : std::exp2(10 * t - 10);
		case Curve::Circ: return 1 - std::sqrt(1 - t * t);
		case Curve::Back: return t * t * ((overshoot + 1) * t - overshoot);
		case Curve::Bounce: return 1 - Bounce(1 - t);
		default: return t;
	}
}

}

float EaseManager::Evaluate(EaseType easeType, float time, float duration, float overshootOrAmplitude, float period) {
	// Tested first, so that a duration of 0 counts as finished and is never divided by.
	if (duration <= 0 || time >= duration)
		return 1;
	if (time <= 0)
		return 0;
	const float t = time / duration;
	if (easeType == EaseType::Linear)
		return t;
	const Curve curve = CurveOf(easeType);
	const Direction direction = DirectionOf(easeType);
	// The period becomes a share of the duration; 0 stays 0 and picks the usual one.
	if (curve == Curve::Elastic)
		return Elastic(direction, t, overshootOrAmplitude, period / duration);
	if (direction == Direction::In)
		return In(curve, t, overshootOrAmplitude);
	if (direction == Direction::Out)
		return 1 - In(curve, 1 - t, overshootOrAmplitude);
	const float overshoot = overshootOrAmplitude * 1.525f; // so that each half goes as far as a whole would
	// Quad gives 0.5 * 0.5 / 2 = 0.125 at t = 0.25, and 0.875 at 0.75.
	return t < 0.5f ? In(curve, 2 * t, overshoot) / 2 : 1 - In(curve, 2 - 2 * t, overshoot) / 2;
}

// A tween's "elastic" is the gentlest there is: it moves whole things, which shouldn't fly off.
float Apply(EaseType ease, float t) {
	return EaseManager::Evaluate(ease, t, 1, CurveOf(ease) == Curve::Elastic ? 1 : EaseManager::UsualOvershoot);
}

std::optional<EaseType> ParseEase(std::string_view name) {
	static constexpr std::array<std::string_view, 10> curves = {"sine", "quad", "cubic",   "quart", "quint",
																"expo", "circ", "elastic", "back",	"bounce"};
	static constexpr std::array<std::string_view, 3> directions = {"in-", "out-", "in-out-"};
	if (name == "linear")
		return EaseType::Linear;
	// "out-back" is curve 8 and direction 1: 1 + 24 + 1 = 26, BackOut.
	for (size_t curve = 0; curve < curves.size(); ++curve)
		for (size_t direction = 0; direction < directions.size(); ++direction)
			if (name == std::string(directions[direction]) + std::string(curves[curve]))
				return static_cast<EaseType>(1 + curve * 3 + direction);
	return std::nullopt;
}

}
