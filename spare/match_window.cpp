/*
 * Presents the player beside an opponent's place that nobody fills, then closes by itself. Opening
 * fills both sides through SetSide, plays the entrance, reports the match to analytics and starts
 * Linger, which closes the window after three seconds. The closing then has its own half second to
 * play out.
 */
#include "spare/match_window.h"

#include "battle/game_manager.h"
#include "battle/systems/main_battle.h"
#include "battle/systems/map_system.h"
#include "data/records/heroes/hero_system_data.h"
#include "data/tables/battle_rows.h"
#include "data/tables/mode_rows.h"
#include "data/tables/table_manager.h"
#include "engine/ui/graph.h"
#include "modes/arena/season_manager.h"
#include "player/heroes/hero_system_manager.h"
#include "player/language/language_manager.h"
#include "player/profile/player_manager.h"
#include "player/profile/rank_tool.h"
#include "player/tools/effect_tools.h"
#include "services/analytics/params/battle_params.h"
#include "services/analytics/ta_events.h"
#include "services/analytics/ta_sdk.h"

using namespace JXLite;

namespace Main {
namespace {

constexpr double ShownMilliseconds = 3000, LeaveMilliseconds = 500;
constexpr float EffectScale = 0.8f;
constexpr int SpawnKind = 1; // a row of HatchMonsterTypeCfg
constexpr int OpponentCups = 0, NoSeason = -1;

// Both sides have the same three labels under their own prefix: "player" leads to "player_name",
// "player_title" and "player_cup_num". Cups without a rank leave the title empty.
void SetSide(Pane side, const std::string &prefix, std::string_view name, int cups) {
	const ArenaRankCfg *rank = RankTool::GetMainRank(cups);
	side.SetText(prefix + "_name", name);
	side.SetText(prefix + "_title", rank ? Tr(rank->NameKey) : "");
	side.SetText(prefix + "_cup_num", std::to_string(cups));
}

void TrackMatch() {
	const ArenaSeasonCfg *season = SeasonManager::Ins().CurrentSeasonCfg();
	const PlayerDB &profile = PlayerManager::Ins().PlayerData;
	// The opponent's cups and the spawn kind are the same constants that the window shows, so the
	// report matches the screen. Without a current season the id sent is -1.
	TAParams::RankMatch match{.player_rank_count = profile.ChallengeTimes,
							  .player_cup = profile.CupNum,
							  .opponent_cup = OpponentCups,
							  .monster_summon_type = SpawnKind,
							  .arenaseason_id = season ? season->ID : NoSeason};
	// The map is known only while a game exists; without one the field keeps its default.
	if (const DOvid::GameManager *game = DOvid::GameManager::Ins())
		match.mapid = game->Battle().GetSystem<DOvid::MapSystem>().MapID;
	// Each hero adds its Cid and then its Lv: 7 at level 3 and 9 at level 5 give 7, 3, 9, 5.
	for (const HeroData *hero : HeroSystemManager::Ins().GetDressedHero())
		match.player_hero.insert(match.player_hero.end(), {hero->Cid, hero->Lv});
	if (const ArenaRankCfg *rank = RankTool::GetMainRank(profile.CupNum)) {
		match.arenarank_id = rank->ID;
		match.ranktype = rank->RankType;
	}
	TASDK::Track(TAEvents::RankMatch, match, true);
}

}

void MatchPresenter::OnCreated() {
	CommonTools::CreatEffect(Child<engine::ui::Graph>("effect"),
							 CommonTools::BattleEffectPath("Effect_New/effect_boat_vs"), EffectScale);
}

void MatchPresenter::OnOpened(const Args &) {
	PlayerManager &player = PlayerManager::Ins();
	SetSide(Inside("ship_right"), "player", player.GetPlayerName(), player.PlayerData.CupNum);
	SetSide(Inside("ship_left"), "oppo", Tr("Match_Nobody"), OpponentCups);
	if (const auto *spawn = VadoZavu::TableMgr().GetTableData<HatchMonsterTypeCfg>(SpawnKind)) {
		SetIcon("spawn_loader", spawn->HatchMonsterTypePic);
		SetText("spawn_desc", Tr(spawn->HatchMonsterTypeText));
	}
	// An earlier closing may have left the layout in the end state of "Out", so that is undone
	// before the entrance plays.
	Transition("Out").Rewind();
	Transition("Enter").Play();
	TrackMatch();
	StartWhileOpen(Linger());
}

engine::Task<> MatchPresenter::Linger() {
	co_await engine::Milliseconds(ShownMilliseconds);
	Close();
}

engine::Task<> MatchPresenter::DoCloseAnimation() {
	// The effect goes at once, so that it doesn't linger while the rest of the window leaves.
	Child<engine::ui::Graph>("effect").ClearContent();
	Transition("Out").Play();
	// Playing the transition doesn't hold up this task, so the pause is what gives it time to be
	// seen.
	co_await engine::Milliseconds(LeaveMilliseconds);
}

}
