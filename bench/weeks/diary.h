#pragma once

#include <map>
#include <set>
#include <string>

#include "bench/weeks/task_book.h"
#include "engine/core/living.h"

namespace weeks {

// What became of the player: a line a day, all that came and went, and whatever was wrong with the game.
class Diary {
public:
	void BeginDay();
	void WatchLevels(); // from each start of the game on
	bool Count();		// books what has come and gone since the last time; false when nothing has
	void NoteBattle(int level, bool isWon);
	void Complain(const std::string &what); // each is told once
	void EndDay(double minutes);
	void PrintSums() const; // of levels, of things, of tasks and of what player levels pay
	void Judge(); // after four weeks: complains of things without a use, tasks that are mostly missed, unpaid levels

	int Day() const { return _day; }
	int Battles() const { return _today.battles; }
	int Defeats() const { return _today.battles - _today.wins; }
	int64_t Spent() const; // of all things together
	bool HasComplaints() const { return !_complaints.empty(); }

private:
	struct Flow {
		int held = 0, gained = 0, spent = 0;
		int firstDay = 0; // on which there was some
	};
	struct Tally {
		int battles = 0, wins = 0, goldBefore = 0, cardsBefore = 0;
	};

	// A level until it was first won.
	struct Siege {
		int battles = 0, dayWon = 0;
		int attack = 0; // with which the player got there
	};
	struct Due {
		int paid = 0, owed = 0;
	};

	int CardsGained() const;
	void BookLevels();

	int _day = 0;
	Tally _today;
	std::map<int, Flow> _flows;	  // by item, hero or piece of equipment
	std::map<int, Siege> _sieges; // by level
	std::set<int> _worn, _paidLevels;
	std::map<int, Due> _levelRewards; // by item; a jump of several levels pays for the last alone
	TaskBook _tasks;
	std::set<std::string> _complaints;
	engine::Living _listening;
};

}
