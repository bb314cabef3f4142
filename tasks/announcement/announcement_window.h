#pragma once

#include <vector>

#include "data/records/reward_show.h"
#include "ui/base_presenter.h"

namespace Main {

// The town crier's news, shown at the day's first start and from the settings. Whoever has come over from an older
// version gets a reward for reading to the end, once a version. It lies above the loading screen, which waits for it.
class AnnouncementPresenter : public JXLite::Window<> {
public:
	AnnouncementPresenter() : Window("AnnouncementWin", JXLite::UILayer::GMWin) {}

	void OnCreated() override;
	void OnOpened(const JXLite::Args &) override;
	void OnClosed() override;

private:
	enum class RewardState { Unread = 0, Claimable = 1, Nothing = 2 }; // the pages of "reward_state"

	RewardState State() const;
	std::vector<RewardShow> Rewards() const;
	void RefreshView();
	void NoteReading();
	void OnReceiveBtnClick();

	bool _isRead = false;
};

}
