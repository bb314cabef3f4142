/*
 * Plays the setback of trophies as one sequence, started by a tap on the old count. The old label
 * is filled on opening; ShowResetAnim then brings in the new one at the threshold, lets CarryOver
 * raise it to the final count, and at the end allows the window to be closed.
 */
#include "modes/arena/season_rank_reset_window.h"

#include "data/tables/mode_rows.h"
#include "engine/app/engine.h"
#include "engine/ui/graph.h"
#include "modes/arena/arena_tools.h"
#include "modes/arena/trophy_flight.h"
#include "player/language/language_manager.h"
#include "player/profile/rank_tool.h"
#include "player/sound/sound_manager.h"
#include "player/tools/effect_tools.h"

using namespace JXLite;
using engine::ui::Graph;

namespace Main {
namespace {

constexpr double CountingSeconds = 2, PauseMilliseconds = 2000;

void SetSeason(Pane label, int cups) {
	label.SetText("title", std::to_string(cups));
	// Without a rank for the count, just the number changes and the pictures stay as they were.
	if (const ArenaRankCfg *rank = RankTool::GetMainRank(cups)) {
		label.SetIcon("icon", ArenaTools::TierIcon(*rank));
		label.SetIcon("bg_rank_banner", ArenaTools::TierTitle(*rank));
		label.SetText("text_rank", Tr(rank->NameKey));
	}
}

}

void SeasonRankResetPresenter::OnOpened(const Args &args) {
	SetSeason(Inside("last_season"), args.Get<int>(0));
	CommonTools::CreatEffect(Child<Graph>("last_season/effect"), "prize-glitter");
	SetPage("step", "last");
	// The counts are copied into the handler, as `args` is a reference that need not last until
	// the tap.
	OnClick("click_mask",
			[this, base = args.Get<int>(1), reset = args.Get<int>(2)] { StartWhileOpen(ShowResetAnim(base, reset)); });
}

engine::Task<> SeasonRankResetPresenter::ShowResetAnim(int baseCups, int resetCups) {
	SetSeason(Inside("now_season"), baseCups);
	SetPage("step", "both");
	co_await Transition("act_main/reset1").Show();
	// A player set back exactly to the threshold has nothing to carry over, so flight, counting
	// and sound are left out.
	if (baseCups != resetCups)
		co_await CarryOver(baseCups, resetCups);
	co_await engine::Milliseconds(PauseMilliseconds);
	Child<Graph>("last_season/effect").ClearContent();
	co_await Transition("act_main/reset2").Show();
	SetPage("step", "done");
	// Closing is wired up last, so a tap on the mask can't cut the sequence short.
	CloseOn({"mask"});
}

engine::Task<> SeasonRankResetPresenter::CarryOver(int baseCups, int resetCups) {
	auto &count = Child<engine::ui::Text>("now_season/title");
	const auto show = [&count](float cups) { count.SetText(std::to_string(static_cast<int>(cups))); };
	// The counting starts here but is awaited after the flight, so the two run side by side and
	// the slower one sets the pace.
	const engine::Tween counting = Content().GetRoot().GetEngine().tweens.Change<float>(
		count, static_cast<float>(baseCups), static_cast<float>(resetCups), CountingSeconds, show,
		{.ease = engine::EaseType::Linear});
	co_await TrophyFlight::PlayExplodeFlyAnim(Content(), Child("last_season/cup"), Child("now_season/cup"),
											  TrophyFlight::MostTrophies);
	co_await counting;
	// The tween changed the number alone; now the rank's name and pictures catch up with the final
	// count.
	SetSeason(Inside("now_season"), resetCups);
	SoundManager::Ins().PlayBeside(SystemDefine::SoundNameDefine::CityLevelUp);
	co_await Transition("now_season/reset").Show();
}

}
