#pragma once

#include <vector>

namespace journeys {

// They stand in line in this order, and join if need be. A new player's line has one place, that of an older save six.
void LineUp(const std::vector<int> &cids);

}
