#pragma once

#include <vector>

#include "data/records/reward_show.h"
#include "ui/base_presenter.h"

namespace Main {

// Tells what an item or a piece of equipment is, and where more of it can be had.
class ResPopPresenter : public JXLite::Window<> {
public:
	static void Show(const RewardShow &reward);

	ResPopPresenter() : Window("ResPopWin", JXLite::UILayer::RewardWin, JXLite::CacheTime::Max) {}
	void OnCreated() override;
	void OnOpened(const JXLite::Args &args) override;

private:
	void SetView(const RewardShow &reward);
	void SetObtain(const std::vector<int> &obtain);
};

}
