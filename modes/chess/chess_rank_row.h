#pragma once

#include <cstdint>
#include <string>

#include "ui/pane.h"

namespace Main {

// One line of either chess ranking, for a "PlaceRow".
struct ChessRankRow {
	static constexpr int Medals = 3;

	int position = 0; // from 0; the first three wear a medal
	int rank = 0;	  // the number that the others show; below 1: not ranked
	std::string name;
	int64_t points = 0;
	bool isSelf = false;

	void ShowIn(JXLite::Pane row) const;
	static void FillRoom(JXLite::Pane window); // puts the "RankRoom" below the last row if there is space
};

}
