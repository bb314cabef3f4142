#pragma once

#include <set>

#include "engine/core/random.h"
#include "tests/journeys/runner/player.h"

namespace journeys {

// Plays battles by real touches, up to the settlement: aims twice a second, off a wall at who is shielded in front,
// collects twin flames, grows or fuses when it can, and takes what it carries already, a pair of balls first. Its
// chance is its own, so it never changes what the game draws.
//
//	AutoPlayer keeper({.preferredBall = 1012});
//	player.afterFrame = [&] { keeper.Step(player); };
class AutoPlayer {
public:
	enum class Aiming { Lowest, Random, Never };
	struct Settings {
		Aiming aiming = Aiming::Lowest;
		int preferredBall = 0; // taken whenever it is offered
		int goal = 0;		   // a ball to save up for: its materials come before all else, and nothing else is fused
		uint64_t seed = 1;
		bool followsGuide = false; // else it waits while a step of the tutorial runs
	};
	struct Tally {
		int picks = 0, grown = 0, fused = 0, shared = 0;
		std::set<int> offered;
	};

	explicit AutoPlayer(Settings settings) : _settings(settings), _chance(settings.seed) {}

	void Step(Player &player); // between two frames; nothing outside a running battle
	const Tally &Done() const { return _tally; }

private:
	bool AnswerWindows(Player &player); // false when none asks anything
	void Pick(Player &player);
	void SpendFlame(Player &player);
	void TakeAim(Player &player);

	Settings _settings;
	engine::Random _chance;
	Tally _tally;
	double _secondsToWait = 0;
};

}
