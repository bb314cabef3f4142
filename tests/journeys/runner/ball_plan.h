#pragma once

#include <set>

namespace DOvid {
class SelectedSystem;
}

namespace journeys {

// Which balls lead from those that are carried to a grown or fused one. Without a goal (0), or once it is reached,
// nothing is needed and nothing hinders.
class BallPlan {
public:
	BallPlan(int goal, const DOvid::SelectedSystem &carried);

	bool Needs(int itemId) const { return _needed.contains(itemId); }
	bool IsHinderedBy(int itemId) const; // a ball that would take a slot, or use up a material

private:
	int _goal;
	std::set<int> _needed;
};

}
