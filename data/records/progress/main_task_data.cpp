/*
 * Swaps the main task's id and list together, and overwrites single tasks or claim flags in the
 * family passed in, leaving the record untouched when the entry doesn't exist.
 */
#include "data/records/progress/main_task_data.h"

#include "framework/jxlite_log.h"

using namespace JXLite;

namespace Main {

void MainTaskData::MainTaskRefresh(int mainTaskID, Tasks tasks) {
	MainTaskID = mainTaskID;
	MainTasks = std::move(tasks);
}

void MainTaskData::Replace(Property<Tasks> &family, int taskID, const NewTaskStruct &task) {
	if (!family->contains(taskID)) {
		// Compares addresses, not contents: the family is recognised by which member was passed,
		// so a copy would log under the default key.
		const bool isOfActivity = &family == &RichTempleTasks || &family == &CarnivalTasks;
		Debugger::LogError(isOfActivity ? LogKey::DEV5 : LogKey::DEFAULT, "不包含ID为", taskID, "的任务");
		return;
	}
	family.Edit([&](Tasks &tasks) { tasks[taskID] = task; });
}

void MainTaskData::SetClaim(Property<Claims> &family, int index, bool state, std::string_view caller) {
	if (index < 0 || index >= std::ssize(*family)) {
		JXLiteLog::LogError(caller, " index out of bounds ! ");
		return;
	}
	family.Edit([&](Claims &claims) { claims[index] = state; });
}

}
