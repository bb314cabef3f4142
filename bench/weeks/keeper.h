#pragma once

#include <optional>
#include <set>
#include <string>

#include "bench/weeks/diary.h"
#include "bench/weeks/habits.h"
#include "bench/weeks/hands.h"
#include "data/system_define.h"

namespace Main {
struct HeroData;
}

namespace weeks {

// Its place in the day's list, while it is still to be done.
std::optional<int> OpenTask(Main::SystemDefine::TaskDefine::TaskType kind);

// Somebody who plays an hour every evening and pays no money. They may know what a player could read somewhere, such as
// prices, but change the game by touches alone. Where no touch leads on, a Surprise is thrown.
class Keeper {
public:
	Keeper(journeys::Player &player, Hands &hands, Diary &diary, const Habits &habits)
		: _player(player), _hands(hands), _diary(diary), _habits(habits) {}

	void PlayUntil(double wallTime); // from wherever a start has led

private:
	// keeper.cpp: the evening, and its battles
	static bool IsInBattle();
	bool HasTickets(); // buys them if need be
	void Select(int level);
	void PlayBattle();
	void LeaveSettlement();

	// windows.cpp: what opens by itself, and the ways out
	void Settle(); // until nothing asks for a tap any more
	bool AnswerGuide();
	bool AnswerPrompt();
	bool Do(const std::string &path);				  // taps, and settles what comes of it
	void Walk(const std::vector<std::string> &paths); // each must be there
	void Pay(const std::vector<std::string> &paths);  // and the last must cost something
	bool IsHome() const;
	void StepBack();
	void GoHome();

	// errands.cpp: what is there for the taking
	void FollowRedDots();
	void DoChores();
	void Patrol();
	bool FollowTask(Main::SystemDefine::TaskDefine::TaskType kind); // false when no open task of the day leads there

	// spending.cpp: what costs something
	bool Shop(); // false while it is locked
	void BuyTickets();
	void Equip();
	bool CanLearn() const;
	void LearnTalents();

	// heroes.cpp: who is raised, and who fights
	bool CanTrain() const;
	void TrainHeroes();
	void OpenPageOf(const Main::HeroData &hero);
	void SendToTheFront(const Main::HeroData &hero);

	journeys::Player &_player;
	Hands &_hands;
	Diary &_diary;
	const Habits _habits;
	std::set<std::string> _emptyDots; // complained about, and left alone from then on
};

}
