/*
 * Shows the best trophies of an ended season with their rank, and closes itself once the chest has
 * been tapped open. OnOpened fills the labels and shuts the chest, and the tap starts OnOpenClick,
 * whose closing lets a caller that awaits the window go on.
 */
#include "modes/arena/season_settlement_window.h"

#include "data/tables/mode_rows.h"
#include "modes/arena/arena_tools.h"
#include "player/language/language_manager.h"
#include "player/profile/rank_tool.h"
#include "player/sound/sound_manager.h"

namespace Main {
namespace {

constexpr double OpeningMilliseconds = 400;

}

void SeasonSettlementPresenter::OnOpened(const JXLite::Args &args) {
	const int cups = args.Get<int>(0);
	SetText("text_cup", std::to_string(cups));
	// A count without a rank leaves the name and pictures untouched.
	if (const ArenaRankCfg *rank = RankTool::GetMainRank(cups)) {
		SetText("text_rank", Tr(rank->NameKey));
		SetIcon("loader_banner", ArenaTools::TierBanner(*rank));
		SetIcon("loader_rank_icon", ArenaTools::TierIcon(*rank));
	}
	SetPage("chest", "shut");
	OnClick("light", [this] { StartWhileOpen(OnOpenClick()); });
}

engine::Task<> SeasonSettlementPresenter::OnOpenClick() {
	SetPage("chest", "open");
	Transition("spring").Play();
	SoundManager::Ins().Play("openbox");
	// The spring is played without being awaited, so this pause is what keeps the window up while
	// the chest opens.
	co_await engine::Milliseconds(OpeningMilliseconds);
	Close();
}

}
