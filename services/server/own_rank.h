#pragma once

#include <cstdint>

namespace Main {

// Where the player stands in a ranking after handing in a score.
struct OwnRank {
	int64_t rank_value = 0; // the score
	int rank = 0;			// the place
};

}
