/*
 * Lets the player take or refuse a second life, and makes sure that one opening has one outcome.
 * The free button, a paid charge and a watched advert all lead to Relive, and the close button
 * leads to Hide. Both set the shared flag _isDecided, and whichever comes first runs its callback;
 * the other then runs none.
 */
#include "battle/relive/x_relive_window.h"

#include "battle/effects/x_common_tools.h"
#include "battle/game_manager.h"
#include "battle/systems/main_battle.h"
#include "data/game_config.h"
#include "player/data_manager.h"
#include "player/items/sim_data_manager.h"
#include "player/language/language_manager.h"
#include "services/analytics/change_reasons.h"
#include "ui/common/advertisement_window.h"
#include "ui/common/tip_hud_window.h"
#include "ui/guide_hooks.h"

using namespace JXLite;
using namespace Main;

namespace DOvid {
namespace {

// The label and the charge both read the price here, so they follow the same setting.
int Price() {
	return GlobalInt(GameConfig::GlobalConfig::ReliveDimond);
}

}

XRelivePresenter::XRelivePresenter() : Window("X_ReliveWin", UILayer::PopWin) {
	Offer("GetGuideSure", FindHook(*this, "btn_guideFree"));
	Offer("OnGuideSureClick", ClickHook(*this, "btn_guideFree"));
}

void XRelivePresenter::OnCreated() {
	SetText("title_top", fmt::format("[color=#C7CBFE,#7C93EF]{}[/color]", Tr("Fight_Rebirth_01")));
	OnClick("btn_ad", [this] { Ad(); });
	OnClick("btn_diamond", [this] { Dimond(); });
	OnClick("btn_guideFree", [this] { Relive(); });
	OnClick("btn_close", [this] { Hide(); });
}

void XRelivePresenter::OnOpened(const Args &args) {
	_reliveCallBack = args.Get(0, std::function<void()>());
	_closeCallBack = args.Get(1, std::function<void()>());
	// Without this reset, a second opening of the same window object would count as decided, and
	// Relive would return at once.
	_isDecided = false;
	const bool hasAdverts = XCommonTools::CheckCombatAd();
	// Without adverts the same button becomes the free one, and the diamond button goes, as there
	// is nothing to pay for. Ad asks the same question again when it is clicked.
	SetTitle("btn_ad", Tr(hasAdverts ? "TICKET_AD" : "Common_Free"));
	SetVisible("btn_ad/n7", hasAdverts);
	SetVisible("btn_diamond", hasAdverts);
	SetTitle("btn_diamond", std::to_string(Price()));
}

void XRelivePresenter::Ad() {
	if (XCommonTools::CheckCombatAd())
		ADTool::CheckOrShowAdConfirmDialog(Tr("AD_WATCH_Rebrith"), *this);
	else
		Relive();
}

void XRelivePresenter::Dimond() {
	SimDataManager &items = SimDataManager::Ins();
	if (items.GetResItemNum(GameConfig::Diamond) < Price())
		return SimTools::ShowStringTipHud("TIPS_PURCHASE_FAIL");
	// The flag is tested before the charge, so no diamonds are taken once the matter is decided.
	// The charge comes before Relive, so a failed payment leaves the window open and undecided.
	if (!_isDecided &&
		items.ConsumeResItemList({{GameConfig::Diamond, Price()}}, TAEvents::NewResChangeReason::FightRevive))
		Relive();
}

void XRelivePresenter::Relive() {
	// Tests and sets the flag in one step: a reward that arrives after Hide, or a second click,
	// gives no second life.
	if (std::exchange(_isDecided, true))
		return;
	if (_reliveCallBack)
		_reliveCallBack();
	Close();
	if (GameManager *game = GameManager::Ins())
		game->Battle().IncReliveCount(-1);
}

void XRelivePresenter::Hide() {
	// A repeated call skips the callback but still closes.
	if (!std::exchange(_isDecided, true) && _closeCallBack)
		_closeCallBack();
	Close();
}

}
