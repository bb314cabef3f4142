#pragma once

#include "services/adverts/is_sdk.h"
#include "ui/base_presenter.h"

namespace Main {

// Tonight's trial: its map and monster, its weather, the three boxes and the tries. One more try a day can be had for
// diamonds or an advert.
class DailyChallengePresenter : public JXLite::Window<>, public JXLite::IIsRewardedVideo {
public:
	DailyChallengePresenter();

	void OnCreated() override;
	void OnOpened(const JXLite::Args &) override;
	void OnUpdate(float) override;
	void OnSecond() override;
	void RefreshScreen() override { SetMap(); }
	void OnRewardedVideoAdRewarded(const std::string &, const std::string &, int, bool) override;

	// Asleep: the game calls none of these.
	void ShowConfirm(); // asks before a start

private:
	void RefreshView();
	void SetMap();
	void RefreshBuffList();
	void RefreshBoxList();
	void RefreshChallenge();

	void ChallengeClick();
	void StartChallenge();
	void BuyTimesCost();
	void BuyTimesAd();
	void BoxClick(size_t index, const engine::ui::Element &box);

	// The two panels that lie over the window. Their buttons close them, once they have finished opening.
	void OpenPanel(const std::string &panel);
	void OnPanelClick(const std::string &panel, const std::string &button, std::function<void()> action = nullptr);
};

}
