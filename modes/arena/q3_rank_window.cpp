/*
 * Builds the trophy road out of rank items, pays out its steps at a tap, and keeps the season's
 * bar and reward preview up to date. RefreshViewNew groups the items into _tiers and fills one row
 * per tier. RowOf, the preview and the tutorial hooks then read the same vector, so it has to be
 * filled before they are of use. Opening fills the road, scrolls it and pins the bar. After that
 * the bar's place is checked on each update and its countdown each second, and a claim rebuilds
 * the rows.
 */
#include "modes/arena/q3_rank_window.h"

#include "data/tables/hero_rows.h"
#include "data/tables/mode_rows.h"
#include "data/tables/table_manager.h"
#include "engine/ui/graph.h"
#include "engine/ui/list.h"
#include "heroes/cards/cards_window.h"
#include "hub/city/city_presenter.h"
#include "modes/arena/arena_tools.h"
#include "modes/arena/season_manager.h"
#include "player/language/language_manager.h"
#include "player/profile/player_manager.h"
#include "player/rewards/reward_display.h"
#include "player/time/time_tools.h"
#include "player/tools/effect_tools.h"
#include "ui/common/rewards/reward_pop_window.h"
#include "ui/ui_manager.h"

#include <ranges>

using namespace JXLite;
using engine::ui::Component;
using engine::ui::Element;

