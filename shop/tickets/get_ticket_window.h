#pragma once

#include <functional>

#include "data/records/data_block.h"
#include "services/adverts/is_sdk.h"
#include "ui/base_presenter.h"

namespace Main {

// Sells tickets for diamonds, a few or many, each three times a day. The second argument, a std::function<void()>, may
// say what follows a purchase. The layout keeps its advert hidden.
class GetTicketPresenter : public JXLite::Window<>, public JXLite::IIsRewardedVideo {
public:
	GetTicketPresenter() : Window("GetTicketWin", JXLite::UILayer::TopWin, JXLite::CacheTime::Max) {}

	void OnCreated() override;
	void OnOpened(const JXLite::Args &args) override;
	void OnRewardedVideoAdRewarded(const std::string &, const std::string &, int, bool) override;

private:
	void Refresh();
	void Buy(int tickets, Property<int> &boughtToday);
	void OnAdClick();
	void TopUp(int tickets, Property<int> &boughtToday, std::string_view reason);

	std::function<void()> _callback;
};

}
