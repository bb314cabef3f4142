/*
 * Sells the first offers, a tab per table row, and hands out each pack's rewards day by day. A
 * purchase grants nothing by itself: Delivery records the packs as bought with PlayerManager, and
 * OnDayClick grants a day once its state is CanReceive. The window keeps the rows with their
 * previews in _packs and the open tab in _curIndex, and asks PlayerManager for the bought and
 * received states at each redraw. The static methods need no window.
 */
#include "shop/first_offer/first_recharge_window.h"

#include "data/event_ids.h"
#include "data/global_keys.h"
#include "data/player_system_unlock.h"
#include "data/tables/shop_rows.h"
#include "data/tables/table_manager.h"
#include "engine/ui/list.h"
#include "hub/city/city_presenter.h"
#include "player/data_manager.h"
#include "player/language/language_manager.h"
#include "player/profile/player_manager.h"
#include "player/rewards/reward_display.h"
#include "player/tools/effect_tools.h"
#include "player/unlock/system_unlock_manager.h"
#include "services/analytics/change_reasons.h"
#include "shop/offers/offer_tools.h"
#include "ui/common/tip_hud_window.h"
#include "ui/ui_manager.h"

#include <algorithm>

using namespace JXLite;

namespace Main {
namespace {

constexpr int BasicPack = 1;

const Table<FirstRechargeCfg> &Rows() {
	return VadoZavu::TableMgr().GetTable<FirstRechargeCfg>();
}

int AllPacksMoneyId() {
	return GlobalInt(GameConfig::GlobalConfig::AllFirstMoneyId);
}

bool CheckIsBuy(int packId) {
	return std::ranges::count(*PlayerManager::Ins().PlayerData.NewFirstRechargeBuyIds, packId) > 0;
}

FirstRechargeState GetCurState(int packId, int day) {
	return PlayerManager::Ins().CheckReceiveFirstReward(packId, day);
}

}

bool FirstRechargePresenter::Delivery(const OrderExtData &good) {
	// One order for the common template opens all packs. Otherwise the order names a row and must
	// also pay that row's own template, or it is refused; an order without a number looks up id 0.
	if (good.FuncId == AllPacksMoneyId())
		for (const FirstRechargeCfg &pack : Rows())
			PlayerManager::Ins().BuyFirstRecharge(pack.ID);
	else if (const FirstRechargeCfg *pack = Rows().Find(good.Number().value_or(0));
			 pack && good.Pays(pack->MoneyTemplateId))
		PlayerManager::Ins().BuyFirstRecharge(pack->ID);
	else
		return false;
	OfferTools::RefreshCityOffers();
	return true;
}

bool FirstRechargePresenter::CheckPop() {
	// Greets while the basic pack is not bought, and after that when one of its days can be
	// collected.
	return SystemUnlockManager::Ins().CheckSystemUnlockCondition(SystemUnlockManager::Feature::FirstRecharge) &&
		   (!CheckIsBuy(BasicPack) || PlayerManager::Ins().CheckFirstRechargeReceive(BasicPack));
}

bool FirstRechargePresenter::HasDaysOwed() {
	// A pack that isn't bought fails the loop's condition at day 0 and is passed over. A day still
	// locked counts as owed.
	for (const FirstRechargeCfg &pack : Rows())
		for (int day = 0; CheckIsBuy(pack.ID) && day < std::ssize(pack.Reward); ++day)
			if (GetCurState(pack.ID, day) != FirstRechargeState::Received)
				return true;
	return false;
}

bool FirstRechargePresenter::HasDayDue() {
	return std::ranges::any_of(
		Rows(), [](const FirstRechargeCfg &pack) { return PlayerManager::Ins().CheckFirstRechargeReceive(pack.ID); });
}

void FirstRechargePresenter::OnCreated() {
	PlayerManager::Ins().ResetFirstShowTime();
	for (const FirstRechargeCfg &row : Rows()) {
		Pack &pack = _packs.emplace_back(Pack{&row, {}});
		// Rolled once here and kept, so redraws show the same preview.
		std::ranges::transform(row.Reward, std::back_inserter(pack.days), RewardTools::RollOnce);
	}
	ShowStars();
	for (const char *button : {"btn_close", "btn_mask"})
		OnClickOnceOpen(button, [this] { HideWin(); });
	// Shown() is read at the tap, so the one binding serves whichever tab is open. The row's id
	// goes along for Delivery to find the row by.
	OnClick("btn_buy",
			[this] { PayTool::Pay({Shown().row->MoneyTemplateId, std::to_string(Shown().row->ID)}, *this); });
	SetTitle("btn_buyAll",
			 PayTool::PriceText(AllPacksMoneyId())); // the layout hides it: only old orders buy all at once
	OnClick("btn_buyAll", [this] { PayTool::Pay({AllPacksMoneyId(), std::to_string(AllPacksMoneyId())}, *this); });
}

void FirstRechargePresenter::OnOpened(const Args &) {
	// Shown() indexes _packs without a check, so an empty table must stop here.
	if (_packs.empty())
		return Close();
	Listen(EventConfig::DailyChange, [this] { RefreshView(); });
	SwitchPriceView(0);
}

// What the player does

void FirstRechargePresenter::SwitchPriceView(size_t index) {
	// RefreshView reads _curIndex through Shown(), and it fills the rows that the loop below looks
	// up; the three steps can't change places.
	_curIndex = index;
	RefreshView();
	for (size_t day = 0; day < Shown().days.size(); ++day)
		Pane(*Child<engine::ui::List>("list_day").FindRow(static_cast<int>(day))).Transition("grow").Play();
}

void FirstRechargePresenter::OnDayClick(int day) {
	const FirstRechargeCfg &pack = *Shown().row;
	const FirstRechargeState state = GetCurState(pack.ID, day);
	// A locked day of a bought pack answers with a tip; without the purchase the tap passes in
	// silence.
	if (state == FirstRechargeState::Lock && CheckIsBuy(pack.ID))
		SimTools::ShowStringTipHud("FirstRecharge_07");
	if (state != FirstRechargeState::CanReceive)
		return;
	// Marked as received first, so anything the grant sets off no longer finds the day open.
	PlayerManager::Ins().ReceiveFirstReward(pack.ID, day);
	OfferTools::Grant(pack.Reward[static_cast<size_t>(day)], TAEvents::NewResChangeReason::FirstChargeRewardReceive);
	RefreshView();
}

void FirstRechargePresenter::HideWin() {
	const auto *city = VadoZavu::UIMgr().GetWindow<CityPresenter>();
	FlyAway("action", city ? std::optional(city->GetBtnFlyPos("FirstRecharge")) : std::nullopt);
}

// What is shown

void FirstRechargePresenter::RefreshView() {
	const FirstRechargeCfg &pack = *Shown().row;
	SetPage("action/pack", static_cast<int>(std::min<size_t>(_curIndex, 2))); // further packs look like the third
	SetPage("action/bought", CheckIsBuy(pack.ID));
	SetText("text_title_main", Tr(pack.Name));
	SetText("text_title_des", Tr(pack.Description));
	SetText("text_title_discount", Tr(pack.Discount));
	SetTitle("btn_buy", PayTool::PriceText(pack.MoneyTemplateId));
	FillList("list_day", Shown().days.size(), [this](int day, Pane cell) { SetDay(day, cell); });
	FillList("list_btn", _packs.size(), [this](int i, Pane tab) {
		const auto index = static_cast<size_t>(i);
		tab.SetText("title", PayTool::PriceText(_packs[index].row->MoneyTemplateId));
		tab.SetPage("status", index == _curIndex);
		tab.SetPage("reddot", PlayerManager::Ins().CheckFirstRechargeReceive(_packs[index].row->ID));
		tab.Content().onClick.Set([this, index] {
			// A tap on the open tab is ignored, or its days would grow anew.
			if (index != _curIndex)
				SwitchPriceView(index);
		});
	});
}

void FirstRechargePresenter::SetDay(int day, Pane cell) {
	const FirstRechargeState state = GetCurState(Shown().row->ID, day);
	// Days count from 0 and the texts from 1: day 0 reads FirstRecharge_day01.
	cell.SetText("text_day", Tr(fmt::format("FirstRecharge_day0{}", day + 1)));
	cell.SetPage("status", static_cast<int>(state));
	cell.Content().onClick.Set([this, day] { OnDayClick(day); });
	SimTools::CreatLiuGuangLight(cell.Inside("liuguang").Content());

	const std::vector<RewardShow> &rewards = Shown().days[static_cast<size_t>(day)];
	RewardTools::SetRewardList(cell, "list_reward", rewards);
	cell.Child("list_reward").SetTouchable(state == FirstRechargeState::Lock); // else the tap is the day's
}

}
