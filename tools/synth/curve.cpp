/*
 * Keeps a curve as points in time whose values are stored bent, and draws straight lines between
 * them on that bent scale. Warp is applied as a point is stored and Unwarp as a value is handed
 * out, so the two must stay each other's inverse. Both constructors leave at least one point,
 * which the other methods rely on.
 */
#include "tools/synth/curve.h"

#include <algorithm>
#include <cmath>

namespace synth {

Curve::Curve(float constant, Bend bend) : _bend(bend), _points{{0, Warp(constant)}} {}

Curve::Curve(const Line &line, std::span<const std::string> words, Bend bend) : _bend(bend) {
	for (const std::string &word : words) {
		const size_t at = word.find('@');
		const float seconds = at == std::string::npos ? 0 : ReadNumber(line, std::string_view(word).substr(at + 1));
		// Times must strictly rise, or At would divide by zero between two points.
		if (!_points.empty() && seconds <= _points.back().seconds)
			throw TextError(line, "the points of a curve must follow each other in time");
		_points.push_back({seconds, Warp(ReadNumber(line, std::string_view(word).substr(0, at)))});
	}
	if (_points.empty())
		throw TextError(line, "a value is missing");
}

float Curve::At(float seconds) const {
	const auto after =
		std::find_if(_points.begin(), _points.end(), [&](const Point &p) { return p.seconds > seconds; });
	if (after == _points.begin())
		return Unwarp(_points.front().value);
	const Point &from = after[-1];
	if (after == _points.end())
		return Unwarp(from.value);
	// Halfway from 0 to 1 a loudness is .5 cubed, .125; halfway from 100 to 400 Hz a frequency is
	// 200 Hz.
	const float part = (seconds - from.seconds) / (after->seconds - from.seconds);
	return Unwarp(from.value + (after->value - from.value) * part);
}

float Curve::Highest() const {
	float highest = _points.front().value;
	for (const Point &point : _points)
		highest = std::max(highest, point.value);
	return Unwarp(highest);
}

bool Curve::EndsSilent() const {
	return _points.back().value == 0;
}

float Curve::Warp(float value) const {
	switch (_bend) {
		case Bend::Loudness: return std::cbrt(value);
		case Bend::Frequency: return std::log2(value);
		default: return value;
	}
}

float Curve::Unwarp(float value) const {
	switch (_bend) {
		case Bend::Loudness: return value * value * value;
		case Bend::Frequency: return std::exp2(value);
		default: return value;
	}
}

}
