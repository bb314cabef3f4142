#pragma once

#include "services/payments/pay_listener.h"
#include "ui/base_presenter.h"

namespace Main {

// Sells the three board cards. A card gives its diamonds, and days that are shown and never counted down.
class ChessVipPresenter : public JXLite::Window<>, public IPayListener {
public:
	static constexpr int WEEKLY_CARD_ID = 201, MONTH_CARD_ID = 202, SEASON_CARD_ID = 203; // rows of MonthlyCardCfg

	ChessVipPresenter() : Window("ChessVipWin", JXLite::UILayer::PopWin) {}

	void OnCreated() override;
	void OnOpened(const JXLite::Args &) override { RefreshView(); }
	void OnClosed() override;
	void OnPaySuccess(const OrderExtData &) override { RefreshView(); }

	static bool Delivery(const OrderExtData &good);

private:
	void SetCardBtn(std::string_view slot, int cardId);
	void RefreshView();
};

}
