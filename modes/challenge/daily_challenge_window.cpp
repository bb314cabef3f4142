/*
 * Shows the day's trial and turns taps into tries, payments and box rewards. The state lives in
 * DailyChallengeManager; the window reads it afresh and redraws the part that an action has
 * changed. Opening the window or a change of day redraws everything, and rolls the monsters,
 * bosses and map first if the day has none yet. A tap on the main button leads either to a start
 * or to the panel that sells one more try, depending on the manager's state at that moment.
 */
#include "modes/challenge/daily_challenge_window.h"

#include "data/event_ids.h"
#include "data/tables/battle_rows.h"
#include "data/tables/mode_rows.h"
#include "data/tables/table_manager.h"
#include "data/tables/task_rows.h"
#include "engine/ui/graph.h"
#include "modes/challenge/daily_challenge_manager.h"
#include "modes/mode_parts.h"
#include "player/items/sim_data_manager.h"
#include "player/language/language_manager.h"
#include "player/profile/player_manager.h"
#include "player/rewards/reward_display.h"
#include "player/rewards/show_reward.h"
#include "player/time/time_tools.h"
#include "player/tools/effect_tools.h"
#include "services/analytics/change_reasons.h"
#include "shop/tickets/get_ticket_window.h"
#include "ui/common/advertisement_window.h"
#include "ui/common/pop_up_tools.h"
#include "ui/common/res_bar.h"
#include "ui/guide_hooks.h"
#include "ui/ui_manager.h"

using namespace JXLite;

