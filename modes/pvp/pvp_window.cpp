/*
 * Draws the duels' screen from PvPManager and carries the player's presses back to it. Opening
 * first lets the manager settle seasons and tries, then keeps the season in two members that stay
 * as they are until the next opening. RefreshView draws the rank and the challenge button,
 * RefreshBoxList the boxes, and each press that changes data redraws the part it concerns. A
 * challenge only uses up a try; with none left it leads to the purchase panel, if another may
 * still be bought.
 */
#include "modes/pvp/pvp_window.h"

#include "data/game_config.h"
#include "data/player_system_unlock.h"
#include "data/tables/mode_rows.h"
#include "engine/ui/list.h"
#include "hub/city/city_presenter.h"
#include "modes/mode_parts.h"
#include "modes/pvp/pvp_manager.h"
#include "modes/pvp/pvp_season_reward_window.h"
#include "modes/season_calendar.h"
#include "player/language/language_manager.h"
#include "player/rewards/reward_tools.h"
#include "services/analytics/change_reasons.h"
#include "ui/common/common_rules_window.h"
#include "ui/common/pop_up_tools.h"
#include "ui/common/res_bar.h"
#include "ui/common/rewards/reward_pop_window.h"
#include "ui/common/tip_hud_window.h"
#include "ui/ui_manager.h"

using namespace JXLite;
using Main::SystemDefine::TaskDefine::TaskBoxState;

