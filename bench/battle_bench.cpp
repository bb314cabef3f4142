/*
 * Plays the real game in four benchmarks: level 32 to its end, frames of a crowded field, a long
 * stretch of hits whose allocations are counted, and ten battles in a row whose memory is
 * compared. Each goes through a Bout, which starts a game in a temporary folder and looks up the
 * hero and the monsters in the running battle. So a level has to be entered before their
 * attributes can be changed.
 */
#include "battle/balls/ball_component.h"
#include "battle/balls/base_ball_entity.h"
#include "battle/entities/entity_manager.h"
#include "battle/entities/hero/hero_entity.h"
#include "battle/entities/monster/monster_entity.h"
#include "battle/game_manager.h"
#include "battle/shots/global_shot_manager.h"
#include "battle/shots/shoot_manager.h"
#include "battle/windows/x_upgrade_select_window.h"
#include "bench/support.h"
#include "data/game_config.h"
#include "framework/scene/scene_manager.h"
#include "hub/main_scene.h"
#include "player/items/sim_data_manager.h"
#include "tests/journeys/runner/auto_player.h"
#include "tests/journeys/runner/battle_steps.h"
#include "tests/support/temporary_folder.h"
#include "ui/ui_manager.h"

#include <benchmark/benchmark.h>
#include <malloc.h>
#include <numeric>

using namespace DOvid;
using namespace journeys;
using enum AttrType;

namespace {

constexpr int Sootling = 2001, ChimneyHulk = 2003;
constexpr float Plenty = 1e7f; // of health
constexpr int FramesASecond = 60;

// The real game, without a display.
class Bout {
public:
	Bout() {
		player.skipsAnnouncement = true;
		player.Start({{"IsOpenGuide", false}, {"IsShowLog", false}});
	}

	MainBattle &Battle() { return BattleOf(player); }
	HeroEntity &Hero() { return *Battle().Entities().FirstHero(); }

	void Enter(int level) {
		Main::SimDataManager::Ins().ChangeResItemNum(Main::GameConfig::Ticket, 5, "Bench");
		EnterBattle(player, level);
	}

	// No waves, no choices, and a hero who can't fall.
	void EnterEmptyField() {
		Enter(1);
		player.Wait(2); // until the first choice is offered
		JXLite::VadoZavu::UIMgr().HideWindow<XUpgradeSelectPresenter>();
		player.Wait(0.5);
		StopWaves(player);
		Toughen(Hero());
	}

	// Monsters that stand still and never die, shoulder to shoulder and closer.
	void Crowd(int id, int count) {
		constexpr int abreast = 15;
		for (int i = 0; i < count; ++i) {
			// Fifteen to a row, each row half a unit below the last: monster 0 stands at (-5, 9),
			// 14 at (4.8, 9) and 15 at (-5, 8.5).
			const Vec2 place(static_cast<float>(i % abreast) * 0.7f - 5, 9 - static_cast<float>(i / abreast) * 0.5f);
			MonsterEntity &monster = *Battle().Entities().CreateMonsterEntity(id, place);
			Toughen(monster);
			monster.AttrComponent.SetValue(Speed, {.Override = 0});
		}
	}

	void PlayToTheEnd() {
		AutoPlayer keeper({});
		while (!Battle().IsFinished()) {
			player.Frame();
			keeper.Step(player);
		}
	}

	void Leave() {
		GameManager::Ins()->ExitBattle();
		JXLite::VadoZavu::SceneMgr().LoadScene<Main::MainScene>();
		player.Wait(2);
	}

