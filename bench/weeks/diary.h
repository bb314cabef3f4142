#pragma once

#include <map>
#include <set>
#include <string>

namespace weeks {

// What became of the player: a line a day, all that came and went, and whatever was wrong with the game.
class Diary {
public:
	void BeginDay();
	bool Count(); // books what has come and gone since the last time; false when nothing has
	void NoteBattle(bool isWon);
	void Complain(const std::string &what); // each is told once
	void EndDay(double minutes);
	void PrintItems(bool expectsUses); // an item that was only ever gained is then a complaint

	int Day() const { return _day; }
	int Battles() const { return _today.battles; }
	int Defeats() const { return _today.battles - _today.wins; }
	int64_t Spent() const; // of all things together
	bool HasComplaints() const { return !_complaints.empty(); }

private:
	struct Flow {
		int held = 0, gained = 0, spent = 0;
	};
	struct Tally {
		int battles = 0, wins = 0, goldBefore = 0, cardsBefore = 0;
	};

	int CardsGained() const;

	int _day = 0;
	Tally _today;
	std::map<int, Flow> _flows; // by item, hero or piece of equipment
	std::set<std::string> _complaints;
};

}
