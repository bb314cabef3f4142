#pragma once

#include <vector>

#include "data/system_define.h"
#include "shop/offers/offer_window.h"

namespace Main {

struct ActivityFundCfg;

// The funds, a tab each: a ladder of campaign levels with a free track and two that are bought.
class FundPresenter : public OfferWindow {
public:
	FundPresenter() : OfferWindow("FundWin", JXLite::UILayer::PopWin) {}

	void OnCreated() override;
	void OnOpened(const JXLite::Args &) override;
	void OnPaySuccess(const OrderExtData &) override;

private:
	using FundLevel = SystemDefine::FundLevel;

	void SwitchType(int type);
	void Buy(FundLevel level);
	void OnRewardClick(const ActivityFundCfg &row, FundLevel level, engine::Vec2 from);

	void RefreshView();
	void RefreshItem(size_t index, JXLite::Pane item);
	void RefreshReward(const ActivityFundCfg &row, FundLevel level, JXLite::Pane cell);
	void RefreshTabs();
	int RowToShow() const;

	int _curType = 0;
	std::vector<const ActivityFundCfg *> _rows;
	FundLevel _buyLightType = FundLevel::FundBase; // whose purchase was begun last
};

}
