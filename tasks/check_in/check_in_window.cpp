#include "tasks/check_in/check_in_window.h"

#include "data/event_ids.h"
#include "data/player_system_unlock.h"
#include "player/language/language_manager.h"
#include "player/rewards/reward_display.h"
#include "player/unlock/system_unlock_manager.h"

using namespace JXLite;

namespace Main {
namespace {

constexpr size_t LastDay = WatchBook::Days - 1;

}

bool CheckInPresenter::CheckPop() {
	return SystemUnlockManager::Ins().CheckSystemUnlock(SystemDefine::PlayerSystemUnlock::CheckIn7) &&
		   WatchBook::CanCheckIn();
}

void CheckInPresenter::OnCreated() {
	CloseOnceOpen({"btn_close"});
	for (const char *button : {"btn_submit", "btn_mask"})
		OnClickOnceOpen(button, [this] { OnClickCheckIn(); });
}

void CheckInPresenter::OnOpened(const Args &) {
	Listen(EventConfig::DailyChange, [this] { Refresh(); });
	Refresh();
}

void CheckInPresenter::Refresh() {
	_datas = WatchBook::GetDays();
	if (_datas.empty())
		return;
	for (size_t day = 0; day < LastDay; ++day)
		_datas[day].Rewards.resize(std::min<size_t>(_datas[day].Rewards.size(), 1));
	FillList("list_checkin", LastDay, [this](int day, Pane card) { FillDay(card, day); });
	FillDay(Inside("label_last_checkin"), LastDay);
	const bool can = WatchBook::CanCheckIn();
	SetTitle("btn_submit", Tr(can ? "CHECK_IN_CHECK" : "CHECK_IN_CHECKED"));
	SetPage("btn_submit/colour", can ? "amber" : "steel");
}

// A tap on one of today's rewards goes on to its card.
void CheckInPresenter::FillDay(Pane card, size_t day) {
	const CheckInItem &item = _datas[day];
	const bool isToday = item.State == CheckInState::CanCheckIn;
	card.SetText("text_day", Tr("CHECK_IN_DAY", day + 1));
	card.SetPage("state", static_cast<int>(item.State));
	card.FillList("list_reward", item.Rewards.size(), [&item, isToday](int i, Pane cell) {
		RewardShow reward = item.Rewards[i];
		reward.Selected = reward.ShowMask = item.State == CheckInState::CheckIn;
		reward.ShowLight = isToday;
		RewardTools::SetRewardLabel(cell, reward);
		cell.Content().SetTouchable(!isToday);
	});
	card.Content().onClick.Set([this, isToday] {
		if (isToday)
			OnClickCheckIn();
	});
}

// A day that has no card here, as when the clock was set right, must not be signed away for nothing.
void CheckInPresenter::OnClickCheckIn() {
	const auto today = std::ranges::find(_datas, CheckInState::CanCheckIn, &CheckInItem::State);
	if (today != _datas.end() && WatchBook::CheckIn(today->Rewards))
		Close();
}

}
