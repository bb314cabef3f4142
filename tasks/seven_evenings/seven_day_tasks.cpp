// The task manager's side of a new player's first seven times 24 hours: their countdown, their lists and their dot.
#include "data/player_system_unlock.h"
#include "tasks/rules/task_manager.h"

#include "framework/game.h"
#include "hub/city/city_presenter.h"
#include "player/profile/player_manager.h"
#include "player/time/time_manager.h"
#include "player/unlock/system_unlock_manager.h"
#include "tasks/seven_evenings/seven_day_gift.h"
#include "ui/ui_manager.h"

#include <algorithm>
#include <set>

using namespace JXLite;

namespace Main {
namespace {

using enum SubTaskType;

bool AreUnlocked() {
	return SystemUnlockManager::Ins().CheckSystemUnlock(SystemDefine::PlayerSystemUnlock::Task7Day);
}

void RefreshCityButton() {
	if (auto *city = VadoZavu::UIMgr().GetWindow<CityPresenter>())
		city->RefreshSevenDayBtnShow(true);
}

}

// The countdown

int TaskManager::SevenDaysPassed() {
	return static_cast<int>(PlayerManager::Ins().GetSevenTime().count() / SecondsPerDay);
}

void TaskManager::InitSevenDayTimer() {
	// _milliseconds holds whole seconds. With 601200 of the seven days' 604800 gone, 3600 are
	// left; once the time is up it becomes -1, which CheckSevenDay passes over.
	const int64_t left = Evenings * SecondsPerDay - PlayerManager::Ins().GetSevenTime().count();
	_milliseconds = left > 0 ? static_cast<int>(left) : -1;
}

void TaskManager::CheckSevenDay() {
	// Once the count has reached 0 this returns at once, so the end refreshes the button a single
	// time.
	if (_milliseconds < 1)
		return;
	_timer += Game::Current().engine.clock.UnscaledDelta();
	if (_timer < 1)
		return;
	// Taking off 1 instead of clearing keeps the fraction: 1.02 leaves 0.02. A frame of 3 seconds
	// is worked off at one second a call.
	_timer -= 1;
	if (--_milliseconds == 0)
		RefreshCityButton(); // tasks, marks and chests stay as they are
}

void TaskManager::CatchUpEvenings() {
	// If the days are over while the countdown still runs, as after a leap of the clock, this goes
	// on: the countdown becomes -1 and the button is refreshed.
	if (!AreUnlocked() || (SevenDaysPassed() >= Evenings && _milliseconds <= 0))
		return;
	InitSevenDayTimer();
	RefreshCityButton();
}

// The lists

void TaskManager::CreateSevenDayTask() {
	AddMissingEvenings(SevenDayTask);
	GetRewardState(SevenDayTask);
}

// Ids that the list already has are left alone, so a repeated call doesn't reset their progress.
void TaskManager::AddMissingEvenings(SubTaskType type) {
	for (const auto &[day, ids] : TaskTool::GetSevenTask())
		for (const int id : ids)
			if (!Find(type, id))
				Store(type, CreateTask(id, type));
}

// What has begun follows the tables; what hasn't stays empty.
void TaskManager::SevenDayDataCompatibility() {
	std::set<int> wanted;
	for (const auto &[day, ids] : TaskTool::GetSevenTask())
		wanted.insert(ids.begin(), ids.end());
	for (const SubTaskType type : {SevenDayTask, SevenDayWelfare}) {
		if (ListOf(type)->empty())
			continue;
		Tasks kept;
		for (const auto &[id, task] : *ListOf(type))
			if (wanted.contains(id))
				kept[id] = task;
		ListOf(type) = std::move(kept);
		AddMissingEvenings(type);
	}
	// Claims match chests by position, so a longer table gets default entries at the end and a
	// shorter one cuts them off there.
	if (!Data().SevenDayReward->empty())
		Data().SevenDayReward.Edit(
			[](auto &claims) { claims.resize(TaskTool::GetActivityRewards(SevenDayTask).size()); });
}

// A day past the last evening gets the last one's tasks. The day must be at least 1, since the
// table's keys count from 0.
std::vector<TaskItem> TaskManager::GetSevenDayTaskData(int day, SubTaskType type) {
	const std::vector<int> ids = TaskTool::GetSevenTask()[std::min(day, Evenings) - 1];
	std::vector<TaskItem> items;
	for (const auto &[id, task] : *ListOf(type))
		if (std::ranges::count(ids, id) > 0)
			items.push_back(TaskTool::GetTaskItemByData(task, type));
	TaskTool::SortForShow(items);
	return items;
}

// A finished task whose reward wasn't taken is listed too: IsReceive alone decides.
std::vector<int> TaskManager::GetSevenTaskUncompleted() {
	std::vector<int> ids;
	for (const auto &[id, task] : *Data().SevenDayTasks)
		if (task.IsReceive == 0)
			ids.push_back(id);
	return ids;
}

// SevenDayDataCompatibility skips empty lists, so it won't bring these tasks back.
void TaskManager::ClearSevenTask() {
	for (const SubTaskType type : {SevenDayTask, SevenDayWelfare})
		ListOf(type) = Tasks();
}

// Red dots

bool TaskManager::HasSevenDayClaim(int day, SubTaskType type) {
	// The day isn't capped here, so callers must keep it from 1 to Evenings.
	const std::vector<int> ids = TaskTool::GetSevenTask()[day - 1];
	return std::ranges::any_of(ids, [&](int id) {
		const NewTaskStruct *task = Find(type, id);
		return task && TaskTool::GetTaskState(*task) == TaskState::Completed;
	});
}

bool TaskManager::GetSevenDayDaysRedDot() {
	// After six whole days today is 7 and all seven are looked at; from 8 on the loop doesn't
	// start and the answer is false.
	const int today = SevenDaysPassed() + 1;
	for (int day = 1; day <= today && today <= Evenings; ++day)
		if (HasSevenDayClaim(day, SevenDayWelfare) || HasSevenDayClaim(day) || SevenDayGift::HasFreePack(day))
			return true;
	return false;
}

bool TaskManager::GetSevenDaRedDot() {
	if (!AreUnlocked())
		return false;
	// The days' check covers claims and free packs; waiting chests and packs not yet shown are
	// added here.
	if (GetSevenDayDaysRedDot() || std::ranges::count(GetChestStates(SevenDayTask), TaskBoxState::Available) > 0)
		return true;
	for (int day = 1; day <= std::min(SevenDaysPassed() + 1, Evenings); ++day)
		if (SevenDayGift::IsUnseen(day))
			return true;
	return false;
}

}
