#pragma once

#include <map>
#include <vector>

namespace Main {

struct TechnologyCfg;

// One row of the tree: three small talents that open at one player level, and maybe a big one beside them.
struct TechSet {
	int Lv = 0;
	std::vector<const TechnologyCfg *> TechItems; // in the order in which they are learnt
	const TechnologyCfg *Special = nullptr;
};

// The table of talents laid out as a tree, and how far the player has climbed it. The first row is the top one; the
// small talents form one chain from the bottom up, and the big ones another.
class TechTree {
public:
	static constexpr int RowLength = 3;

	TechTree();

	const std::vector<TechSet> &Rows() const { return _rows; }
	const TechnologyCfg *Previous(const TechnologyCfg &tech) const; // on its chain; none for the first

	static bool IsUnlocked(const TechnologyCfg &tech);
	static bool IsReddot(const TechnologyCfg &tech); // it is the next of its chain, and within reach
	static void Unlock(const TechnologyCfg &tech);	 // the caller has paid

	// Counted from the bottom; the first two are -1 while nothing is learnt
	int LastUnlockedLink() const; // of the small talents' chain
	int LastUnlockedSpecialRow() const;
	int RowsReached() const; // by the player's level

private:
	std::vector<TechSet> _rows;
	std::vector<const TechnologyCfg *> _chain;
	std::map<int, const TechnologyCfg *> _specials; // by level
};

}
