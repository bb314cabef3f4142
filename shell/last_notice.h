#pragma once

#include <string>

namespace Main {

enum class LastFault { DamagedFiles, StartUp, Scene };

// Covers the screen with why the game can't go on; its one button ends the game. It needs no layout, picture or table,
// since these may be what is wrong.
void ShowLastNotice(LastFault fault, const std::string &detail);

}
