#include "tasks/check_in/watch_book.h"

#include "data/player_system_unlock.h"
#include "data/records/local_data_manager.h"
#include "data/records/progress/check_in_data.h"
#include "data/tables/hub_enums.h"
#include "data/tables/task_rows.h"
#include "hub/city/city_presenter.h"
#include "player/rewards/reward_display.h"
#include "player/rewards/show_reward.h"
#include "player/sound/sound_manager.h"
#include "player/time/time_tools.h"
#include "services/analytics/change_reasons.h"

using namespace JXLite;

namespace Main::WatchBook {
namespace {

CheckInData &Record() {
	return VadoZavu::DBMgr().Load<CheckInData>();
}

CheckInState StateOf(int slot, const std::vector<int> &dates, DayType dayType) {
	using enum CheckInState;
	const int today = static_cast<int>(CommonTools::GetUtcTimeStamp() / SecondsPerDay);
	const auto isSigned = [&dates](int day) { return std::ranges::count(dates, day) > 0; };
	if (dayType == DayType::Calendar && !dates.empty()) {
		const int day = dates.front() + slot;
		return isSigned(day) ? CheckIn : day == today ? CanCheckIn : NotCheckIn;
	}
	if (slot < std::ssize(dates))
		return CheckIn;
	return slot == std::ssize(dates) && !isSigned(today) ? CanCheckIn : NotCheckIn;
}

}

std::vector<CheckInItem> GetDays() {
	const std::optional<CheckInGroupInfo> book = Record().GetCheckIn(CHECKIN_TYPE);
	const CheckInComplexCfg *kind = CheckInData::GetCheckGroupConfigByType(CHECKIN_TYPE);
	if (!book || !kind)
		return {};
	const auto rows = CheckInData::GetRewardConfigList(kind->GroupID, book->curLoop + 1);
	std::vector<CheckInItem> days;
	for (size_t slot = 0; slot < Days && rows.size() >= Days; ++slot)
		days.push_back({StateOf(static_cast<int>(slot), book->dates, DayType{kind->DayType}), rows[slot]->DayReward,
						RewardTools::RollOnce(rows[slot]->DayReward)});
	return days;
}

bool CanCheckIn() {
	return Record().CanCheckIn(CHECKIN_TYPE);
}

bool CheckIn(const std::vector<RewardShow> &rewards) {
	if (Record().CheckIn(CHECKIN_TYPE) == -1)
		return false;
	SoundManager::Ins().PlayEft(SystemDefine::SoundNameDefine::OrderCompleted);
	ShowRewardStruct show;
	show.RewardDic = RewardTools::RewardShowList2CommonItemDict(rewards);
	show.IsAddRwd = true;
	SimTools::ShowRewardAsync(show, TAEvents::NewResChangeReason::SignReward, true);
	CityPresenter::RefreshButton(SystemDefine::PlayerSystemUnlock::CheckIn7);
	return true;
}

}
