/*
 * Plays each trial in a child process, which leaves its outcome in memory shared with the parent.
 * The child starts a new game, trains the hero, enters the battle and then alternates between a
 * frame, the automatic player's move and a look at the battle. Once all children have ended, the
 * parent copies the outcomes into the trials.
 */
#include "bench/campaign/trial.h"

#include <cstdio>
#include <sys/mman.h>
#include <sys/wait.h>
#include <unistd.h>

#include "battle/entities/entity_manager.h"
#include "battle/entities/monster/monster_entity.h"
#include "battle/systems/selected_system.h"
#include "battle/systems/wave_system.h"
#include "tests/journeys/runner/battle_steps.h"
#include "tests/support/temporary_folder.h"

using namespace DOvid;
using namespace journeys;

namespace campaign {
namespace {

constexpr double MostSeconds = 15 * 60;

bool IsOrdinary(const MonsterEntity *monster) {
	return !monster->IsDead() && !monster->IsElite() && !monster->IsBoss();
}

void Watch(MainBattle &battle, double seconds, Outcome &outcome) {
	const WaveSystem &waves = battle.GetSystem<WaveSystem>();
	outcome.wave = waves.GetCurWave();
	outcome.waves = waves.GetSumWaveNum();
	if (battle.GetEngine().clock.timeScale > 0) {
		outcome.seconds += seconds;
		if (outcome.wave == outcome.waves)
			outcome.lastWaveSeconds += seconds;
		// Also true when no monster is left at all, as none_of holds for an empty list.
		if (waves.IsWaveEnd() && std::ranges::none_of(battle.Entities().Monsters(), IsOrdinary))
			outcome.strongSeconds += seconds;
	}
	outcome.mostMonsters = std::max(outcome.mostMonsters, static_cast<int>(battle.Entities().Monsters().size()));
	// Adding a ball again each frame changes nothing, and one that later disappears in a fusion
	// stays recorded.
	for (const EquipedItemPtr &ball : battle.GetSystem<SelectedSystem>().SelectedBalls)
		outcome.held.Add(ball->BattleItemId);
}

Outcome Fight(Player &player, const Trial &trial) {
	trial.keeper.Train();
	EnterBattle(player, trial.level);
	MainBattle &battle = BattleOf(player);
	trial.keeper.Arm(*battle.Entities().FirstHero());

	Outcome outcome;
	AutoPlayer hands(trial.play);
	// This limit counts every frame, also those with the clock stopped, which Watch leaves out of
	// the outcome's seconds.
	for (double played = 0; played < MostSeconds && !battle.IsFinished();) {
		const double seconds = player.Frame();
		played += seconds;
		hands.Step(player);
		Watch(battle, seconds, outcome);
	}

	using enum Outcome::End;
	outcome.end = !battle.IsFinished() ? Endless : battle.GetBattleState() == EBattleState::Win ? Won : Lost;
	const AutoPlayer::Tally &done = hands.Done();
	outcome.ballsMade = done.grown + done.fused;
	outcome.choices = done.picks + done.shared + outcome.ballsMade;
	for (const int id : done.offered)
		outcome.offered.Add(id);
	return outcome;
}

Outcome Play(const Trial &trial) {
	const TemporaryFolder folder;
	Player player(folder.Path());
	player.seed = trial.play.seed;
	player.skipsAnnouncement = true;
	player.frameSeconds = trial.frameSeconds;
	if (trial.isLive)
		player.SetLive(trial.play.seed);
	Outcome outcome;
	try {
		player.Start({{"IsShowLog", false}});
		player.Engine().screen.Resize(216, 468);
		// Assigned only when the fight has returned. If anything throws before, the outcome keeps
		// its default end, Crashed.
		outcome = Fight(player, trial);
	} catch (const std::exception &surprise) {
		engine::LogError("{}", surprise.what());
	}
	// At most 159 characters are copied into the zeroed array, so a closing zero remains.
	if (!player.Errors().empty())
		player.Errors().front().copy(outcome.firstError.data(), outcome.firstError.size() - 1);
	return outcome;
}

}

void PlayAll(std::vector<Trial> &trials, int jobs) {
	const size_t bytes = trials.size() * sizeof(Outcome);
	// Shared, because after a fork a child writes to its own copy of ordinary memory, and its
	// results would be lost.
	void *shared = mmap(nullptr, bytes, PROT_READ | PROT_WRITE, MAP_SHARED | MAP_ANONYMOUS, -1, 0);
	if (shared == MAP_FAILED)
		throw std::runtime_error("no memory for the outcomes");
	auto *outcomes = static_cast<Outcome *>(shared);
	std::uninitialized_value_construct_n(outcomes, trials.size()); // a process that dies leaves its own as Crashed

	for (size_t i = 0; i < trials.size(); ++i) {
		// With jobs=2 the third trial waits until one of the first two is over. Which one doesn't
		// matter, since each child writes only to its own index.
		if (i >= static_cast<size_t>(jobs))
			wait(nullptr);
		const pid_t child = fork();
		if (child < 0)
			throw std::runtime_error("no process for a battle");
		if (child == 0) {
			std::ignore = std::freopen("/dev/null", "w", stderr); // the game's log
			outcomes[i] = Play(trials[i]);
			// Ends the child without the exit handlers and unwritten output it inherited from the
			// parent.
			_exit(0);
		}
	}
	while (wait(nullptr) > 0) {
	}

	for (size_t i = 0; i < trials.size(); ++i)
		trials[i].outcome = outcomes[i];
	munmap(shared, bytes);
}

}
