#include "tests/journeys/runner/battle_steps.h"

#include "battle/entities/entity_manager.h"
#include "battle/entities/hero/hero_entity.h"
#include "battle/entities/monster/monster_entity.h"
#include "battle/game_manager.h"
#include "battle/systems/map_system.h"
#include "battle/systems/wave_system.h"
#include "data/records/progress/level_data.h"
#include "data/tables/table_manager.h"
#include "hub/campaign/main_level_window.h"
#include "player/items/sim_data_manager.h"
#include "tests/journeys/runner/numbers.h"
#include "ui/common/loading/loading_window.h"
#include "ui/ui_manager.h"

using namespace DOvid;
using JXLite::VadoZavu;

namespace journeys {
namespace {

template <class Condition> void PlayUntil(Player &player, const char *otherwise, Condition holds) {
	constexpr int mostFrames = 1200;
	for (int frame = 0; !holds(); ++frame) {
		if (frame == mostFrames)
			throw Surprise(otherwise);
		player.Frame();
	}
}

}

void AwaitHub(Player &player) {
	JXLite::UIManager &windows = VadoZavu::UIMgr();
	PlayUntil(player, "the hub doesn't come", [&] {
		return player.HasScene() && windows.GetWindow<Main::MainLevelPresenter>() &&
			   !windows.IsOnScreen<Main::LoadingPresenter>();
	});
}

void EnterBattle(Player &player, int level) {
	JXLite::UIManager &windows = VadoZavu::UIMgr();
	AwaitHub(player);
	player.Wait(0.5); // for the curtain
	Main::SimDataManager &items = Main::SimDataManager::Ins();
	items.LevelDB().CurrentLevel = std::max<int>(level, items.LevelDB().CurrentLevel);
	items.LevelDB().CurrentChapterLevel = items.LevelDB().CurrentLevel + 0;
	windows.GetWindow<Main::MainLevelPresenter>()->OpenRefreshView();
	items.CurSelectedLevelId = level;
	const engine::Vec2 combat = player.Find("MainLevelWin/btn_challenge").RootArea().Center();
	player.Press(combat);
	player.Release(combat);
	PlayUntil(player, "no battle begins", [&] { return GameManager::Ins() && player.HasScene(); });
}

MainBattle &BattleOf(Player &player) {
	player.Game(); // which must be running
	if (!GameManager::Ins())
		throw Surprise("there is no battle");
	return GameManager::Ins()->Battle();
}

CombatEntity &FighterOf(Player &player, const std::string &who) {
	EntityManager &entities = BattleOf(player).Entities();
	if (who == "hero" && entities.FirstHero())
		return *entities.FirstHero();
	for (MonsterEntity *monster : entities.Monsters())
		if (std::to_string(monster->ID) == who && !monster->IsDead())
			return *monster;
	throw Surprise("no " + who + " is on the field");
}

MonsterEntity &Spawn(Player &player, int id, int column, int rowsAboveHero) {
	MainBattle &battle = BattleOf(player);
	const GridCell cell{column, battle.GetSystem<MapSystem>().HeroRow() + rowsAboveHero};
	const auto *row = VadoZavu::TableMgr().GetTable<Main::XMonsterCfg>().Find(id);
	MonsterEntity *monster = row ? battle.GetSystem<WaveSystem>().CreateMonster(*row, cell) : nullptr;
	if (!monster)
		throw Surprise(fmt::format("there is no monster {}", id));
	return *monster;
}

void StopWaves(Player &player) {
	constexpr int usualColumns = 7;
	MainBattle &battle = BattleOf(player);
	MapSystem &map = battle.GetSystem<MapSystem>();
	battle.GetSystem<WaveSystem>().IsSpawning = false;
	map.MapWidth = std::max(map.MapWidth, usualColumns);
	battle.Entities().ReleaseAllMonsterEntity();
}

AttrType AttributeNamed(std::string_view name) {
	for (int id = 0; id < static_cast<int>(AttrType::RandomAttr); ++id)
		if (NameOf(AttrType{id}) == name)
			return AttrType{id};
	throw Surprise(fmt::format("there is no attribute \"{}\"", name));
}

void SetAttributes(CombatEntity &fighter, const engine::TextLine &line) {
	for (const auto &[name, value] : line.values)
		fighter.AttrComponent.SetValue(AttributeNamed(name), {.Override = std::stof(value)});
}

void AddBattleSteps(Steps &steps) {
	steps["seed"] = [](Player &player, const engine::TextLine &line) { player.seed = NumberAt(line, 1); };
	steps["battle"] = [](Player &player, const engine::TextLine &line) { EnterBattle(player, NumberAt(line, 1)); };
	steps["waves"] = [](Player &player, const engine::TextLine &line) {
		if (line.Word(1) != "off")
			throw Surprise("waves can only be switched off");
		StopWaves(player);
	};
	steps["spawn"] = [](Player &player, const engine::TextLine &line) {
		Spawn(player, NumberAt(line, 1), NumberAt(line, 2), NumberAt(line, 3));
	};
	steps["buff"] = [](Player &player, const engine::TextLine &line) {
		FighterOf(player, line.Word(1)).AddBuff(NumberAt(line, 2), &FighterOf(player, "hero"), 0, 0);
	};
	steps["attr"] = [](Player &player, const engine::TextLine &line) {
		SetAttributes(FighterOf(player, line.Word(1)), line);
	};
}

}
