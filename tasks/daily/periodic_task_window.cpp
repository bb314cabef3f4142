#include "tasks/daily/periodic_task_window.h"

#include "data/event_ids.h"
#include "engine/ui/list.h"
#include "player/items/sim_data_manager.h"
#include "player/language/language_manager.h"
#include "player/time/time_tools.h"
#include "tasks/rules/task_manager.h"

using namespace JXLite;

namespace Main {
namespace {

std::string TaskText(std::string_view key) {
	return LanguageManager::Ins().GetTaskString(key);
}

float ShareOf(int marks, const std::vector<TaskChest> &chests) {
	const int full = chests.empty() ? 0 : chests.back().threshold;
	return full > 0 ? static_cast<float>(marks) / static_cast<float>(full) : 0;
}

}

void PeriodicTaskPresenter::OnCreated() {
	_tasks.emplace(Child<engine::ui::List>("list_periodic"), [](const TaskItem &, Pane) {});
	_marks.emplace(*this);
	CloseOnceOpen({"btn_close", "btn_mask"});
}

void PeriodicTaskPresenter::OnOpened(const Args &) {
	Listen(EventConfig::OnTaskDataChanged, [this] { TaskViewRefresh(false); });
	Listen(EventConfig::DailyChange, [this] { TaskViewRefresh(true); });
	SwitchTag(SubTaskType::DailyTask);
}

void PeriodicTaskPresenter::OnSecond() {
	const int seconds = std::max(TimeManager::GetSeconds2NextDay() - 1, 0);
	const int daysToMonday = 6 - TimeManager::DayOfWeek(TimeManager::Today());
	const std::string left =
		_curType == SubTaskType::WeeklyTask && daysToMonday > 1
			? engine::FormatText(TaskText("Task_Complex_2007"), daysToMonday, seconds / SecondsPerHour)
			: CommonTools::Time2String(seconds);
	SetText("text_timer", TaskText("Task_Complex_2006") + left);
}

void PeriodicTaskPresenter::SwitchTag(SubTaskType type) {
	_curType = type;
	_marks->Reset();
	TaskViewRefresh(true);
}

void PeriodicTaskPresenter::TaskViewRefresh(bool refreshTask) {
	const int marks = SimDataManager::Ins().GetResItemNum(TaskTool::MarksOf(_curType));
	SetText("text_title", TaskText(_curType == SubTaskType::DailyTask ? "Task_Complex_2001" : "Task_Complex_2002"));
	_marks->SetProgressValue(_curType, ShareOf(marks, TaskTool::GetActivityRewards(_curType)));
	if (refreshTask)
		_tasks->Show(_curType, TaskManager::Ins().GetPeriodicTaskData(_curType));
}

void PeriodicTaskPresenter::SetActivityBox() {
	const std::vector<TaskChest> chests = TaskTool::GetActivityRewards(_curType);
	const auto placeOf = [&](int index) {
		return MarksBar::Place{.share = ShareOf(chests[static_cast<size_t>(index)].threshold, chests),
							   .offset = {0, -20}};
	};
	_marks->SetActivityBox(_curType, placeOf, [this](int) { GetActivityReward(); });
}

// One tap opens all that are due.
void PeriodicTaskPresenter::GetActivityReward() {
	int index = 0;
	for (const TaskBoxState state : TaskManager::Ins().GetChestStates(_curType)) {
		if (state == TaskBoxState::Available)
			TaskManager::Ins().GetPeriodicReward(_curType, _marks->GetBoxPos(index), index, PackageName(),
												 MarksBar::ChestButton);
		++index;
	}
	SetActivityBox();
}

}
