#pragma once

#include "ui/base_presenter.h"

namespace Main {

// Pays the days that the diamond card owes; their number is the argument. Claiming is the only way out.
class MonthCardRewardPresenter : public JXLite::Window<> {
public:
	MonthCardRewardPresenter() : Window("MonthCardRewardWin", JXLite::UILayer::RewardWin, JXLite::CacheTime::Max) {}

	void OnCreated() override;
	void OnOpened(const JXLite::Args &args) override;

private:
	void OnReceiveBtnClick();

	int _days = 0;
};

}