	static void Toughen(CombatEntity &fighter) { fighter.AttrComponent.SetValue(MaxHP, {.Override = Plenty}); }

private:
	// Declared before the player, since members are built in this order and destroyed in reverse:
	// the folder exists when its path is passed on, and outlives the game that uses it.
	TemporaryFolder _folder;

public:
	Player player{_folder.Path()};
};

void WholeLevel(benchmark::State &state) {
	for (auto _ : state) {
		Bout game;
		game.Enter(32);
		Bout::Toughen(game.Hero());
		game.Hero().AttrComponent.SetValue(BasicAtk, {.Override = 330});
		const long firstFrame = game.player.Engine().clock.Frame();
		const double seconds = Seconds([&] { game.PlayToTheEnd(); });
		// Frames are turned into minutes of play, so 10800 of them count as 3. If 6 such minutes
		// took 12 seconds, the last counter says 6, which makes battles of different lengths
		// comparable.
		const double minutes =
			static_cast<double>(game.player.Engine().clock.Frame() - firstFrame) / FramesASecond / 60;
		state.SetIterationTime(seconds);
		state.counters["minutes played"] = minutes;
		state.counters["s for 3 minutes"] = seconds * 3 / minutes;
	}
}

void BattleCrowd(benchmark::State &state) {
	constexpr int balls = 60, frames = 20 * FramesASecond;
	constexpr float haste = 65000; // keeps some 200 cinders in the air
	Bout game;
	game.EnterEmptyField();
	game.Crowd(ChimneyHulk, 150);
	for (MonsterEntity *hulk : game.Battle().Entities().Monsters())
		hulk->AttrComponent.SetValue(AtkSpeed, {.Override = haste});
	while (game.Battle().Entities().BallEntities().size() < balls)
		game.Hero().GetBallComponent().CreatMiniBall();
	game.Hero().AttrComponent.SetValue(ShootSpeed, {.Override = 20});
	Aim(game.player, 50);
	game.player.Wait(20);
	double bullets = 0;
	for (auto _ : state) {
		std::vector<double> times;
		for (int frame = 0; frame < frames; ++frame) {
			times.push_back(Seconds([&] { game.player.Frame(); }));
			bullets += game.Battle().Shots().Globals().ActiveBullets;
		}
		// The mean of 1200 frames, so the time reported is that of a single frame, though one
		// iteration plays them all.
		state.SetIterationTime(std::accumulate(times.begin(), times.end(), 0.0) / frames);
	}
	state.counters["bullets"] = bullets / frames;
}

void PlainHits(benchmark::State &state) {
	Bout game;
	game.EnterEmptyField();
	game.Crowd(Sootling, 30);
	game.player.Wait(60); // until the pools have their size
	for (BaseBallEntity *ball : game.Battle().Entities().BallEntities())
		ball->AttrComponent.GetValue(CritDmg); // which finds its place with the first critical hit
	engine::Engine &engine = game.player.Engine();
	const size_t components = engine.world.ComponentCount();
	// Summed as double, because thirty monsters with 1e7 each come to 3e8, where a float can only
	// move in steps of 32.
	const auto healthLeft = [&] {
		double health = 0;
		for (const MonsterEntity *monster : game.Battle().Entities().Monsters())
			health += monster->CurrHP;
		return health;
	};
	const double health = healthLeft();
	for (auto _ : state)
		state.counters["allocations"] = static_cast<double>(Allocations([&] {
			for (int frame = 0; frame < 30 * FramesASecond; ++frame)
				engine.Step(game.player.frameSeconds);
		}));
	// Shows that the balls did hit during the counted frames, without which a low number of
	// allocations would mean little.
	state.counters["damage"] = health - healthLeft();
	state.counters["new components"] = static_cast<double>(engine.world.ComponentCount() - components);
}

// Pools that grow with the number of deaths, and memory that grows with the number of battles, show a forgotten Ref.
void TenBattles(benchmark::State &state) {
	Bout game;
	for (auto _ : state) {
		double afterSecond = 0;
		for (int battle = 1; battle <= 10; ++battle) {
			game.Enter(2);
			game.PlayToTheEnd();
			state.counters["entities made"] = static_cast<double>(game.Battle().Entities().MadeCount());
			game.Leave();
			const auto inUse = static_cast<double>(mallinfo2().uordblks);
			// The first two battles may still fill pools and caches, so growth is measured from
			// here: 200 MB now and 210 MB after the tenth give 5 %.
			if (battle == 2)
				afterSecond = inUse;
			if (battle == 10)
				state.counters["% more memory"] = (inUse / afterSecond - 1) * 100;
		}
	}
}

// With manual time only what SetIterationTime receives is reported. The single iteration matters:
// BattleCrowd divides its bullets by the frames of one pass, and PlainHits compares with the
// health from before its loop.
BENCHMARK(WholeLevel)->UseManualTime()->Iterations(1)->Unit(benchmark::kSecond);
BENCHMARK(BattleCrowd)->UseManualTime()->Iterations(1)->Unit(benchmark::kMillisecond);
BENCHMARK(PlainHits)->Iterations(1)->Unit(benchmark::kMillisecond);
BENCHMARK(TenBattles)->Iterations(1)->Unit(benchmark::kSecond);

}