namespace Main {

void PvPPresenter::OnCreated() {
	ResourcesBar::Host(*this).SetShopCallback([this] { Close(); });
	CloseOn({"btn_return"});
	OnClick("btn_challeng", [this] { OnBattleBtnClick(); });
	OnClick("btn_rule",
			[] { VadoZavu::UIMgr().ShowWindow<CommonRulesPresenter>(Args(Tr("PVPFunctionName"), Tr("PVP_02"))); });
	OnClick("btn_seasonReward", [] { VadoZavu::UIMgr().ShowWindow<PvPSeasonRewardPresenter>(); });
	OnClick("com_buyTimes/btn_close", [this] { CloseBuyTimeCom(); });
	OnClick("com_buyTimes/btn_buy", [this] { OnClickBuyTimes(); });
}

void PvPPresenter::OnOpened(const Args &) {
	// Both calls come before anything is read: they can change the season, the trophies and the
	// tries that the two refreshes show.
	PvPManager::Ins().OnPvPViewOpen();
	PvPManager::CheckAndResetChallengeCount();
	_season = PvPManager::FindShownSeasonCfg();
	_currentSeasonEnd = !PvPManager::FindCurrentPvPSeasonCfg();
	SetPage("calendar", _season ? "goes_on" : "over");
	SetVisible("com_buyTimes", false);
	SetVisible("comp_box_reward", false);
	RefreshView();
	RefreshBoxList();
}

void PvPPresenter::OnUpdate(float) {
	ModeParts::HideBoxRewardOnPress(*this);
}

void PvPPresenter::OnSecond() {
	if (!_season)
		return;
	// At exactly 0 the season no longer runs, so the window closes then and not a second later.
	const int64_t secondsLeft = SeasonCalendar::EndOf(*_season) - CommonTools::GetUtcTimeStamp();
	if (secondsLeft <= 0)
		return Close();
	SetText("text_season_time", Tr("ArenaMain_01") + CommonTools::GetRemainFormatTime(secondsLeft));
}

void PvPPresenter::OnClosed() {
	CityPresenter::RefreshButton(SystemDefine::PlayerSystemUnlock::PVP);
}

void PvPPresenter::RefreshView() {
	const int trophies = PvPManager::Ins().PvpOutsidersData.Trophies();
	const PvPRankCfg &rank = PvPManager::FindRankCfgByTrophies(trophies);
	// StartNumb is the width of the rank in trophies, and 0 marks the top one. If a rank begins at
	// 300 and has a StartNumb of 200, a player with 350 has 50 in it and the bar stands at 50 of
	// 200. The top rank has no goal, so its bar stays empty and the bare number is shown.
	const int inRank = trophies - PvPManager::GetRankTrophyScope(rank.ID).first;
	const bool isTop = rank.StartNumb == 0;
	const Pane main = Inside("comp_main");
	main.SetText("season/text_title", Tr(_season ? _season->NameKey : "PVPFunctionName"));
	main.SetText("text_level_name", PvPManager::GetPvPRankLevelLanguage(rank.ID));
	main.SetIcon("loader_icon_middle", PvPManager::GetPvPRankLevelIcon(rank.ID));
	main.SetPage("is_max_rank", isTop);
	main.SetBar("progress_bar", isTop ? 0 : inRank, isTop ? 100 : rank.StartNumb);
	main.SetText("text_trophy_num", isTop ? std::to_string(inRank) : fmt::format("{}/{}", inRank, rank.StartNumb));

	const Pane button = Inside("btn_challeng");
	button.Content().SetEnabled(!_currentSeasonEnd);
	button.SetPage("only_title", _currentSeasonEnd);
	button.SetText("text_title", Tr(_currentSeasonEnd ? "Common_End" : "ArenaMain_05"));
	button.SetText("text_times", Tr("Common_LeftTime") + std::to_string(PvPManager::GetRemainTimes()));
}

// The last box that was opened leads the list, so that the next one is in view beside it.
void PvPPresenter::RefreshBoxList() {
	const std::vector<const PvPRankCfg *> ranks = PvPManager::RanksWithBox();
	const auto stateOf = [](const PvPRankCfg *rank) { return PvPManager::Ins().CheckBoxState(rank->ID); };
	FillList("box_list", ranks.size(), [this, ranks, stateOf](int i, Pane row) {
		const PvPRankCfg *rank = ranks[i];
		ModeParts::SetBox(row.Inside("n0"), stateOf(rank), "box03", Tr("PVP_05") + Tr(rank->NameKey));
		row.OnClick("n0", [this, rank, row] { BoxClick(*rank, row.Child("n0")); });
	});
	// With the first two boxes opened and the third not, next is at 2 and row 1 leads. When all
	// are opened, next is the end and the last row leads; when the first is still unopened, the -1
	// is raised to 0.
	const auto next = std::ranges::find_if(ranks, [&](auto *rank) { return stateOf(rank) != TaskBoxState::Opened; });
	Child<engine::ui::List>("box_list").ScrollToRow(std::max(static_cast<int>(next - ranks.begin()) - 1, 0));
}

void PvPPresenter::BoxClick(const PvPRankCfg &rank, const engine::ui::Element &box) {
	// The state is read at the press, not taken from the drawn row. A box that isn't available
	// only shows what it holds; an available one is opened, and the list is redrawn even if that
	// paid nothing.
	const TaskBoxState state = PvPManager::Ins().CheckBoxState(rank.ID);
	if (state != TaskBoxState::Available)
		return ModeParts::ShowBoxReward(*this, box, RewardTools::RollOnce(rank.RankReward), state);
	if (std::vector<RewardShow> rewards = PvPManager::Ins().ReceiveBox(rank); !rewards.empty())
		RewardPopPresenter::Show(std::move(rewards));
	RefreshBoxList();
}

void PvPPresenter::OnBattleBtnClick() {
	if (ModeParts::CheckLineup())
		EnterChallenge();
}

void PvPPresenter::EnterChallenge() {
	if (PvPManager::GetRemainTimes() < 1)
		return PvPManager::CanBuyTimes() ? OpenBuyTimeCom() : SimTools::ShowStringTipHud("PVP_03");
	PvPData &data = PvPManager::Data();
	data.InitalTrophy = *data.TrophyNum;
	data.PvPDayChallengeCount += 1;
	RefreshView();
}

void PvPPresenter::OpenBuyTimeCom() {
	SetTitle("com_buyTimes/btn_buy", std::to_string(PvPManager::GetBuyTimesNeedDiamond()));
	SetVisible("com_buyTimes", true);
	Transition("com_buyTimes/Open").Play();
}

// Refuses while the opening animation plays and leaves the panel as it is. OnClickBuyTimes relies
// on this answer to drop such a press.
bool PvPPresenter::CloseBuyTimeCom() {
	if (Transition("com_buyTimes/Open").IsPlaying())
		return false;
	SetVisible("com_buyTimes", false);
	return true;
}

void PvPPresenter::OnClickBuyTimes() {
	const ItemsStruct price{GameConfig::Diamond, PvPManager::GetBuyTimesNeedDiamond()};
	// The order matters: a press during the animation ends here before any payment, and the
	// purchase is counted only after the payment went through. A failed payment still leaves the
	// panel closed.
	if (!CloseBuyTimeCom() ||
		!PopUpTools::PayOrTell(price, TAEvents::NewResChangeReason::PVPBuyChallengeTimes, "TIPS_PURCHASE_FAIL"))
		return;
	PvPManager::Data().PvPDayDiamondBuyCount += 1;
	RefreshView();
}

}
