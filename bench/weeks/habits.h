#pragma once

#include <limits>

namespace weeks {

// How somebody plays: who knows all, unless it says otherwise.
struct Habits {
	int defeatsADay = 3;	   // who has lost so often earns their keep in easier streets
	int goldAhead = 60000;	   // what they count on when they choose a hero: two evenings' pay
	bool knowsWardrobe = true; // from the start, without the guide

	// Only does what the game shows: always tries the newest level, judges heroes as they stand, and wears nothing
	// until the guide has shown how.
	static constexpr Habits Ordinary() {
		return {.defeatsADay = std::numeric_limits<int>::max(), .goldAhead = 0, .knowsWardrobe = false};
	}
};

}
