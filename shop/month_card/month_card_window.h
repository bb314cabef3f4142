#pragma once

#include "data/system_define.h"
#include "shop/purchases/pay_tool.h"
#include "ui/base_presenter.h"

namespace Main {

// Sells one of the two cards for a week, a month or a season, and counts down what the player has of it.
class CardOffersWindow : public JXLite::Window<>, public IPayListener {
public:
	void OnOpened(const JXLite::Args &) override;
	void OnSecond() override { RefreshView(); }
	void OnClosed() override;
	void OnPaySuccess(const OrderExtData &) override { RefreshView(); }

	void RefreshView();

protected:
	CardOffersWindow(std::string package, SystemDefine::MonthCardType kind)
		: Window(std::move(package), JXLite::UILayer::PopWin), _kind(kind) {}

private:
	void SetCardBtn(JXLite::Pane label, SystemDefine::MonthCardDurationType duration);

	SystemDefine::MonthCardType _kind;
};

class MonthCardPresenter : public CardOffersWindow {
public:
	MonthCardPresenter() : CardOffersWindow("MonthCardWin", SystemDefine::MonthCardType::Diamond) {}

	void OnCreated() override;
};

class AdMonthCardPresenter : public CardOffersWindow {
public:
	AdMonthCardPresenter() : CardOffersWindow("AdMonthCardWin", SystemDefine::MonthCardType::AD) {}
};

}
