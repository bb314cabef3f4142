/*
 * Keeps a tally over the days of how often each task was set and how often met. EndDay reads the
 * task lists while they still show that day's state and passes each entry to Note; Print and
 * Hopeless then read the sums.
 */
#include "bench/weeks/task_book.h"

#include "tasks/rules/task_manager.h"

using namespace Main;

namespace weeks {
namespace {

constexpr int DaysAWeek = 7;
// Titles begin with this word, and Hopeless knows the single tasks by it. The chests' titles begin
// with "Seven", so they are judged.
constexpr std::string_view Evening = "Evening";

}

void TaskBook::EndDay(int day) {
	TaskManager &tasks = TaskManager::Ins();
	const auto note = [this](std::string_view list, const std::vector<TaskItem> &items) {
		for (const TaskItem &task : items)
			Note(task.TaskId, fmt::format("{}: {}", list, task.Title), task.State != TaskState::Skip);
	};
	note("Day", tasks.GetPeriodicTaskData(SubTaskType::DailyTask));
	// Days count from 1, so weeks close on days 7, 14 and so on: 28 days set a weekly task four
	// times.
	if (day % DaysAWeek == 0)
		note("Week", tasks.GetPeriodicTaskData(SubTaskType::WeeklyTask));
	if (day != TaskManager::Evenings)
		return;
	for (int evening = 1; evening <= TaskManager::Evenings; ++evening)
		note(fmt::format("{} {}", Evening, evening), tasks.GetSevenDayTaskData(evening));
	const std::vector<TaskBoxState> states = tasks.GetChestStates(SubTaskType::SevenDayTask);
	// States and chests are matched by place alone, so both lists must have the same order.
	for (size_t place = 0; const TaskChest &chest : TaskTool::GetActivityRewards(SubTaskType::SevenDayTask))
		Note(chest.bag, fmt::format("Seven evenings: the chest for {} marks", chest.threshold),
			 states[place++] == TaskBoxState::Opened);
}

void TaskBook::Note(int id, const std::string &title, bool isMet) {
	Record &record = _records[id];
	record.title = title;
	record.met += isMet;
	++record.set;
}

void TaskBook::Print() const {
	fmt::print("\n| Task | Met | Of |\n|---|---|---|\n");
	for (const auto &[id, record] : _records)
		fmt::print("| {} | {} | {} |\n", record.title, record.met, record.set);
}

// A task of the seven evenings has one try, and luck may spoil it; their chests leave room for that.
std::vector<std::string> TaskBook::Hopeless() const {
	std::vector<std::string> titles;
	// Half isn't enough: 14 of 28 is hopeless, 15 is not, and a chest left shut is 0 of 1.
	for (const auto &[id, record] : _records)
		if (2 * record.met <= record.set && !record.title.starts_with(Evening))
			titles.push_back(record.title);
	return titles;
}

}