namespace Main {
namespace {

using namespace GameConfig::DailyChallengeConfig;
namespace Reason = TAEvents::NewResChangeReason;
using SystemDefine::DailyChallengeState;
using SystemDefine::TaskDefine::TaskBoxState;

constexpr auto Difficulty = DailyChallengeManager::Difficulty::Normal; // the only one that is offered
constexpr size_t Boxes = 3;
constexpr size_t BuffsInForce = static_cast<size_t>(Difficulty) + 1; // the good one, and a bad one for each difficulty

DailyChallengeData &Today() {
	return DailyChallengeManager::Ins().DailyChallengeData;
}

}

DailyChallengePresenter::DailyChallengePresenter() : Window("DailyChallengeWin", UILayer::PopWin, CacheTime::Max) {
	// Both tutorial steps point at the same button, since the one button serves every state of the
	// trial.
	Offer("GetChallengeBtnGuide", FindHook(*this, "btn_challeng"));
	Offer("GetStartChallengeBtnGudie", FindHook(*this, "btn_challeng"));
	Offer("GetChallengeBuffGuide", FindHook(*this, "loader_buff_bg"));
	for (const char *tap : {"OnChallengeBtnClickGuide", "OnChallengeBuffClickGuide", "StartChallengeBtnClickGudie"})
		Offer(tap, [](const Args &) { return std::any(); }); // the tutorial only points at these
}

void DailyChallengePresenter::OnCreated() {
	ResourcesBar::Host(*this).SetShopCallback([this] { Close(); }); // the shop would lie beneath
	CloseOn({"btn_return"});
	OnClick("btn_challeng", [this] { ChallengeClick(); });

	// The price of an extra try is constant, so it is set once here and not on each refresh.
	SetIcon("btn_buy", RewardTools::IconOf(ExtraCostId));
	SetTitle("btn_buy", std::to_string(ExtraCostCount));
	// Without an action the button just closes its panel.
	OnPanelClick("comp_buy_times", "btn_close");
	OnPanelClick("comp_buy_times", "btn_buy", [this] { BuyTimesCost(); });
	OnPanelClick("comp_buy_times", "btn_ad", [this] { BuyTimesAd(); });

	for (const char *button : {"btn_mask", "btn_cancle", "btn_close"})
		OnPanelClick("comp_confirm", button);
	OnPanelClick("comp_confirm", "btn_confirm", [this] { StartChallenge(); });
}

void DailyChallengePresenter::OnOpened(const Args &) {
	// Keeps a window that is open when the day changes from showing yesterday's trial.
	Listen(EventConfig::DailyChange, [this] { RefreshView(); });
	RefreshView();
}

void DailyChallengePresenter::OnUpdate(float) {
	ModeParts::HideBoxRewardOnPress(*this);
}

void DailyChallengePresenter::OnSecond() {
	SetText("text_time", CommonTools::TimeToResetText());
}

// A new day has emptied the lists, and takes back yesterday's offer of one more try.
void DailyChallengePresenter::RefreshView() {
	// The boss list stands for the whole roll. While it has entries, reopening the window keeps
	// the same monsters, bosses and map; rolling without this test would change them on each
	// visit.
	if (Today().BossList->empty())
		DailyChallengeManager::Ins().SetDifficulty(Difficulty);
	for (const char *panel : {"comp_buy_times", "comp_confirm", "comp_box_reward"})
		SetVisible(panel, false);
	SetMap();
	RefreshBuffList();
	RefreshBoxList();
	RefreshChallenge();
}

void DailyChallengePresenter::SetMap() {
	TableManager &tables = VadoZavu::TableMgr();
	if (const MapTitleCfg *map = tables.GetTable<MapTitleCfg>().Find(Today().MapLevelID))
		SetIcon("loader_map", map->Picture);
	const std::vector<int> &monsters = *Today().MonsterList;
	// The last monster of the group is the one shown. If the group is empty or its id has no row,
	// the figure is hidden.
	const XMonsterCfg *leader = monsters.empty() ? nullptr : tables.GetTableData<XMonsterCfg>(monsters.back());
	SetVisible("graph_boss", leader != nullptr);
	if (leader)
		CommonTools::ShowFigure(Child<engine::ui::Graph>("graph_boss"), leader->HeadIcon);
}

void DailyChallengePresenter::RefreshBuffList() {
	// Ids without a table row are dropped before the count is taken, so the rows that are filled
	// always have a buff behind them.
	std::vector<const BattleItemsCfg *> buffs;
	for (const int id : *Today().BuffList)
		if (const auto *buff = VadoZavu::TableMgr().GetTableData<BattleItemsCfg>(id))
			buffs.push_back(buff);
	// The manager stores the good buff first and the bad ones by table row, so cutting the list at
	// BuffsInForce leaves out the bad buffs of the later rows. The pointers are captured by value
	// because the local vector ends with this method.
	FillList("list_buff", std::min(buffs.size(), BuffsInForce), [buffs](int i, Pane row) {
		const BattleItemsCfg &buff = *buffs[i];
		row.SetIcon("icon", buff.Icon);
		row.SetText("name", Tr(buff.Name));
		row.SetText("title", ModeParts::WeatherText(buff));
	});
}

void DailyChallengePresenter::RefreshBoxList() {
	const FightDayCfg *row = DailyChallengeManager::GetCurDifficultyCfg();
	const int score = Today().Score;
	SetText("text_score", Tr("FIGHT_DAY_SCORE") + std::to_string(score));
	// The row's wave count limits the loop too, so a table with fewer than three waves is not read
	// past its end.
	for (size_t i = 0; row && i < std::min(Boxes, row->RewardWave.size()); ++i) {
		const std::string name = fmt::format("btn_box{}", i + 1);
		const int threshold = row->RewardWave[i];
		ModeParts::SetBox(Inside(name), DailyChallengeManager::Ins().GetBoxState(i), row->BoxIcon,
						  std::to_string(threshold) + Tr("FIGHT_DAY_REWARD_WAVE"));
		OnClick(name, [this, i, name] { BoxClick(i, Child(name)); });
		// A bar joins two boxes, so the first box has none before it and loader_progress1 belongs
		// to the second.
		if (i == 0)
			continue;
		// Each bar covers only its own stretch. With waves of 5, 10 and 15 and a score of 12, the
		// first bar has 7 clamped to 5 of 5 and the second 2 of 5. The minimum of 1 keeps the
		// range valid for std::clamp when two waves are equal or out of order.
		const int before = row->RewardWave[i - 1], stretch = std::max(threshold - before, 1);
		SetBar(fmt::format("loader_progress{}", i), std::clamp(score - before, 0, stretch), stretch);
	}
}

void DailyChallengePresenter::RefreshChallenge() {
	// The one button has three faces: the tries left and the ticket price, the diamond price of
	// another try, or the start text in grey when neither is to be had.
	const DailyChallengeState state = DailyChallengeManager::Ins().GetChallengeState();
	const bool isForSale = state == DailyChallengeState::Purchasable;
	std::string title = Tr(isForSale ? "FIGHT_DAY_TIMES_BUY_TITLE" : "FIGHT_DAY_STRAT");
	if (state == DailyChallengeState::Challengeable)
		title += fmt::format(" {}/{}", *Today().ChallengeTimes, FreeDailyChallengTimes);
	const Pane button = Inside("btn_challeng");
	button.SetText("title", title);
	button.SetText("text_num", std::to_string(isForSale ? ExtraCostCount : TicketCost));
	button.SetIcon("icon", RewardTools::IconOf(isForSale ? ExtraCostId : GameConfig::Ticket));
	button.Content().SetGrey(state == DailyChallengeState::UnChallengeable);
}

void DailyChallengePresenter::ChallengeClick() {
	const DailyChallengeState state = DailyChallengeManager::Ins().GetChallengeState();
	if (state == DailyChallengeState::Purchasable)
		OpenPanel("comp_buy_times");
	else
		StartChallenge();
}

void DailyChallengePresenter::StartChallenge() {
	DailyChallengeManager &trial = DailyChallengeManager::Ins();
	SimDataManager &items = SimDataManager::Ins();
	// The state is checked again because the confirm panel leads here too, without passing through
	// ChallengeClick.
	if (trial.GetChallengeState() != DailyChallengeState::Challengeable)
		return;
	// Tickets must be checked before Challenge, which takes the try as soon as the lineup passes;
	// the other way round, a player short of tickets would lose a try.
	if (items.GetResItemNum(GameConfig::Ticket) < TicketCost) {
		VadoZavu::UIMgr().ShowWindow<GetTicketPresenter>(Args(false));
		return;
	}
	if (!trial.Challenge())
		return;
	// From here on the start is certain: the try is gone, so the tickets are paid, the player's
	// count goes up and listeners are told.
	items.ChangeResItemNum(GameConfig::Ticket, -TicketCost, Reason::DailyChallengeConsume);
	PlayerManager::Ins().PlayerData.DailyChallengeTimes += 1;
	VadoZavu::EventMgr().SendMessage(EventConfig::OnDailyChallenge);
	RefreshChallenge();
}

void DailyChallengePresenter::BuyTimesCost() {
	// Payment comes first; when it fails, no try is added and the panel is already closed.
	if (!PopUpTools::PayOrTell({ExtraCostId, ExtraCostCount}, Reason::DailyChallengeBuyChallengeTimes,
							   "TIPS_PURCHASE_FAIL"))
		return;
	DailyChallengeManager::Ins().AddExtraTry();
	RefreshChallenge();
}

void DailyChallengePresenter::BuyTimesAd() {
	// Adds nothing by itself: the window passes itself along, and the try comes with
	// OnRewardedVideoAdRewarded.
	ADTool::CheckOrShowAdConfirmDialog(Tr("AD_WATCH_DailyChallenge"), *this);
}

void DailyChallengePresenter::OnRewardedVideoAdRewarded(const std::string &, const std::string &, int, bool) {
	DailyChallengeManager::Ins().AddExtraTry();
	RefreshChallenge();
}

void DailyChallengePresenter::BoxClick(size_t index, const engine::ui::Element &box) {
	const TaskBoxState state = DailyChallengeManager::Ins().GetBoxState(index);
	// Rolled once and used for both outcomes, so the rewards that fly out are those of this roll.
	// A box that isn't Available only shows its contents.
	const std::vector<RewardShow> rewards = DailyChallengeManager::GetBoxReward(Difficulty, index);
	if (state != TaskBoxState::Available)
		return ModeParts::ShowBoxReward(*this, box, rewards, state);
	// Available implies that the index lies within the claimed list, as GetBoxState checks it.
	// With the flag set, the next tap finds the box Opened and can't pay again.
	Today().BoxRewardList.Edit([index](auto &claimed) { claimed[index] = 1; });
	SimTools::ShowReward({.Type = SystemDefine::ShowRewardType::FlyAnim,
						  .RewardDic = RewardTools::RewardShowList2CommonItemDict(rewards),
						  .PosList = std::vector(rewards.size(), box.RootArea().Center()),
						  .IsFly = true,
						  .IsUpSpring = true,
						  .IsAddRwd = true},
						 Reason::DailyChallengeBoxReceive);
	RefreshBoxList();
}

void DailyChallengePresenter::ShowConfirm() {
	OpenPanel("comp_confirm");
}

void DailyChallengePresenter::OpenPanel(const std::string &panel) {
	SetVisible(panel, true);
	// The animation must be named Open within the panel, because OnPanelClick looks up the same
	// one to tell whether the panel is still opening.
	Transition(panel + "/Open").Play();
}

void DailyChallengePresenter::OnPanelClick(const std::string &panel, const std::string &button,
										   std::function<void()> action) {
	OnClick(panel + "/" + button, [this, panel, action] {
		// Taps during the opening animation are dropped, so a quick second tap on the spot that
		// opened the panel can't also press a button in it.
		if (Transition(panel + "/Open").IsPlaying())
			return;
		// The panel is hidden before the action runs, so an action that returns early, such as a
		// failed payment, still leaves it closed.
		SetVisible(panel, false);
		if (action)
			action();
	});
}

}
