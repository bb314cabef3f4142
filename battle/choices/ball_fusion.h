#pragma once

#include <optional>
#include <vector>

#include "battle/choices/x_ball_tools.h"

namespace DOvid {

class SelectedSystem;

// What a twin flame can do with the carried items: grow two balls into one, fuse two, or share out single levels.
class BallFusion {
public:
	explicit BallFusion(SelectedSystem &carried) : _carried(carried) {}

	std::vector<Recipe> GetEvolutions() const;
	std::vector<Recipe> GetMerges() const;
	std::vector<int> GetMergeCandidates() const;
	int GetSplitNum(bool isGuide) const; // the most levels that it could share out

	static std::optional<Recipe> FindRecipe(int one, int other); // of a grown or a fused ball
	static bool CheckSelectEvolutionBall(int one, int other);	 // the player has grown this pair before

	// Both materials must be carried, at the top level.
	int Evolve(const Recipe &recipe); // answers the level of the grown ball
	void Merge(const Recipe &recipe);
	// Answers the item of every level that it gave. `rates` are pairs of a number of levels and its weight.
	std::vector<int> Split(bool isGuide, const std::vector<std::vector<int>> &rates);

private:
	std::vector<int> TopBalls() const;
	int Combine(const Recipe &recipe, int resultLevel);
	bool Raise(int itemId); // whether that brought it to the top

	SelectedSystem &_carried;
};

}
