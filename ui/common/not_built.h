#pragma once

#include <string_view>

namespace Main::SimTools {

// For a button whose feature is still to come: a toast for the player, and "The shop isn't built yet" in the log.
void ShowNotBuilt(std::string_view what);

}
