#pragma once

#include <array>
#include <bitset>
#include <vector>

#include "bench/campaign/keeper.h"
#include "tests/journeys/runner/auto_player.h"

namespace campaign {

// Rows of BattleItems. Plain bits, because an outcome is handed from one process to another.
class ItemSet {
public:
	void Add(int id) {
		if (id >= FirstId && id < FirstId + IdCount)
			_bits.set(static_cast<size_t>(id - FirstId));
	}
	bool Has(int id) const { return _bits.test(static_cast<size_t>(id - FirstId)); }

private:
	static constexpr int FirstId = 1000, IdCount = 200;
	std::bitset<IdCount> _bits;
};

struct Outcome {
	enum class End { Crashed, Endless, Lost, Won };

	End end = End::Crashed;
	double seconds = 0, lastWaveSeconds = 0; // on the clock, without the time in windows
	double strongSeconds = 0;				 // at the end, with nobody left but the strong
	int wave = 0, waves = 0;
	int choices = 0, ballsMade = 0; // picks and twin flames; grown and fused
	int mostMonsters = 0;			// at one time
	ItemSet offered, held;
	std::array<char, 160> firstError{};
};

// One battle of the automatic player, in a game of its own.
struct Trial {
	int level = 1;
	Keeper keeper;
	journeys::AutoPlayer::Settings play; // its seed is the game's too
	double frameSeconds = 1.0 / 60;
	bool isLive = false; // frames as players have them instead, seen and heard
	Outcome outcome{};
};

// A process can hold only one game, so each trial gets a process, and so many of them run side by side.
void PlayAll(std::vector<Trial> &trials, int jobs);

}
