/*
 * Shows how full the running pig is, sells it once it is full and hands over its diamonds. The
 * order carries the pig's ID, from which the delivery finds the row again, with or without the
 * window. Buying ends the round, and the window, which checks the round on every update, closes
 * itself when it is over.
 */
#include "shop/piggy_bank/piggy_bank_window.h"

#include "data/tables/shop_rows.h"
#include "data/tables/table_manager.h"
#include "engine/ui/graph.h"
#include "player/items/sim_data_manager.h"
#include "player/tools/effect_tools.h"
#include "services/analytics/change_reasons.h"
#include "shop/offers/offer_tools.h"
#include "shop/piggy_bank/piggy_bank_manager.h"
#include "ui/common/tip_hud_window.h"
#include "ui/ui_manager.h"

using namespace JXLite;

namespace Main {
namespace {

constexpr int Full = PiggyBankManager::Full;

// Rounded up to tens.
int DiamondsAt(const PiggyBankCfg &pig, int progress) {
	constexpr int step = 10;
	// Kept in hundredths of a diamond, so that only whole numbers are divided. From 100 to 500
	// diamonds at 33 percent this is 23200, and (23200 + 999) / 1000 * 10 gives 240 for an exact
	// 232.
	const int hundredths = pig.StartDiamond * Full + progress * (pig.FullDiamond - pig.StartDiamond);
	return (hundredths + step * Full - 1) / (step * Full) * step;
}

}

bool PiggyBankPresenter::Delivery(const OrderExtData &good) {
	const auto *pig = VadoZavu::TableMgr().GetTable<PiggyBankCfg>().Find(good.Number().value_or(0));
	// The price has to match too, so an order for other goods can't pass by its number alone.
	if (!pig || !good.Pays(pig->PriceId))
		return false;
	PiggyBankManager::Ins().BuyActivity();
	OfferTools::RefreshCityOffers();
	ItemShow show;
	// The window is still there after a purchase made in it, because the listener that closes it
	// is called after the delivery. Otherwise the diamonds are added with the default show.
	if (const auto *window = VadoZavu::UIMgr().GetWindow<PiggyBankPresenter>(); window && window->_isBuyClick) {
		const engine::ui::Element &picture = window->Child("pig_normal");
		show = {.isFly = true, .uiPos = picture.RootArea().Center(), .isUpSpring = true};
	}
	SimDataManager::Ins().ChangeResItemNum(GameConfig::Diamond, pig->FullDiamond,
										   TAEvents::NewResChangeReason::PigGiftReceive, show);
	return true;
}

void PiggyBankPresenter::OnCreated() {
	CloseOn({"btn_close", "btn_mask"});
	ShowStars();
	CommonTools::CreatEffect(Child<engine::ui::Graph>("lightEffect"), "eff_guangshu");
}

void PiggyBankPresenter::OnOpened(const Args &) {
	_isBuyClick = false;
	// The row can be dereferenced because a round only counts as running if its row was found.
	if (CheckIngState())
		RefreshView(*PiggyBankManager::Ins().CurrentCfg());
}

bool PiggyBankPresenter::CheckIngState() {
	const bool isRunning = PiggyBankManager::Ins().IsRunning();
	if (!isRunning)
		Close();
	return isRunning;
}

void PiggyBankPresenter::RefreshView(const PiggyBankCfg &pig) {
	const int progress = PiggyBankManager::Ins().Data.Schedul;
	SetText("textBase", std::to_string(pig.StartDiamond));
	SetText("textEnd", std::to_string(pig.FullDiamond));
	SetBar("bar_value", progress, Full);
	SetPage("Action/isFull", progress >= Full);

	SetTitle("lab_res", std::to_string(DiamondsAt(pig, progress)));
	const engine::ui::Element &bar = Child("bar_value");
	engine::ui::Element &label = Child("lab_res");
	// Centres the label on the end of the filled part: a bar at 50 with width 200, at 25 percent,
	// puts a label of width 40 at 80.
	label.SetX(bar.X() + bar.Width() * static_cast<float>(progress) / Full - label.Width() / 2);

	SetTitle("btn_yellow", PayTool::PriceText(pig.PriceId));
	SetGrey("btn_yellow", progress < Full);
	// The handler keeps a reference to the row, which therefore has to outlive it.
	OnClick("btn_yellow", [this, &pig] { OnBuyClick(pig); });
}

void PiggyBankPresenter::OnBuyClick(const PiggyBankCfg &pig) {
	if (PiggyBankManager::Ins().Data.Schedul < Full)
		return SimTools::ShowStringTipHud("PiggyBank_03");
	_isBuyClick = true;
	PayTool::Pay({pig.PriceId, std::to_string(pig.ID)}, *this);
}

}
