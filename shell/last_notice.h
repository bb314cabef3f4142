#pragma once

#include <string>

namespace Main {

enum class StartFault { DamagedFiles, Unforeseen };

// Covers the screen with why the game can't start; its one button ends the game. It needs no layout, picture or table,
// since these may be what is wrong.
void ShowLastNotice(StartFault fault, const std::string &detail);

}
