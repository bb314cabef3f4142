#pragma once

#include "services/adverts/is_sdk.h"
#include "ui/base_presenter.h"

namespace Main {

// A quick round through the level passed last, which pays at once. It costs a whistle, or tickets a few times a day,
// or an advert. What it shows beforehand is a sample, rolled apart from what it brings.
class MainLevelPatrolPresenter : public JXLite::Window<>, public JXLite::IIsRewardedVideo {
public:
	MainLevelPatrolPresenter() : Window("MainLevelPatrol", JXLite::UILayer::PopWin) {}

	void OnCreated() override;
	void OnOpened(const JXLite::Args &) override;
	void OnRewardedVideoAdRewarded(const std::string &, const std::string &, int, bool) override;

private:
	void SetView();
	void PatrolBtnClick();
	void StartPatrol();
};

}
