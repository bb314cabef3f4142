/*
 * Offers the board cards and delivers them once paid. SetCardBtn starts a payment that carries the
 * card's id as text, and Delivery reads that id back from the order to find the same row. Both go
 * through FindCard, so a card that can't be offered can't be delivered either.
 */
#include "modes/chess/chess_vip_window.h"

#include "data/tables/shop_rows.h"
#include "data/tables/table_manager.h"
#include "modes/chess/chess_window.h"
#include "player/language/language_manager.h"
#include "player/profile/player_manager.h"
#include "player/rewards/reward_tools.h"
#include "services/analytics/change_reasons.h"
#include "shop/purchases/pay_tool.h"
#include "ui/common/rewards/reward_pop_window.h"
#include "ui/ui_manager.h"

using namespace JXLite;

namespace Main {
namespace {

// Nothing for a row that is no board card, or lacks its price or its gift.
const MonthlyCardCfg *FindCard(int id) {
	if (id < ChessVipPresenter::WEEKLY_CARD_ID || id > ChessVipPresenter::SEASON_CARD_ID)
		return nullptr;
	const auto *card = VadoZavu::TableMgr().GetTable<MonthlyCardCfg>().Find(id);
	// The callers read index 1 of PriceId and indexes 0 and 1 of BuyReward without checking, and
	// rely on these sizes.
	return card && card->PriceId.size() >= 2 && card->BuyReward.size() >= 2 ? card : nullptr;
}

}

void ChessVipPresenter::OnCreated() {
	CloseOn({"btn_close", "btn_mask"});
	SetCardBtn("btn_week", WEEKLY_CARD_ID);
	SetCardBtn("btn_month", MONTH_CARD_ID);
	SetCardBtn("btn_season", SEASON_CARD_ID);
}

void ChessVipPresenter::SetCardBtn(std::string_view slot, int cardId) {
	const MonthlyCardCfg *card = FindCard(cardId);
	// A card without a usable row loses its button, and the others still show.
	SetVisible(slot, card != nullptr);
	if (!card)
		return;
	const Pane offer = Inside(slot);
	offer.SetText("text_class", Tr(card->TitleKey));
	offer.SetText("text_price", PayTool::PriceText(card->PriceId[1]));
	offer.SetText("text_info", Tr("VIP_tag_01") + std::to_string(card->BuyReward[1]));
	offer.OnClick("btn",
				  [this, card] { PayTool::Pay({.FuncId = card->PriceId[1], .Ext = std::to_string(card->ID)}, *this); });
}

void ChessVipPresenter::RefreshView() {
	const int days = PlayerManager::Ins().PlayerData.ChessVipCount;
	SetPage("action/state", days > 0);
	SetText("text_active", Tr(days > 0 ? "Q3_Vip_Tip2" : "Q3_Vip_Tip1"));
	SetText("text_countdown", Tr("Q3_Chess_19", days));
}

void ChessVipPresenter::OnClosed() {
	// The chess screen shows the card days too and may not be open, in which case there is nothing
	// to update.
	if (auto *chess = VadoZavu::UIMgr().GetWindow<ChessPresenter>())
		chess->RefreshView();
}

bool ChessVipPresenter::Delivery(const OrderExtData &good) {
	// An order without a number becomes 0, which lies below the card ids and is refused.
	const MonthlyCardCfg *card = FindCard(good.Number().value_or(0));
	if (!card || !good.Pays(card->PriceId[1]))
		return false;
	// Days add up: a card of 7 bought with 3 left gives 10.
	PlayerManager::Ins().PlayerData.ChessVipCount += card->Day;
	const std::vector gift{RewardTools::GetRewardShowById(card->BuyReward[0], card->BuyReward[1])};
	RewardPopPresenter::Show(gift);
	RewardTools::ReceiveCommonItemDict(gift, TAEvents::NewResChangeReason::ChessCardBuyReceive);
	return true;
}

}
