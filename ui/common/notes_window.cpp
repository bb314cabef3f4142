/*
 * Pays a reward once the text has been scrolled to its end. Opening resets _isRead and NoteReading
 * sets it. State joins that flag with the derived class's CanReceive, and RefreshView turns the
 * result into pages of the layout. A click on the button asks State again, so it pays nothing
 * before the end is reached.
 */
#include "ui/common/notes_window.h"

#include "data/tables/shared_rows.h"
#include "engine/ui/scroller.h"
#include "player/data_manager.h"
#include "player/rewards/reward_display.h"
#include "ui/common/rewards/reward_pop_window.h"

using namespace JXLite;

namespace Main {

void NotesWindow::OnCreated() {
	CloseOnceOpen({"btn_mask", "btn_close"});
	OnClick("btn_receive", [this] { OnReceiveBtnClick(); });
	Inside("com_text").Content().MakeScroller().onScroll.Add(*this, [this] { NoteReading(); });
}

void NotesWindow::OnOpened(const Args &) {
	_isRead = false;
	RefreshView();
	NoteReading(); // a text that fits without scrolling counts as read
}

NotesWindow::RewardState NotesWindow::State() const {
	// Asked before _isRead, so a reward that can't be had shows as Nothing even while the text is
	// unread.
	if (!CanReceive())
		return RewardState::Nothing;
	return _isRead ? RewardState::Claimable : RewardState::Unread;
}

std::vector<RewardShow> NotesWindow::Rewards() const {
	const bool isTaken = State() == RewardState::Nothing;
	const auto row = DataManager::GlobalCfgs().find(_rewardsKey);
	if (!HasRewards() || row == DataManager::GlobalCfgs().end())
		return {};
	std::vector<RewardShow> rewards;
	// Each group is an id and a number: {{5, 10}, {7, 1}} gives 10 of 5 and 1 of 7.
	for (size_t group = 0; group < row->second->Num.size(); ++group) {
		rewards.push_back(
			RewardTools::GetRewardShowById(GlobalInt(row->first, group, 0), GlobalInt(row->first, group, 1)));
		rewards.back().Selected = isTaken;
	}
	return rewards;
}

void NotesWindow::RefreshView() {
	const std::vector<RewardShow> rewards = Rewards();
	RewardTools::SetRewardList(*this, "list_reward", rewards, false); // an explanation would open beneath this window
	SetPage("ActMain/reward", !rewards.empty());
	SetPage("ActMain/reward_state", static_cast<int>(State()));
}

void NotesWindow::NoteReading() {
	const bool isAtEnd = Inside("com_text").Content().MakeScroller().IsAtEnd();
	SetVisible("more", !isAtEnd);
	// Scrolling back up brings "more" back but leaves the reward claimable.
	if (_isRead || !isAtEnd)
		return;
	_isRead = true;
	RefreshView();
}

void NotesWindow::OnReceiveBtnClick() {
	const std::vector<RewardShow> rewards = Rewards();
	if (State() != RewardState::Claimable || rewards.empty())
		return;
	// The list was built while the state was still Claimable, so the pop-up shows its rewards
	// without the Selected mark.
	NoteReceived();
	RewardTools::ReceiveCommonItemDict(RewardTools::RewardShowList2CommonItemDict(rewards), _reason);
	RewardPopPresenter::Show(rewards);
	Close(); // the reward list lies beneath this window, and beneath a loading screen that waits for it
}

}
