#pragma once

#include "tests/journeys/runner/player.h"

namespace journeys {

// The line's word at this place, which must be a number.
inline int NumberAt(const engine::TextLine &line, size_t place) {
	const auto number = engine::ParseNumber(line.Word(place));
	if (!number)
		throw Surprise("\"" + line.Word(place) + "\" is no number");
	return static_cast<int>(*number);
}

}
