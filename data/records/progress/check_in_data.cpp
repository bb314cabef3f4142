/*
 * Counts check-ins by kind, in cycles as long as the tables have reward rows for them. The stored
 * day numbers decide the rest: the last one limits visits to one a day, and the first one or their
 * count tells when a cycle is over. Only GetCheckIn ends a finished cycle, through ResetCheckIn,
 * so it has to come before CanCheckIn and CheckIn, which take the state as they find it.
 */
#include "data/records/progress/check_in_data.h"

#include "data/tables/hub_enums.h"
#include "data/tables/table_manager.h"
#include "data/tables/task_rows.h"
#include "framework/va_dozavu.h"
#include "player/rewards/reward_tools.h"
#include "player/time/time_manager.h"
#include "services/analytics/ta_sdk.h"

#include <algorithm>

using namespace JXLite;

namespace Main {
namespace {

constexpr int Endless = 99; // a RefreshTime

int RewardDays(const CheckInComplexCfg &kind, const CheckInGroupInfo &state) {
	return static_cast<int>(CheckInData::GetRewardConfigList(kind.GroupID, state.curLoop + 1).size());
}

bool HasCyclesLeft(const CheckInComplexCfg &kind, const CheckInGroupInfo &state) {
	// curLoop starts at 0, so a RefreshTime of 2 allows three cycles: the first and two more.
	return kind.RefreshTime == Endless || state.curLoop <= kind.RefreshTime;
}

// A cycle of visits lasts until the day after its last one, so that the full book can still be seen.
bool IsFinished(const CheckInComplexCfg &kind, const CheckInGroupInfo &state) {
	const int today = TimeManager::Today();
	// With seven rewards and a first visit on day 100, a calendar cycle is over from day 107 on,
	// however many visits it had. Without a visit it hasn't begun and can't be over.
	if (DayType{kind.DayType} == DayType::Calendar)
		return !state.dates.empty() && today - state.dates.front() >= RewardDays(kind, state);
	return std::ssize(state.dates) >= RewardDays(kind, state) && std::ranges::count(state.dates, today) == 0;
}

void TaTrack(const CheckInComplexCfg &kind, const CheckInGroupInfo &state, int day) {
	const CheckInDayCfg *row = CheckInData::GetRewardConfigByDay(kind.GroupID, state.curLoop + 1, day);
	if (!row)
		return;
	TAParams::CheckIn report{.checkin_type = kind.CheckInType,
							 .checkin_day = static_cast<int>(state.dates.size()),
							 .checkin_loop = state.loopCount + 1};
	for (const RewardShow &reward : RewardTools::RollOnce(row->DayReward))
		report.checkin_reward.push_back({reward.Id, reward.Number});
	TASDK::Track(TAEvents::CheckIn, report, true);
}

}

std::optional<CheckInGroupInfo> CheckInData::GetCheckIn(int type) {
	const CheckInComplexCfg *kind = GetCheckGroupConfigByType(type);
	if (!kind)
		return std::nullopt;
	// The reset comes before the copy is made, so the caller sees the new, empty cycle and not the
	// full one.
	if (IsFinished(*kind, StateOf(*kind)))
		ResetCheckIn(type);
	return StateOf(*kind);
}

bool CheckInData::CanCheckIn(int type) {
	const CheckInComplexCfg *kind = GetCheckGroupConfigByType(type);
	if (!kind || !IsOpenToday(*kind))
		return false;
	const CheckInGroupInfo &state = StateOf(*kind);
	if (state.dates.empty())
		return true;
	return DayType{kind->DayType} == DayType::Calendar ? !IsFinished(*kind, state)
													   : std::ssize(state.dates) <= RewardDays(*kind, state);
}

int CheckInData::CheckIn(int type) {
	const CheckInComplexCfg *kind = GetCheckGroupConfigByType(type);
	if (!kind || !IsOpenToday(*kind))
		return -1;
	const int today = TimeManager::Today();
	// Today has to be stored before the day is worked out: the calendar needs a first date, and
	// the count of visits includes this one.
	CheckInDict.Edit([&](auto &kinds) { kinds[type].dates.push_back(today); });
	const CheckInGroupInfo &state = StateOf(*kind);
	// A first visit on day 100 and another on day 103 earn 0 and 3 by the calendar, but 1 and 2 by
	// visits. Neither can be mistaken for the -1 of a refusal.
	const int day = DayType{kind->DayType} == DayType::Calendar ? today - state.dates.front()
																: static_cast<int>(state.dates.size());
	TaTrack(*kind, state, day);
	return day;
}

void CheckInData::ResetCheckIn(int type) {
	const CheckInComplexCfg *kind = GetCheckGroupConfigByType(type);
	if (!kind || !CheckInDict->contains(type))
		return;
	CheckInDict.Edit([&](auto &kinds) {
		CheckInGroupInfo &state = kinds[type];
		state.dates.clear();
		// curLoop stays put only for an endless kind without reward rows; loopCount rises
		// regardless. RewardDays is read before curLoop moves on, so it speaks of the cycle that
		// ends.
		if (kind->RefreshTime != Endless || RewardDays(*kind, state) > 0)
			++state.curLoop;
		++state.loopCount;
	});
}

bool CheckInData::HasRefreshTime(int type) {
	const CheckInComplexCfg *kind = GetCheckGroupConfigByType(type);
	return kind && HasCyclesLeft(*kind, StateOf(*kind));
}

// Makes an empty entry for a kind that has none, so even a mere question can edit the record, and
// the at() below always finds its key.
const CheckInGroupInfo &CheckInData::StateOf(const CheckInComplexCfg &kind) {
	if (!CheckInDict->contains(kind.CheckInType))
		CheckInDict.Edit([&](auto &kinds) { kinds[kind.CheckInType] = {}; });
	return CheckInDict->at(kind.CheckInType);
}

// Once a day; a clock that was turned back has to pass the last visit again.
bool CheckInData::IsOpenToday(const CheckInComplexCfg &kind) {
	const CheckInGroupInfo &state = StateOf(kind);
	return HasCyclesLeft(kind, state) && (state.dates.empty() || state.dates.back() < TimeManager::Today());
}

const CheckInComplexCfg *CheckInData::GetCheckGroupConfigByType(int type) {
	for (const CheckInComplexCfg &kind : VadoZavu::TableMgr().GetTable<CheckInComplexCfg>())
		if (kind.CheckInType == type)
			return &kind;
	return nullptr;
}

// Gives 0 for a group without rows, as the tables count loops from 1.
int CheckInData::GetLastRewardLoop(int gid) {
	int last = 0;
	for (const CheckInDayCfg &day : VadoZavu::TableMgr().GetTable<CheckInDayCfg>())
		if (day.GroupID == gid)
			last = std::max(last, day.Loop);
	return last;
}

std::vector<const CheckInDayCfg *> CheckInData::GetRewardConfigList(int gid, int loop) {
	// If the tables have loops 1 to 3, loop 5 gets the rows of loop 3, so later cycles repeat the
	// last one's rewards.
	const int rewardLoop = std::min(loop, GetLastRewardLoop(gid));
	std::vector<const CheckInDayCfg *> days;
	for (const CheckInDayCfg &day : VadoZavu::TableMgr().GetTable<CheckInDayCfg>())
		if (day.GroupID == gid && day.Loop == rewardLoop)
			days.push_back(&day);
	return days;
}

const CheckInDayCfg *CheckInData::GetRewardConfigByDay(int gid, int loop, int dayTime) {
	// The loop must match exactly here; it isn't brought down to the last one as in
	// GetRewardConfigList.
	for (const CheckInDayCfg &day : VadoZavu::TableMgr().GetTable<CheckInDayCfg>())
		if (day.GroupID == gid && day.Loop == loop && day.DayTime == dayTime)
			return &day;
	return nullptr;
}

}
