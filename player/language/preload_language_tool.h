#pragma once

#include <string>
#include <string_view>

#include "player/language/language_manager.h"

namespace Main::PreloadLanguageTool {

// At any moment of start-up. Until the player's settings are known, it is the boot settings' language, or else the
// system's.
LanguageEnum Language();
std::string GetString(std::string_view key);

}
