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

class AttributeComponent;
enum class EBattleItemType;

// Two balls at the top level, and what they become.
struct Recipe {
	int first, second, result;

	bool IsOf(int one, int other) const { return std::minmax(one, other) == std::minmax(first, second); }
	bool operator==(const Recipe &) const = default;
};

namespace XBallTools {

const Main::BattleItemsCfg &Row(int battleItemId); // throws when there is none
EBattleItemType KindOf(int battleItemId);
std::string IconOf(int battleItemId);
bool CheckBallIsEvolve(int ballId); // grown, or fused of a grown one

std::vector<Recipe> RecipesOf(const Main::BattleItemsCfg &item);
std::vector<Recipe> GetFusionListWithId(int battleItemId); // those it goes into; fused balls stay a secret
std::vector<Recipe> GetMaterialsListWithId(int battleItemId);

std::span<const int> GetBattleItemSkills(const Main::BattleItemsCfg &item, int level); // none for a level it lacks

// In a description "{12500;17}" stands for 125 % of the hero's attribute 17. With `hasUp` the numbers that have risen
// since the level before stand out.
std::string GetBattleItemDesText(const Main::BattleItemsCfg &item, int level, bool hasUp, AttributeComponent &hero);
std::map<int, int> GetDesAllAttr(std::string_view text);				   // factors by attribute
std::vector<std::string_view> SplitWithNumberPairs(std::string_view text); // the placeholders, and what lies between
bool IsValidNumberPairFormat(std::string_view text);

}

}
