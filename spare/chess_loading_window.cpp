/*
 * Lists the player and the opponents, each with a progress bar that a coroutine of its own fills.
 * Nothing is measured: pauses, goals and speeds are drawn at random from the table of spurts.
 * _stillLoading counts the bars that aren't full yet, and IsEverybodyReady turns true when the
 * last one is.
 */
#include "spare/chess_loading_window.h"

#include "engine/ui/progress_bar.h"
#include "engine/ui/root.h"
#include "modes/mode_parts.h"
#include "player/profile/player_manager.h"
#include "services/server/combat_match_service.h"

using namespace JXLite;

namespace Main {
namespace {

// One spurt of a bar. Of the whole numbers' ranges the upper end is left out.
struct Spurt {
	std::pair<int, int> waitMilliseconds, toPercent;
	std::pair<float, float> seconds;
};
// Each goal lies above the one before, so no bar runs backwards: 20 to 49, then 70 to 97, then
// exactly 100, as the 101 is left out.
constexpr Spurt Spurts[] = {
	{{0, 3000}, {20, 50}, {0, 1}},
	{{1000, 4000}, {70, 98}, {0.5f, 3}},
	{{2000, 5000}, {100, 101}, {1, 1.5f}},
};

}

void ChessLoadingPresenter::OnOpened(const Args &args) {
	PlayerManager &player = PlayerManager::Ins();
	auto players = args.Get<std::vector<OpponentMatchData>>(0);
	players.insert(players.begin(), {.icon = player.PlayerData.AvatarID,
									 .uname = player.GetPlayerName(),
									 .frame = player.PlayerData.AvatarFrameID});
	// Set before the rows are filled, since filling them starts the tasks that count it down.
	// Three opponents make four bars.
	_stillLoading = static_cast<int>(players.size());
	FillList("list_player", players.size(), [this, players](int i, Pane row) {
		row.SetText("name", players[i].uname);
		ModeParts::SetPortrait(row.Inside("portrait"), players[i].icon, players[i].frame);
		StartWhileOpen(RunProgress(row));
	});
}

engine::Task<> ChessLoadingPresenter::RunProgress(Pane row) {
	engine::Random &random = Content().GetRoot().GetEngine().random;
	auto &bar = row.Child<engine::ui::ProgressBar>("pb");
	bar.SetValue(0);
	row.SetPage("pb/full", 0);
	engine::Tween filling;
	for (const auto &[wait, percent, seconds] : Spurts) {
		co_await engine::Milliseconds(random.Int(wait.first, wait.second));
		const auto goal = static_cast<float>(random.Int(percent.first, percent.second));
		// Not awaited, so the next pause runs alongside the filling and may end first: a filling
		// of 3 seconds can meet a pause of 2. Only the last one is waited for, below.
		filling = bar.AnimateTo(goal, random.Real(seconds.first, seconds.second));
	}
	co_await filling;
	row.SetPage("pb/full", 1);
	--_stillLoading;
}

void ChessLoadingPresenter::SetSpawnInfo(std::string_view icon, std::string_view description) {
	SetIcon("spawn_loader", icon);
	SetText("spawn_desc", description);
}

}
