#pragma once

#include <string>
#include <string_view>

namespace Main::PreloadLanguageTool {

// The text of a key at any moment of start-up. Until the player's settings are known, it is in the boot settings'
// language, or else the system's.
std::string GetString(std::string_view key);

}
