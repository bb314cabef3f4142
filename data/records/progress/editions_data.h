// A month of a pass or of the lamp chain, a season: one edition follows the other, each named by its row. What the
// player has in one that goes is put aside here, whole, and taken up again should the clock name that row again. So
// nobody has to know whether the machine's clock was right.
#pragma once

#include "data/records/data_block.h"

namespace Main {

struct PassEdition {
	int Level = 1;
	std::vector<int> Bought;				   // tiers
	OrderedMap<int, std::vector<int>> Claimed; // tiers, by level
	OrderedMap<int, int> Flames;			   // left over, by item
	int IsFull = 0, LevelsForMoney = 0;		   // the arena's pass alone
};
BOOST_DESCRIBE_STRUCT(PassEdition, (), (Level, Bought, Claimed, Flames, IsFull, LevelsForMoney))

struct ChainEdition {
	int Step = 1;
	OrderedMap<int, int> Sold; // by pack
};
BOOST_DESCRIBE_STRUCT(ChainEdition, (), (Step, Sold))

struct SeasonEdition {
	int Trophies = 0, Best = 0; // before its end lowered them
	std::vector<int> Claimed;	// ranks whose reward or box was taken
	bool IsPaid = false;		// a clock that was ahead brings its end twice
};
BOOST_DESCRIBE_STRUCT(SeasonEdition, (), (Trophies, Best, Claimed, IsPaid))

// What was put aside of one kind, by the editions' rows.
template <class Edition> class Shelf {
public:
	Shelf(DataBlock &record, const char *name) : _editions(record, name) {}

	bool Has(int id) const { return _editions->contains(id); }
	Edition TakeUp(int id) const { return Has(id) ? _editions->at(id) : Edition(); } // a new one begins afresh
	Edition TakeAway(int id) { // the same, and it lies here no longer
		Edition edition = TakeUp(id);
		if (Has(id))
			_editions.Edit([id](auto &editions) { editions.erase(id); });
		return edition;
	}
	void PutAside(int id, Edition edition) {
		_editions.Edit([&](auto &editions) { editions[id] = std::move(edition); });
	}

private:
	Property<OrderedMap<int, Edition>> _editions;
};

class EditionsData : public DataBlock {
public:
	EditionsData() : DataBlock("Editions_DB") {}

	Shelf<PassEdition> SeasonPasses{*this, "SeasonPasses"}, ArenaPasses{*this, "ArenaPasses"};
	Shelf<ChainEdition> LampChains{*this, "LampChains"};
	Shelf<SeasonEdition> ArenaSeasons{*this, "ArenaSeasons"}, DuelSeasons{*this, "DuelSeasons"};

	// A pass takes its flames along: what the player holds of these items, and back again.
	static OrderedMap<int, int> FlamesHeld(const std::vector<int> &items);
	static void GiveBack(const OrderedMap<int, int> &flames);
};

}
