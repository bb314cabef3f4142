/*
 * Shows the pass as a list with one row per level and a list of rewards per track in each row.
 * Opening reads the season's rows into _rows, and RefreshView then draws everything from them and
 * from the current level and purchases. Clicks change nothing in the window itself: they call the
 * pass's rules or start a payment, and the rules call RefreshView when something has changed. The
 * remaining time is written apart from this, in OnSecond.
 */
#include "tasks/season_pass/season_pass_window.h"

#include "data/tables/task_rows.h"
#include "engine/ui/list.h"
#include "player/items/sim_data_manager.h"
#include "player/language/language_manager.h"
#include "player/rewards/reward_display.h"
#include "services/analytics/change_reasons.h"
#include "shop/purchases/pay_tool.h"
#include "tasks/activities/active_tag_window.h"
#include "tasks/activities/activity_window.h"
#include "ui/common/res_bar.h"
#include "ui/common/tip_hud_window.h"
#include "ui/ui_manager.h"

#include <algorithm>

using namespace JXLite;
using namespace Main::SeasonPass;

namespace Main {
namespace {

struct PaidTrack {
	Track track;
	const char *button, *lock;
};
constexpr PaidTrack PaidTracks[] = {{Track::SeasonPassBase, "btn_second", "lock_second"},
									{Track::SeasonPassPremium, "btn_third", "lock_third"}};

ActivityInfo PassInfo() {
	return OperationActivityManager::Ins().GetActivityInfo(EActivityType::SeasonPass);
}

// The state is read at the click, not when the cell was drawn. A cell already received does
// nothing.
void OnCellClick(Cell cell) {
	if (cell.State() == SeasonPassState::Lock)
		SimTools::ShowStringTipHud(cell.WhyLocked());
	else if (cell.State() == SeasonPassState::CanReceive)
		ReceiveReward({cell}, TAEvents::NewResChangeReason::ActiveSeasonPassReceive);
}

void FillCell(Cell cell, int index, Pane item) {
	// Each entry is an item's id and its count; at() throws on a shorter entry instead of reading
	// past its end.
	const std::vector<int> &goods = cell.Reward()[static_cast<size_t>(index)];
	const SeasonPassState state = cell.State();
	RewardShow reward = RewardTools::GetRewardShowById(goods.at(0), goods.at(1));
	reward.Selected = reward.ShowMask = state == SeasonPassState::Received;
	RewardTools::SetRewardLabel(item.Inside("reward"), reward, false);
	// Ownership is tested first, so a track that isn't bought looks so at every level, reached or
	// not.
	item.SetPage("state", !CheckSeasonBuy(cell.track)			 ? "unbought"
						  : state == SeasonPassState::CanReceive ? "claim"
						  : state == SeasonPassState::Lock		 ? "ahead"
																 : "claimed");
	item.OnClick("reward", [cell] { OnCellClick(cell); });
}

}

ActiveSeasonPassPresenter::ActiveSeasonPassPresenter() {
	Use(PassInfo().ActiveUI + "Win", UILayer::Active);
}

void ActiveSeasonPassPresenter::OnCreated() {
	CloseOn({"btn_return"});
	OnClick("btn_getAll", [] { ReceiveReward(Claimable(), TAEvents::NewResChangeReason::ActiveSeasonPassReceiveAll); });
	for (const PaidTrack &paid : PaidTracks) {
		SetTitle(paid.button, PayTool::PriceText(GoodsOf(paid.track)));
		// The sale is tested again at the click, as it may end while the window is open. The
		// goods' id also travels as Ext, which Delivery compares with FuncId.
		OnClick(paid.button, [track = paid.track] {
			if (IsOnSale(track))
				PayTool::Pay({.FuncId = GoodsOf(track), .Ext = std::to_string(GoodsOf(track))});
		});
	}
	ResourcesBar::Host(*this).SetShopCallback([this] {
		Close();
		VadoZavu::UIMgr().HideWindow<ActiveTagPresenter>();
	});
	ActivityWindow::CreateEffects(*this, PassInfo().ActiveUI);
}

void ActiveSeasonPassPresenter::OnOpened(const Args &) {
	_rows = GetCurSeasonCfgs();
	Child<engine::ui::Text>("text_title").SetVariable("TITLE", Tr(PassInfo().Title));
	SetText("text_des", Tr(PassInfo().Des));
	// This fills the list from _rows, so it comes after they are read and before the scrolling.
	RefreshView();
	if (!_rows.empty())
		Child<engine::ui::List>("list").ScrollToRow(RowToShow());
}

void ActiveSeasonPassPresenter::OnSecond() {
	const std::string left = ActivityWindow::TimeLeft(EActivityType::SeasonPass);
	SetText("text_time", left.empty() ? Tr("Tips_times_out_1") : Tr("Common_Left_Time") + left);
}

// The first that has something to claim, or else where the player stands.
int ActiveSeasonPassPresenter::RowToShow() const {
	// Both lists point at rows of the same table, so comparing pointers finds the place.
	if (const std::vector<SeasonPass::Cell> cells = Claimable(); !cells.empty())
		return static_cast<int>(std::ranges::find(_rows, cells.front().row) - _rows.begin());
	// With rows rising by level, the count of reached rows gives the index: at level 3 of 1 to 5
	// it is 3 - 1 = 2. Below the first row it is held at 0.
	const auto reached = std::ranges::count_if(_rows, [](const SeasonPassCfg *row) { return row->Level <= Level(); });
	return std::max(static_cast<int>(reached) - 1, 0);
}

void ActiveSeasonPassPresenter::RefreshTracks() {
	for (const PaidTrack &paid : PaidTracks) {
		const bool isBought = CheckSeasonBuy(paid.track);
		SetVisible(paid.lock, !isBought);
		// The lock follows ownership but the grey follows the sale, so once the pass has ended an
		// unbought track is both locked and grey.
		SetGrey(paid.button, !IsOnSale(paid.track));
		Inside(paid.button).SetPage("state", isBought);
	}
}

void ActiveSeasonPassPresenter::RefreshView() {
	RefreshTracks();
	const SeasonPassCfg *row = RowOfLevel(Level());
	const bool hasNeed = row && row->Need.size() > 1;
	const int needExp = hasNeed ? row->Need[1] : 0;
	// Flames gather unspent at the top level, so the count is capped at the need.
	const int curExp = hasNeed ? std::min(SimDataManager::Ins().GetResItemNum(row->Need[0]), needExp) : 0;
	// Without a need the text says 0/0, and the bar still gets a maximum of 1 instead of an empty
	// range.
	SetBar("probar", curExp, std::max(needExp, 1));
	SetText("text_value", fmt::format("{}/{}", curExp, needExp));
	SetText("text_lv", std::to_string(Level()));
	SetGrey("btn_getAll", !CheckReceiveReward());
	FillList("list", _rows.size(), [this](int index, Pane item) { RefreshItem(static_cast<size_t>(index), item); });
}

// A row holds the line from half a level below it to half a level above, so the reached part ends at a level's badge.
void ActiveSeasonPassPresenter::RefreshItem(size_t index, Pane row) const {
	const int level = _rows[index]->Level, cur = Level();
	const bool isLast = index + 1 == _rows.size();
	const double start = level - (index == 0 ? 1 : 0.5);
	// For level 5 the line runs from 4.5 to 5.5, so standing at 5 lights half, at 4 nothing and at
	// 6 all of it. A first row of level 1 starts at 0, so standing at 1 lights 1 / 1.5, or two
	// thirds. The last row has no line above it and is lit whole once reached.
	const double lit = isLast && cur >= level ? 1 : std::clamp((cur - start) / (level + 0.5 - start), 0.0, 1.0);
	row.Child("line_bar").scale.y = static_cast<float>(lit);
	// Testing for the last row first keeps the index inside the list. With levels 1 to 5 and the
	// player at 3, rows 3 to 5 show this and rows 1 and 2 don't.
	row.SetVisible("line_cur", isLast || cur < _rows[index + 1]->Level);
	row.SetPage("state", cur < level);
	row.SetText("text_level", std::to_string(level));
	for (const Track track : Tracks) {
		const SeasonPass::Cell cell{_rows[index], track};
		// The track's number is part of the list's name, so the window needs one list for each
		// value in Tracks. The cell is copied into the callback and outlives this loop.
		row.FillList(fmt::format("list_{}", static_cast<int>(track)), cell.Reward().size(),
					 std::bind_front(FillCell, cell));
	}
}

}
