// What the arena's rules and windows share: the rank that trophies give, and its pictures.
#pragma once

#include <string>

namespace Main {
struct ArenaRankCfg;
}

namespace Main::ArenaTools {

int RankIdAt(int cups); // 0 without a ladder
int TierOf(const ArenaRankCfg &rank);

std::string TierIcon(const ArenaRankCfg &rank);
std::string TierBanner(const ArenaRankCfg &rank); // behind the icon
std::string TierTitle(const ArenaRankCfg &rank);  // the ribbon for its name

}
