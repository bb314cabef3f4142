// What raising a hero and raising a piece of equipment have in common.
#pragma once

#include <vector>

#include "data/items_struct.h"

namespace Main::UpgradeTools {

bool IsHeld(const ItemsStruct &cost);
// A toast, and for the first item that is short the way to more of it. Offers hear of that, too.
void TellWhatLacks(const std::vector<ItemsStruct> &costs);

}
