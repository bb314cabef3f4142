/*
 * Shows each day of the watch book on a card and lets the player claim the one that is due. The
 * days are copied into _datas on opening, and taps on the cards and on the mask both go through
 * OnClickItem.
 */
#include "spare/check_in_newbie_window.h"

#include "player/language/language_manager.h"
#include "player/rewards/reward_display.h"
#include "ui/common/pop_up_tools.h"

using namespace JXLite;

namespace Main {

void CheckInNewbiePresenter::OnCreated() {
	CloseOn({"btn_close"});
	OnClick("btn_mask", [this] {
		// A tap beside the cards claims the first day that can be claimed. With none it does
		// nothing, so the mask never merely closes the window.
		const auto today = std::ranges::find(_datas, CheckInState::CanCheckIn, &CheckInItem::State);
		if (today != _datas.end())
			OnClickItem(*today);
	});
}

void CheckInNewbiePresenter::OnOpened(const Args &) {
	_datas = WatchBook::GetDays();
	for (size_t day = 0; day < _datas.size(); ++day) {
		// The layout counts its cards from 1, so index 0 is "day1".
		const Pane card = Inside(fmt::format("day{}", day + 1));
		card.SetText("text_day", Tr("CHECK_IN_DAY", day + 1));
		card.SetPage("state", static_cast<int>(_datas[day].State));
		if (card.Content().FindChild("reward") && !_datas[day].Rewards.empty())
			RewardTools::SetRewardLabel(card.Inside("reward"), _datas[day].Rewards.front(), false);
		card.Content().onClick.Set([this, day] { OnClickItem(_datas[day]); });
	}
}

void CheckInNewbiePresenter::OnClickItem(const CheckInItem &day) {
	if (day.State != CheckInState::CanCheckIn) {
		if (!day.Rewards.empty())
			PopUpTools::ShowPopUp(day.Rewards.front().Id, 1);
	} else if (WatchBook::CheckIn(RewardTools::RollOnce(day.DropId))) {
		// Reached only when the check-in went through; otherwise the window stays for another try.
		Close();
	}
}

}
