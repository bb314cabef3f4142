/*
 * Shows the pass as a list of levels, hands out their rewards and sells the pass and its levels.
 * OnOpened remembers the season, and claims and purchases check IsOver first, so an old window
 * can't act on a new season. The state lives in the manager: an action changes it there, and
 * RefreshView then draws the bar, the rows and the offers anew from it. Diamonds are settled here
 * at once, while money goes through Pay and is answered by OnPaySuccess.
 */
#include "modes/arena/arena_season_pass_window.h"

#include "data/event_ids.h"
#include "data/game_config.h"
#include "data/tables/mode_rows.h"
#include "engine/ui/list.h"
#include "modes/arena/season_manager.h"
#include "player/items/sim_data_manager.h"
#include "player/language/language_manager.h"
#include "player/rewards/reward_display.h"
#include "player/rewards/show_reward.h"
#include "player/sound/sound_manager.h"
#include "player/time/time_tools.h"
#include "services/analytics/change_reasons.h"
#include "shop/purchases/pay_tool.h"
#include "ui/common/res_bar.h"
#include "ui/common/tip_hud_window.h"

#include <ranges>

using namespace JXLite;
using Main::GameConfig::Purchase::ArenaSeasonPassBaseId;
using Main::GameConfig::Purchase::ArenaSeasonPassLvId;

