/*
 * Shows the popup of idle rewards and lets the player collect them. Opening it fills in the hourly
 * rates and the map; OnSecond then redraws the timer, the bar, the button and, when the count of
 * intervals changes, the list. The numbers come from AFKTool, and the window itself keeps just the
 * count it last listed. Collecting closes it and has the city redraw its own button.
 */
#include "tasks/idle/afk_window.h"

#include "data/player_system_unlock.h"
#include "data/records/progress/level_data.h"
#include "data/tables/battle_rows.h"
#include "data/tables/table_manager.h"
#include "data/tables/task_rows.h"
#include "data/ui_paths.h"
#include "engine/ui/graph.h"
#include "hub/campaign/main_level_patrol_window.h"
#include "hub/city/city_presenter.h"
#include "player/items/sim_data_manager.h"
#include "player/language/language_manager.h"
#include "player/rewards/reward_display.h"
#include "player/time/time_tools.h"
#include "player/tools/chapter_tools.h"
#include "player/tools/effect_tools.h"
#include "tasks/idle/afk_tool.h"
#include "ui/ui_manager.h"

using namespace JXLite;

namespace Main {

void AFKPresenter::OnCreated() {
	CloseOn({"btn_close", "btn_mask"});
	OnClick("btn_get", [this] { OnClickGet(); });
	OnClick("btn_quick", [] { VadoZavu::UIMgr().ShowWindow<MainLevelPatrolPresenter>(); });
	SetText("text_limit", Tr("patrol_03", AFKTool::AccumulatedLimit() / SecondsPerHour));
}

void AFKPresenter::OnOpened(const Args &) {
	const AFKTool::BaseReward hourly = AFKTool::GetRewardByHours(1);
	SetText("text_gold", fmt::format("{}/h", hourly.gold));
	SetText("text_exp", fmt::format("{}/h", hourly.exp));
	// No real count is negative, so the next OnSecond fills the list, even at zero intervals.
	_shownIntervals = -1;
	SetMap();
	CityPresenter::RefreshButton(SystemDefine::PlayerSystemUnlock::AFK);
}

void AFKPresenter::OnSecond() {
	const int64_t elapsed = AFKTool::Elapsed();
	const int interval = AFKTool::Interval(), limit = AFKTool::AccumulatedLimit();
	const bool isEarly = elapsed < interval;
	SetText("text_time2", elapsed < limit ? CommonTools::Time2String(elapsed) : Tr("patrol_07"));
	SetVisible("text_time1", elapsed < limit);
	SetBar("bar_time", static_cast<double>(std::min<int64_t>(elapsed, limit)), limit);
	SetTitle("btn_get", isEarly ? CommonTools::Time2String(interval - elapsed) : Tr("Common_Get"));
	SetPage("btn_get/colour", isEarly ? "steel" : "amber");
	SetVisible("text_empty", isEarly);
	// Time past the limit adds nothing: with an interval of 600 and a limit of 3600, 1500 seconds
	// give 2 and 5000 give 6. An interval of zero must not reach the division.
	const int64_t intervals = interval > 0 ? std::min<int64_t>(elapsed, limit) / interval : 0;
	// The exchange stores the new count and returns the old one, so the rewards are fetched once
	// per count and not every second.
	if (std::exchange(_shownIntervals, intervals) != intervals)
		RewardTools::SetRewardList(*this, "list_reward", AFKTool::GetAFkRewards());
}

void AFKPresenter::SetMap() {
	TableManager &tables = VadoZavu::TableMgr();
	if (const auto *chapter = tables.GetTableData<MapTitleCfg>(CommonTools::GetCurChapter()))
		SetIcon("loader_map", std::string(CommonDefine::PathDF::XCommon) + chapter->Picture);
	const auto *level = tables.GetTableData<XLevelCfg>(SimDataManager::Ins().LevelDB().CurrentLevel);
	// The last boss of the level is the one shown; back() on an empty list would be undefined.
	const auto *boss =
		level && !level->BossID.empty() ? tables.GetTableData<XMonsterCfg>(level->BossID.back()) : nullptr;
	if (boss)
		CommonTools::CreatEffect(Child<engine::ui::Graph>("graph_boss"),
								 CommonTools::BattlePrefabPath("Monsters/" + boss->MonsterModel), boss->Scale);
}

void AFKPresenter::OnClickGet() {
	// While it is early the button shows a countdown, and nothing here disables it, so a tap is
	// checked again.
	if (AFKTool::Elapsed() < AFKTool::Interval())
		return;
	Close();
	AFKTool::CollectAFKRewards();
	CityPresenter::RefreshButton(SystemDefine::PlayerSystemUnlock::AFK);
}

}
