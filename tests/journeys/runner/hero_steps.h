#pragma once

#include <vector>

namespace journeys {

// They stand in line in this order, and join if need be. Older saves have six there.
void LineUp(const std::vector<int> &cids);

}
