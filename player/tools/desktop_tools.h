// What the game asks of the desktop around it.
#pragma once

#include <string>

namespace Main::CommonTools {

// Hands a link of the web or the store to the player's browser, and refuses any other. A game that runs without a
// display only logs it.
void OpenURL(const std::string &url);
void OpenStorePage(); // the game's own
void CopyToClipboard(const std::string &text);

// Asleep: the game calls none of these.

// What the player prefers, "zh" and "CN"; empty where the system doesn't say.
std::string GetLocaleLanguage();
std::string GetLocaleCountry();

}
