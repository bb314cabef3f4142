#pragma once

#include "ui/base_presenter.h"

namespace Main {

// More days of the diamond card for an item in place of money. No button leads here.
class MonthCardExchangePresenter : public JXLite::Window<> {
public:
	MonthCardExchangePresenter() : Window("MonthCardExchangeWin", JXLite::UILayer::PopWin, JXLite::CacheTime::Max) {}

	void OnCreated() override;
	void OnOpened(const JXLite::Args &) override;

private:
	void OnExchangeBtnClick();
};

}
