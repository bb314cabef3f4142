#pragma once

#include <vector>

#include "data/records/reward_show.h"
#include "ui/base_presenter.h"

namespace Main {

// A sheet of news that pays whoever reads it to the end. It lies above the loading screen. Its layout is the
// announcement's, or one made from that.
class NotesWindow : public JXLite::Window<> {
public:
	void OnCreated() override;
	void OnOpened(const JXLite::Args &) override;

protected:
	// `rewardsKey` names the row of the global numbers that holds the rewards.
	NotesWindow(std::string package, std::string_view rewardsKey, std::string_view reason)
		: Window(std::move(package), JXLite::UILayer::GMWin), _rewardsKey(rewardsKey), _reason(reason) {}

	virtual bool CanReceive() const = 0;
	virtual bool HasRewards() const { return true; }
	virtual void NoteReceived() = 0;

private:
	enum class RewardState { Unread = 0, Claimable = 1, Nothing = 2 }; // the pages of "reward_state"

	RewardState State() const;
	std::vector<RewardShow> Rewards() const;
	void RefreshView();
	void NoteReading();
	void OnReceiveBtnClick();

	std::string_view _rewardsKey, _reason;
	bool _isRead = false;
};

}
