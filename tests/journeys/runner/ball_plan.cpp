/*
 * Works out which balls are still worth taking for a goal: it lists the ways to make the goal,
 * keeps those that lack the fewest balls and joins them into one set. An empty set switches the
 * plan off.
 */
#include "tests/journeys/runner/ball_plan.h"

#include "battle/choices/x_ball_tools.h"
#include "battle/systems/selected_system.h"
#include "data/game_config.h"

using namespace DOvid;

namespace journeys {
namespace {

using Balls = std::set<int>;

// Every set of carried or ordinary balls that makes this one.
std::vector<Balls> WaysTo(int ball, const Balls &carried) {
	const std::vector<Recipe> recipes = XBallTools::RecipesOf(XBallTools::Row(ball));
	if (recipes.empty() || carried.contains(ball))
		return {Balls{ball}};
	std::vector<Balls> ways;
	for (const Recipe &recipe : recipes)
		for (const Balls &first : WaysTo(recipe.first, carried))
			for (Balls way : WaysTo(recipe.second, carried)) {
				// A ball that both halves need is held once in the set, so it counts once as
				// lacking.
				way.insert(first.begin(), first.end());
				ways.push_back(std::move(way));
			}
	return ways;
}

}

BallPlan::BallPlan(int goal, const SelectedSystem &carried) : _goal(goal) {
	Balls held;
	for (const EquipedItemPtr &ball : carried.SelectedBalls)
		held.insert(ball->BattleItemId);
	if (goal == 0 || held.contains(goal))
		return;
	const auto lacking = [&](const Balls &way) {
		return std::ranges::count_if(way, [&](int ball) { return !held.contains(ball); });
	};
	const std::vector<Balls> ways = WaysTo(goal, held);
	const auto fewest = lacking(std::ranges::min(ways, {}, lacking));
	// Ways that tie are joined: with A and B held, the ways {A, C} and {B, D} both lack one, so
	// all four are needed.
	for (const Balls &way : ways)
		if (lacking(way) == fewest)
			_needed.insert(way.begin(), way.end());
}

bool BallPlan::IsHinderedBy(int itemId) const {
	if (_needed.empty() || Needs(itemId) || itemId == _goal || itemId == Main::GameConfig::CombatCoin)
		return false;
	return XBallTools::KindOf(itemId) != EBattleItemType::PassiveProp;
}

}
