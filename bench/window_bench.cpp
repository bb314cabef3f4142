/*
 * Measures how smoothly one whole battle runs in a real window. The battle is entered before the
 * timed loop, and an AutoPlayer steers it from the player's afterFrame hook. TimeFrame adds each
 * frame's parts to a FrameTimes, from which the counters are worked out once the battle is
 * finished. It needs a display and reports an error without one.
 */
#include <benchmark/benchmark.h>
#include <ctime>
#include <numeric>

#include "battle/entities/entity_manager.h"
#include "battle/entities/hero/hero_entity.h"
#include "bench/support.h"
#include "tests/journeys/runner/auto_player.h"
#include "tests/journeys/runner/battle_steps.h"
#include "tests/support/temporary_folder.h"

using namespace DOvid;
using namespace journeys;

namespace {

constexpr int BusiestLevel = 30;
// So much health lets the hero outlast the level, while the attack stays at a fixed value, so that
// runs can be compared.
constexpr float UsualAttack = 310, Plenty = 1e7f; // of health

// 1.5 / 60 of a second: a frame is late from 25 ms on.
constexpr double FrameSeconds = 1.0 / 60, LateSeconds = 1.5 * FrameSeconds; // a picture of the display was missed

struct FrameTimes {
	std::vector<double> whole;
	double game = 0, drawing = 0, showing = 0;
	double cores = 0; // what all threads worked, which a busy machine hardly changes
};

void TimeFrame(Player &player, FrameTimes &times) {
	engine::Engine &engine = player.Engine();
	const std::clock_t start = std::clock();
	// The three parts are timed one by one, in the order in which a frame needs them; their sum is
	// the whole frame.
	const double game = Seconds([&] { player.Frame(); });
	const double drawing = Seconds([&] { engine.Draw(); });
	const double showing = Seconds([&] { engine.screen.Show(); });
	times.whole.push_back(game + drawing + showing);
	times.cores += static_cast<double>(std::clock() - start) / CLOCKS_PER_SEC;
	times.game += game;
	times.drawing += drawing;
	times.showing += showing;
}

// A whole battle in a real window, every frame of it.
void BattleInWindow(benchmark::State &state) {
	const TemporaryFolder folder;
	Player player(folder.Path());
	player.hasWindow = player.skipsAnnouncement = true;
	player.Start({{"IsShowLog", false}});
	if (!player.Engine().screen.HasDrawn())
		return state.SkipWithError("there is no display");
	EnterBattle(player, BusiestLevel);
	MainBattle &battle = BattleOf(player);
	AttributeComponent &hero = battle.Entities().FirstHero()->AttrComponent;
	hero.SetValue(AttrType::MaxHP, {.Override = Plenty});
	hero.SetValue(AttrType::BasicAtk, {.Override = UsualAttack});
	hero.UpdateAllCur2BaseAttr();
	AutoPlayer keeper({});
	// Holds keeper by reference, so keeper must live as long as frames are played.
	player.afterFrame = [&] { keeper.Step(player); };

	for (auto _ : state) {
		FrameTimes times;
		while (!battle.IsFinished())
			TimeFrame(player, times);
		// Found before the sort below, because its place in the list tells when it happened: frame
		// 600 is second 10, at 60 frames a second.
		const auto worst = std::ranges::max_element(times.whole);
		state.counters["ms, the worst"] = *worst * 1000;
		state.counters["its second"] = static_cast<double>(worst - times.whole.begin()) * FrameSeconds;
		std::ranges::sort(times.whole);
		// Needs the sorted list: everything behind the limit is late.
		state.counters["late frames"] =
			static_cast<double>(times.whole.end() - std::ranges::upper_bound(times.whole, LateSeconds));
		state.counters["frames"] = static_cast<double>(times.whole.size());
		const auto frames = static_cast<double>(times.whole.size());
		// The time reported is the mean of a frame, not the length of the battle.
		state.SetIterationTime(std::reduce(times.whole.begin(), times.whole.end()) / frames);
		// Of 6000 sorted frames this is the one at index 5700, with 299 behind it.
		state.counters["ms, 19 of 20 under"] = times.whole[times.whole.size() * 19 / 20] * 1000;
		state.counters["ms of all cores"] = times.cores / frames * 1000;
		state.counters["ms game"] = times.game / frames * 1000;
		state.counters["ms drawing"] = times.drawing / frames * 1000;
		state.counters["ms showing"] = times.showing / frames * 1000;
	}
}

// One iteration only: the battle is entered once, so a second round would find it finished and
// have no frame to take the worst of.
BENCHMARK(BattleInWindow)->UseManualTime()->Iterations(1)->Unit(benchmark::kMillisecond);

}