namespace Main {
namespace {

namespace Reason = TAEvents::NewResChangeReason;
using Pass = ArenaSeasonPassManager;
using State = ArenaSeasonPassState;

// OnCreated wires these buttons and RefreshBuyLv colours them from the same list. Level4 is
// missing because it costs money and has a button of its own.
constexpr std::pair<const char *, ArenaSeasonPassBuyLv> DiamondOffers[] = {
	{"buy_1", ArenaSeasonPassBuyLv::Level1},
	{"buy_5", ArenaSeasonPassBuyLv::Level2},
	{"buy_10_item", ArenaSeasonPassBuyLv::Level3},
};

// The first level that has something to claim, or else the player's own.
int RowToShow() {
	// Rows are counted in the order of the map, which is also the order in which RefreshView fills
	// the list. With levels from 1 on, a player at level 4 who has left something at level 2 is
	// shown row 1.
	int row = 0;
	for (const int level : Pass::Ins().GetCurSeasonCfgs() | std::views::keys) {
		if (Pass::Ins().CanReceiveAt(level) || level == Pass::Data().SeasonCurLv)
			return row;
		++row;
	}
	// Reached when nothing can be claimed and the player's level has no row.
	return 0;
}

}

void ArenaSeasonPassPresenter::OnCreated() {
	ResourcesBar::Host(*this).SetShopCallback([this] { Close(); });
	CloseOn({"btn_return"});
	OnClick("btn_getAll", [this] { OnGetAllReward(); });
	OnClick("btn_second", [this] { OnBaseBtnClick(); });
	SetText("btn_second/text_num", PayTool::PriceText(ArenaSeasonPassBaseId));

	OnClick("btn_buyLv", [this] {
		SetVisible("BuyLvMain", true);
		Transition("BuyLvMain/Open").Play();
	});
	OnClick("ActMain/btn_close", [this] { SetVisible("BuyLvMain", false); });
	for (const auto &[button, type] : DiamondOffers) {
		SetTitle(button, std::to_string(Pass::GetBuyLvNeedDiamond(type)));
		// The handler runs long after the loop, so it keeps its own copy of the type.
		OnClick(button, [this, type = type] { BuyLv(type); });
	}
	SetTitle("buy_10_money", PayTool::PriceText(ArenaSeasonPassLvId));
	OnClick("buy_10_money", [this] { BuyLv(ArenaSeasonPassBuyLv::Level4); });
}

void ArenaSeasonPassPresenter::OnOpened(const Args &) {
	const ArenaSeasonCfg *season = SeasonManager::Ins().CurrentSeasonCfg();
	// Without a season or levels there is nothing to draw, so the window closes before it listens
	// to anything.
	if (!season || Pass::Ins().GetCurSeasonCfgs().empty())
		return Close();
	// IsOver compares the running season with this one from now on.
	_seasonId = season->ID;
	SetIcon("icon_role", season->ShowCharacterPic);
	SetText("text_season", Tr(season->NameKey));
	// A change of resources repaints the offers alone; the bar and the rows wait for the next
	// RefreshView.
	Listen({EventConfig::OnGoldChange, EventConfig::OnDiamondChange, EventConfig::OnResourceChange},
		   [this] { RefreshBuyLv(); });
	RefreshView();
	// The list has to be filled before it can scroll to a row.
	Child<engine::ui::List>("list").ScrollToRow(RowToShow());
}

// Runs while the window is open, and so notices the end of the season without a tap.
void ArenaSeasonPassPresenter::OnSecond() {
	if (IsOver())
		return Close();
	SetText("text_time", CommonTools::GetRemainFormatTime(SeasonManager::Ins().SecondsLeft()));
}

// Comparing the ids also catches a new season that follows the old one without a gap.
bool ArenaSeasonPassPresenter::IsOver() const {
	const ArenaSeasonCfg *season = SeasonManager::Ins().CurrentSeasonCfg();
	return !season || season->ID != _seasonId;
}

// The levels

void ArenaSeasonPassPresenter::RefreshView() {
	const Pass &pass = Pass::Ins();
	const bool isPaid = Pass::CheckSeasonBuy(Grade::SeasonPassBase);
	SetPage("paid", isPaid);
	SetVisible("btn_second", !isPaid);
	// Levels are offered to owners of the pass until it is full. At the last level with its bar
	// unfilled the button is still there, and BuyLv answers with a tip.
	SetVisible("btn_buyLv", isPaid && Pass::Data().SeasonFull == 0);

	const auto [held, needed] = pass.GetProgress();
	// GetProgress gives 0 of 0 when the level has no row, and the bar's maximum is kept at 1 or
	// more.
	SetBar("probar", held, std::max(needed, 1));
	SetText("probar/text_value", fmt::format("{}/{}", held, needed));
	SetText("text_lv", std::to_string(*Pass::Data().SeasonCurLv));

	const auto rows = pass.GetCurSeasonCfgs() | std::views::values;
	// Rows are asked for by index, which a map can't answer. The callback takes the vector by
	// copy, as this one ends with the method.
	const std::vector<const ArenaSeasonPassCfg *> levels(rows.begin(), rows.end());
	FillList("list", levels.size(), [this, levels](int i, Pane row) { FillLevel(*levels[i], row); });
	RefreshBuyLv();
	Pass::RefreshSeasonState();
}

void ArenaSeasonPassPresenter::FillLevel(const ArenaSeasonPassCfg &level, Pane row) {
	const int current = Pass::Data().SeasonCurLv;
	// The player's level is "current" only while another follows. At level 12 of 30, row 11 is
	// passed, 12 current and 13 ahead; at level 30, row 30 is passed.
	const bool goesOn = level.Level == current && !Pass::Ins().IsAtLastLevel();
	row.SetPage("state", level.Level > current ? "ahead" : goesOn ? "current" : "passed");
	row.SetText("text_level", std::to_string(level.Level));
	for (const Grade grade : Pass::Grades)
		FillGrade(level, grade, row);
}

void ArenaSeasonPassPresenter::FillGrade(const ArenaSeasonPassCfg &level, Grade grade, Pane row) {
	const State state = Pass::StateOf(level.Level, grade);
	// Ownership is asked first, so a grade that wasn't bought shows "unpaid" at all its levels,
	// reached or not.
	const char *page = !Pass::CheckSeasonBuy(grade) ? "unpaid"
					   : state == State::CanReceive ? "ready"
					   : state == State::Received	? "claimed"
													: "ahead";
	std::vector<RewardShow> rewards = RewardTools::CommonItemDict2RewardShowList(Pass::RewardsOf(level, grade));
	for (RewardShow &reward : rewards) {
		reward.Selected = reward.ShowMask = state == State::Received;
		reward.ShowLight = state == State::CanReceive;
	}
	// The reference to level outlives this call because it refers to a row of the table, not to a
	// local. The rewards are local and therefore copied.
	const auto fill = [this, &level, grade, page, rewards](int i, Pane cell) {
		RewardTools::SetRewardLabel(cell, rewards[i], false);
		cell.SetPage("state", page);
		cell.Content().onClick.Set([this, &level, grade] { OnCellClick(level, grade); });
	};
	// The grade's number picks the list: list_0 for the free rewards, list_1 for the bought ones.
	row.FillList(fmt::format("list_{}", static_cast<int>(grade)), rewards.size(), fill);
}

void ArenaSeasonPassPresenter::OnCellClick(const ArenaSeasonPassCfg &level, Grade grade) {
	// Read anew at the tap, since the cell may have been drawn before the state changed.
	const State state = Pass::StateOf(level.Level, grade);
	if (IsOver() || state == State::Received)
		return;
	if (state == State::Lock)
		return SimTools::ShowStringTipHud(Pass::Ledger().WhyLocked(grade));
	ShowRewardStruct show;
	show.RewardDic = Pass::RewardsOf(level, grade);
	show.IsAddRwd = true;
	// Noted before the reward is shown and granted, so whatever happens during the grant finds the
	// claim already made.
	Pass::ReceiveReward(level.Level, grade);
	SimTools::ShowReward(show, Reason::ArenaSeasonPassReceive);
	RefreshView();
}

// Its button is hidden in the layout: each reward is to be picked up by hand.
void ArenaSeasonPassPresenter::OnGetAllReward() {
	if (IsOver())
		return;
	ShowRewardStruct show;
	show.IsAddRwd = true;
	for (const auto &[number, level] : Pass::Ins().GetCurSeasonCfgs())
		for (const Grade grade : Pass::Grades)
			if (Pass::StateOf(number, grade) == State::CanReceive) {
				// All rewards are gathered into one map, so the player sees a single window for
				// them. A grade without rewards adds nothing but is noted as claimed too.
				RewardTools::MergeIntDic(show.RewardDic, Pass::RewardsOf(*level, grade));
				Pass::ReceiveReward(number, grade);
			}
	if (!show.RewardDic.empty())
		SimTools::ShowReward(show, Reason::ArenaSeasonPassReceiveAll);
	RefreshView();
}

// Purchases

void ArenaSeasonPassPresenter::RefreshBuyLv() {
	for (const auto &[button, type] : DiamondOffers)
		Inside(button).SetPage("colour", Pass::CheckBuyLvNeedDiamondState(type) ? "teal" : "steel");
	// Starts at 1 and falls to 0 with the first delivered order, which also turns the page.
	const int left = Pass::GetMoneyBuyLvRemainTimes();
	SetText("buy_10_money_left_time", Tr("Common_LeftTime") + std::to_string(left));
	SetPage("ActMain/moneyShow", left > 0);
}

void ArenaSeasonPassPresenter::BuyLv(ArenaSeasonPassBuyLv type) {
	if (IsOver())
		return;
	if (Pass::Ins().IsAtLastLevel())
		return SimTools::ShowStringTipHud("SeasonPass_Top");
	// No level is raised here: that is left to the manager's Delivery, when the order arrives.
	if (type == ArenaSeasonPassBuyLv::Level4)
		return Pay(ArenaSeasonPassLvId);
	if (!Pass::CheckBuyLvNeedDiamondState(type))
		return SimTools::ShowStringTipHud("TIPS_PURCHASE_FAIL");
	Pass::Ins().CheckBuyLv(type); // first: news of the payment may turn flames into levels
	SimDataManager::Ins().ChangeResItemNum(GameConfig::Diamond, -Pass::GetBuyLvNeedDiamond(type),
										   Reason::ArenaSeasonPassBuyLv);
	// Ends like a payment with money; the order is empty because OnPaySuccess doesn't read it.
	OnPaySuccess({});
}

void ArenaSeasonPassPresenter::OnBaseBtnClick() {
	// Asked again at the tap, so that nobody pays for a pass that is owned already or for a season
	// that is over.
	if (!IsOver() && !Pass::CheckSeasonBuy(Grade::SeasonPassBase))
		Pay(ArenaSeasonPassBaseId);
}

void ArenaSeasonPassPresenter::Pay(int goods) {
	// The number of the goods goes into both fields. Delivery takes an order only if its Number()
	// equals its FuncId.
	PayTool::Pay({.FuncId = goods, .Ext = std::to_string(goods)}, *this);
}

// Grants nothing itself: the levels and the pass come from CheckBuyLv or Delivery, and this only
// shows the result.
void ArenaSeasonPassPresenter::OnPaySuccess(const OrderExtData &) {
	SoundManager::Ins().PlayEft(SystemDefine::SoundNameDefine::ShopBuy);
	SetVisible("BuyLvMain", false);
	RefreshView();
}

}
