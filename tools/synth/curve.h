#pragma once

#include "tools/synth/text.h"

#include <span>

namespace synth {

// How the values between two points of a curve are found, so that a fade sounds even to the ear.
enum class Bend { Straight, Loudness, Frequency };

// A value that moves while a note sounds: "0 1@.01 0@.5" starts at 0, is 1 after 10 ms and 0 again after half a second.
class Curve {
public:
	explicit Curve(float constant = 0, Bend bend = Bend::Straight);
	Curve(const Line &line, std::span<const std::string> words, Bend bend);

	float At(float seconds) const;
	float Highest() const;
	float End() const { return _points.back().seconds; }
	bool EndsSilent() const;

private:
	struct Point {
		float seconds;
		float value;
	};

	float Warp(float value) const;
	float Unwarp(float value) const;

	Bend _bend;
	std::vector<Point> _points;
};

}