namespace Main {
namespace {

int Cups() {
	return PlayerManager::Ins().PlayerData.CupNum;
}

// The gate speaks for a whole tier but is fed its lowest step alone, so the trophy range runs from
// that step's PreCup to its own UpRank, not to the top of the tier.
void SetGate(Pane gate, const RankItem &lowest) {
	const ArenaRankCfg &rank = *lowest.Config;
	gate.SetIcon("loader_banner", ArenaTools::TierBanner(rank));
	gate.SetIcon("loader_rank_icon", ArenaTools::TierIcon(rank));
	gate.SetText("text_name", Tr(rank.NameKey));
	gate.SetText("text_rank_cup", fmt::format("{} - {}", lowest.PreCup, rank.UpRank));
	const CardTribeCfg *camp = VadoZavu::TableMgr().GetTable<CardTribeCfg>().Find(rank.UnlockHero);
	// The page is chosen in both cases, so a rank whose UnlockHero has no tribe row shows the
	// plain gate and the rest is skipped.
	gate.SetPage("reward", camp ? "guild" : "none");
	if (!camp)
		return;
	gate.SetText("tribe_name", Tr(camp->TribeName));
	gate.SetIcon("tribe_bg", camp->TribeBg);
	gate.SetIcon("tribe_icon", camp->TribePicture);
	gate.OnClick("btn_tribe", [camp] { VadoZavu::UIMgr().ShowWindow<CardsPresenter>(Args(camp)); });
}

// The stretch of road beside a rank is lit as far as the player has come.
void SetStretch(Pane cell, const RankItem &item) {
	// From PreCup 100 to UpRank 200 with 130 cups, 30 of 100 are walked and the share is 0.3. The
	// lower bound of 1 on the length prevents a division by zero when both ends are equal.
	const int length = std::max(item.Config->UpRank - item.PreCup, 1), walked = Cups() - item.PreCup;
	const float share = std::clamp(static_cast<float>(walked) / static_cast<float>(length), 0.0f, 1.0f);
	cell.SetBar("progressbar_top", share, 1);
	Element &marker = cell.Child("img_boat");
	// Half open on purpose: with exactly UpRank cups the marker leaves this step, and the step
	// that begins at that number shows it.
	marker.SetVisible(walked >= 0 && walked < length);
	const float stretch = cell.Child("progressbar_top").Height(); // below it, the next row would cover the marker
	// The bar fills from the bottom, so the height is turned round. A stretch of 200 with a marker
	// of 40 and a share of 0.3 gives 200 * 0.7 - 20 = 120. At share 0 it would be 180, and the cap
	// holds it at 160.
	marker.SetY(std::min(stretch * (1 - share) - marker.Height() / 2, stretch - marker.Height()));
}

}

Q3RankPresenter::Q3RankPresenter() : Window("Q3RankWin", UILayer::PopWin, CacheTime::Max) {
	Offer("GetRewardObj", &Q3RankPresenter::GetRewardObj);
	Offer("OnRewardClick", &Q3RankPresenter::OnRewardClick);
	Offer("GetGuideCenter", &Q3RankPresenter::GetGuideCenter);
	Offer("GetGuideSeasonBox", &Q3RankPresenter::GetGuideSeasonBox);
	Offer("OnGuideSeasonBoxClick", &Q3RankPresenter::PreviewConfirmClick);
	// These names must be answered too, but need no work here: the handler returns an empty
	// std::any.
	for (const char *onlyATap : {"OnGuideCenterClick", "SrollToStart"})
		Offer(onlyATap, [](const Args &) { return std::any(); });
}

void Q3RankPresenter::OnCreated() {
	CloseOn({"btn_ok"});
	for (const char *panel : {"info_com", "preview_com"})
		for (const char *button : {"confirm_btn", "close_btn"})
			Inside(panel).OnClick(button, [this] { SetPage("panel", "none"); });
}

// The order matters: RowOf counts in _tiers, so the road is filled before it is scrolled, and the
// bar is pinned last because its place on the screen depends on the scrolling.
void Q3RankPresenter::OnOpened(const Args &) {
	SetPage("panel", "none");
	SetText("res_num", std::to_string(Cups()));
	RefreshViewNew();
	Road().ScrollToRow(RowOf(Cups()));
	PinSeasonBar();
}

// Both copies of the bar are refreshed, whichever is showing, so that the countdown doesn't jump
// when PinSeasonBar changes from one to the other.
void Q3RankPresenter::OnSecond() {
	SetRankBar(Inside("bar_com"));
	if (Component *bar = BarInRoad())
		SetRankBar(*bar);
}

void Q3RankPresenter::OnClosed() {
	if (auto *city = VadoZavu::UIMgr().GetWindow<CityPresenter>())
		city->RefreshBoxRedShow();
}

// The road

engine::ui::List &Q3RankPresenter::Road() const {
	return Child<engine::ui::List>("list_rank");
}

// Counts the tiers whose foot lies above `cups`. As the highest come first, that count is the
// index of the tier the player stands in: with feet at 600, 300 and 0, 450 cups give row 1. Cups
// equal to a foot belong to the tier above it.
int Q3RankPresenter::RowOf(int cups) const {
	return static_cast<int>(
		std::ranges::count_if(_tiers, [cups](const Tier &tier) { return tier.back().PreCup > cups; }));
}

void Q3RankPresenter::RefreshViewNew() {
	_tiers.clear();
	const std::vector<RankItem> items = Q3RankTools::GetRankItems();
	// The items are walked backwards to put the highest first. Neighbours of the same tier share a
	// row, so a tier's steps must lie side by side in the list.
	for (const RankItem &item : items | std::views::reverse) {
		if (_tiers.empty() || ArenaTools::TierOf(*_tiers.back().back().Config) != ArenaTools::TierOf(*item.Config))
			_tiers.emplace_back();
		_tiers.back().push_back(item);
	}
	// The row filler reads _tiers by index, so the list has to be filled again whenever the vector
	// changes. Each row carries a season bar of its own, and just the one at the threshold shows
	// it.
	FillList("list_rank", _tiers.size(), [this](int i, Pane row) {
		UpdateRankListNew(_tiers[i], row);
		row.SetVisible("bar_com", i == RowOf(SeasonManager::CupThreshold()));
	});
}

void Q3RankPresenter::UpdateRankListNew(const Tier &tier, Pane row) {
	// The tier is captured as a copy, so the inner list doesn't depend on _tiers, which the next
	// refresh clears.
	row.FillList("list", tier.size(), [this, tier](int i, Pane cell) { SetLab(cell, tier[i]); });
	SetGate(row.Inside("n1"), tier.back());
}

void Q3RankPresenter::SetLab(Pane cell, const RankItem &item) {
	const ArenaRankCfg &rank = *item.Config;
	std::vector<RewardShow> rewards = RewardTools::CommonItemDict2RewardShowList(Q3RankTools::GetRankReward(rank.ID));
	for (RewardShow &reward : rewards)
		reward.Selected = reward.ShowMask = item.State == RankItemState::Receive;
	// A step that pays nothing and is in the Normal state borrows the look of a received one, so
	// it doesn't seem to hold something back.
	const bool isBare = rewards.empty() && item.State == RankItemState::Normal;
	cell.SetPage("status", static_cast<int>(isBare ? RankItemState::Receive : item.State));
	RewardTools::SetRewardList(cell, "list_reward", std::move(rewards), false);
	cell.SetIcon("loader_level", ArenaTools::TierTitle(rank));
	cell.SetText("text_level", Tr(rank.NameKey));
	cell.SetText("cup_num", std::to_string(rank.UpRank));
	SetStretch(cell, item);
	CommonTools::CreatEffect(cell.Child<engine::ui::Graph>("effect"), "prize-glitter");
	// The handler keeps the rank's id by value, since `item` is merely a reference into the
	// filler's tier.
	cell.Content().onClick.Set([this, id = rank.ID] { OnRankItemClickNew(id); });
	cell.Content().hearsQuickTaps = true; // claims at most
}

// Claim decides whether the step pays. An empty answer ends the tap without a window or a rebuild;
// otherwise the rows are filled anew, which brings the changed state onto the road.
void Q3RankPresenter::OnRankItemClickNew(int rankId) {
	const std::vector<RewardShow> granted = Q3RankTools::Claim(rankId);
	if (granted.empty())
		return;
	RewardPopPresenter::Show(granted);
	RefreshViewNew();
}

// The season

Component *Q3RankPresenter::BarInRoad() const {
	// Null while the road is empty or the list has no such row at hand, so callers have to check.
	Component *row = _tiers.empty() ? nullptr : Road().FindRow(RowOf(SeasonManager::CupThreshold()));
	return row ? &row->Child<Component>("bar_com") : nullptr;
}

void Q3RankPresenter::SetRankBar(Pane bar) {
	const SeasonManager &seasons = SeasonManager::Ins();
	// A season waiting for its settlement counts as ended, even if the next one runs already.
	// SecondsLeft would give the time of that next one.
	const int64_t left = seasons.ShouldSeasonSettlement() ? 0 : seasons.SecondsLeft();
	bar.SetPage("season", left > 0 ? "running" : seasons.RoadSeason() != 0 ? "over" : "none");
	bar.SetText("countdown_text", left > 0 ? CommonTools::GetRemainFormatTime(left) : Tr("ArenaMain_20"));
	// The saved best can lag behind the trophies held, for instance at 0 before a season is
	// joined, so the larger of the two is shown.
	bar.SetText("text_best", std::to_string(std::max(*SeasonManager::SeasonData().SeasonMaxCupNum, Cups())));
	bar.OnClick("box_btn", [this] { PreviewConfirmClick(); });
	bar.OnClick("info_btn", [this] { ShowPanel("info"); });
}

void Q3RankPresenter::PinSeasonBar() {
	Component *inRoad = BarInRoad();
	if (!inRoad)
		return;
	Element &pinned = Child("bar_com");
	// Both places are measured in root coordinates, where y grows downwards. The copy is shown
	// while the bar in the road lies lower than the copy's own place.
	const bool isPinned = inRoad->ToRoot({0, 0}).y > pinned.ToRoot({0, 0}).y;
	pinned.SetVisible(isPinned);
	inRoad->alpha = isPinned ? 0 : 1; // it keeps its room
	// Being transparent doesn't stop an element from taking taps, so the hidden bar is made
	// untouchable as well.
	inRoad->SetTouchable(!isPinned);
}

// What the first step of each tier pays, from the top down and opened at the next one to strive for.
void Q3RankPresenter::PreviewConfirmClick() {
	std::vector<const ArenaRankCfg *> paying;
	int ahead = 0;
	for (const Tier &tier : _tiers) {
		// Tiers whose first step has no season reward get no row, so the rows here don't match
		// those of the road.
		if (Q3RankTools::GetSeasonReward(tier.back().Config->ID).empty())
			continue;
		paying.push_back(tier.back().Config);
		// Unreached tiers come first, so `ahead` is also the number of rows above the reached
		// ones. With UpRank 900, 700 and 500 and 600 cups it becomes 2, and row 1, the 700, is the
		// nearest goal. Once all are reached, the bound of 0 below opens the list at the top.
		ahead += Cups() < tier.back().Config->UpRank;
	}
	FillList("preview_com/list", paying.size(), [paying](int i, Pane row) {
		const RewardMap rewards = Q3RankTools::GetSeasonReward(paying[i]->ID);
		row.SetIcon("icon", ArenaTools::TierTitle(*paying[i]));
		row.SetIcon("loader_rank_icon", ArenaTools::TierIcon(*paying[i]));
		row.SetText("title", Tr(paying[i]->NameKey));
		RewardTools::SetRewardList(row, "list", RewardTools::CommonItemDict2RewardShowList(rewards));
	});
	ShowPanel("preview");
	if (!paying.empty())
		Child<engine::ui::List>("preview_com/list").ScrollToRow(std::max(ahead - 1, 0));
}

void Q3RankPresenter::ShowPanel(std::string_view panel) {
	// The name serves twice, as a page of the "panel" controller and as the transition that brings
	// it in, so a new panel needs both.
	SetPage("panel", panel);
	Transition(panel).Play();
}

// The tutorial, which has the player claim the first step of the second tier

Element *Q3RankPresenter::GetRewardObj() {
	// Rows run downwards from the highest, so the second tier from the bottom is the last but one:
	// row 1 of 3. With fewer than two tiers there is nothing to point at.
	const int row = static_cast<int>(_tiers.size()) - 2;
	if (row < 0)
		return nullptr;
	// Scrolling comes first, because the row is looked up and used right afterwards.
	Road().ScrollToRow(row);
	auto &steps = Road().FindRow(row)->Child<engine::ui::List>("list");
	return &steps.FindRow(steps.Count() - 1)->Child("n18");
}

void Q3RankPresenter::OnRewardClick() {
	// Takes the same step that GetRewardObj points at, and by the same way as a real tap, so the
	// claim and the rebuild are identical.
	if (_tiers.size() >= 2)
		OnRankItemClickNew(_tiers[_tiers.size() - 2].back().Config->ID);
}

Element *Q3RankPresenter::GetGuideCenter() {
	// Scrolling moves the bar in the road, so the pinning is redone at once instead of waiting for
	// the next update.
	Road().ScrollToRow(RowOf(SeasonManager::CupThreshold()));
	PinSeasonBar();
	return &Child("guide");
}

Element *Q3RankPresenter::GetGuideSeasonBox() {
	// Gives the box of the bar that can be seen: the pinned copy while it shows, or if the road
	// has no bar at hand, else the one in the road.
	return Child("bar_com").IsVisible() || !BarInRoad() ? &Child("bar_com/box_btn") : &BarInRoad()->Child("box_btn");
}

}
