// What the rows of balls and props say: recipes, skills and descriptions.
#pragma once

#include <algorithm>
#include <map>
#include <span>
#include <string>
#include <string_view>
#include <vector>

namespace Main {
struct BattleItemsCfg;
}

namespace DOvid {

class CombatEntity;

struct Recipe {
	int first, second, result;

	bool IsOf(int one, int other) const { return std::minmax(one, other) == std::minmax(first, second); }
};

namespace XBallTools {

std::span<const int> GetBattleItemSkills(const Main::BattleItemsCfg &item, int level); // none for a level it lacks

}

}
