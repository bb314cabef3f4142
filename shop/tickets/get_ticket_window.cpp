/*
 * Sells tickets in two sizes, each with its own daily counter in the profile. A tap leads either
 * to Buy, which charges diamonds, or to OnAdClick, whose advert answers later in
 * OnRewardedVideoAdRewarded. Both ways end in TopUp, which hands out the tickets, counts the
 * purchase, tells the opener and closes. The counter travels by reference, so the same code serves
 * both sizes.
 */
#include "shop/tickets/get_ticket_window.h"

#include "data/event_ids.h"
#include "data/tables/shared_rows.h"
#include "data/tables/table_manager.h"
#include "player/items/sim_data_manager.h"
#include "player/language/language_manager.h"
#include "player/profile/player_manager.h"
#include "services/analytics/change_reasons.h"
#include "ui/common/advertisement_window.h"
#include "ui/common/pop_up_tools.h"
#include "ui/common/tip_hud_window.h"

#include <cmath>

using namespace JXLite;
namespace Reason = JXLite::TAEvents::NewResChangeReason;

namespace Main {
namespace {

constexpr int FewTickets = 5, ManyTickets = 15;
constexpr int TimesADay = 3; // the advert shares those of the few

int PriceOf(int tickets) {
	const ItemsCfg *ticket = VadoZavu::TableMgr().GetTableData<ItemsCfg>(GameConfig::Ticket);
	// The total is rounded up, not the price of one ticket: at 1.5 each, five come to 7.5 and cost
	// 8.
	return ticket ? static_cast<int>(std::ceil(ticket->PurchasePrice * static_cast<float>(tickets))) : 0;
}

std::string LeftText(int boughtToday) {
	return Tr("Common_LeftTime") + std::to_string(TimesADay - boughtToday);
}

}

void GetTicketPresenter::OnCreated() {
	CloseOnceOpen({"btn_close", "btn_mask"});
	OnClickOnceOpen("btn_buy", [this] { Buy(ManyTickets, Profile().BuyTicketWithDiamondTimes); });
	OnClickOnceOpen("btn_buy2", [this] { Buy(FewTickets, Profile().AdTicketTimes); });
	OnClickOnceOpen("btn_ad", [this] { OnAdClick(); });
}

void GetTicketPresenter::OnOpened(const Args &args) {
	_callback = args.Get<std::function<void()>>(1);
	Listen(EventConfig::DailyChange, [this] { Refresh(); });
	Refresh();
}

void GetTicketPresenter::Refresh() {
	// The layout's names don't tell the sizes apart: btn_buy2 and ad_text_tag go with the few,
	// btn_buy and diamond_text_tag with the many.
	SetText("title_quantity", fmt::format("x{}", FewTickets));
	SetText("title_quantity_ad", fmt::format("x{}", ManyTickets));
	SetTitle("btn_buy2", std::to_string(PriceOf(FewTickets)));
	SetTitle("btn_buy", std::to_string(PriceOf(ManyTickets)));
	SetText("ad_text_tag", LeftText(Profile().AdTicketTimes));
	SetText("diamond_text_tag", LeftText(Profile().BuyTicketWithDiamondTimes));
	SetGrey("btn_buy2", Profile().AdTicketTimes >= TimesADay);
	SetGrey("btn_buy", Profile().BuyTicketWithDiamondTimes >= TimesADay);
}

void GetTicketPresenter::Buy(int tickets, Property<int> &boughtToday) {
	// Tested before the payment, so a fourth try on the same day costs nothing.
	if (boughtToday >= TimesADay)
		return SimTools::ShowStringTipHud("TIPS_PURCHASE_LIMIT");
	if (!PopUpTools::PayOrTell({GameConfig::Diamond, PriceOf(tickets)}, Reason::DiamondBuyTicket, "TIPS_PURCHASE_FAIL"))
		return;
	// From here on the price is paid, so nothing may return before TopUp.
	SimTools::ShowStringTipHud("TIPS_PURCHASE_SUCCESSFUL");
	TopUp(tickets, boughtToday, Reason::DiamondBuyTicket);
}

void GetTicketPresenter::OnAdClick() {
	if (Profile().AdTicketTimes < TimesADay)
		ADTool::CheckOrShowAdConfirmDialog(Tr("Q3_AD_Tip1"), *this);
	else
		SimTools::ShowStringTipHud("ad_no_times");
}

void GetTicketPresenter::OnRewardedVideoAdRewarded(const std::string &, const std::string &, int, bool) {
	TopUp(FewTickets, Profile().AdTicketTimes, Reason::AdBuyTicket);
}

void GetTicketPresenter::TopUp(int tickets, Property<int> &boughtToday, std::string_view reason) {
	SimDataManager::Ins().TicketChanged(tickets, reason);
	boughtToday += 1;
	// Runs once the tickets and the counter are up to date, so the opener sees the new numbers.
	if (_callback)
		_callback();
	Close();
}

}
