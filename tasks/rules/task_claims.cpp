// Paying tasks, and the chests that their marks open.
#include "tasks/rules/task_manager.h"

#include "data/event_ids.h"
#include "data/event_messages.h"
#include "data/tables/shared_rows.h"
#include "data/tables/table_manager.h"
#include "data/tables/task_rows.h"
#include "engine/ui/list.h"
#include "framework/va_dozavu.h"
#include "player/items/sim_data_manager.h"
#include "player/rewards/reward_display.h"
#include "player/rewards/show_reward.h"
#include "player/sound/sound_manager.h"
#include "services/analytics/ta_sdk.h"

#include <algorithm>

using namespace JXLite;
using Main::SystemDefine::ShowRewardType;

namespace Main {
namespace {

// Tasks and chests both pay through here, so both are logged under the same reason. `starts` holds
// one point for each entry of `rewards`.
void Pay(const std::vector<RewardShow> &rewards, std::vector<engine::Vec2> starts,
		 ShowRewardType look = ShowRewardType::FlyAnim) {
	SimTools::ShowReward({.Type = look,
						  .RewardDic = RewardTools::RewardShowList2CommonItemDict(rewards),
						  .PosList = std::move(starts),
						  .IsFly = true,
						  .IsUpSpring = true,
						  .IsAddRwd = true},
						 TAEvents::NewResChangeReason::TaskRewardReceive, true);
}

// Gives as many points as there are rewards, or none without a source. When a list has fewer rows
// than that, the rest start from the middle of the list: 3 rewards over 2 rows give two cell
// centres and then the list's own.
std::vector<engine::Vec2> StartsOn(const engine::ui::Element *source, size_t rewards) {
	std::vector<engine::Vec2> starts;
	const auto *cells = dynamic_cast<const engine::ui::List *>(source);
	for (int place = 0; source && starts.size() < rewards; ++place) {
		const engine::ui::Element *cell = cells && place < cells->Count() ? cells->FindRow(place) : source;
		starts.push_back(cell->RootArea().Center());
	}
	return starts;
}

}

// The answer rests on the state read before paying, so it is true for the tap that claims. A
// completed welfare task also answers true, but nothing is paid for it here.
bool TaskManager::TaskBtnClick(SubTaskType type, int taskId, const engine::ui::Element *source) {
	const NewTaskStruct *task = Find(type, taskId);
	if (!task)
		return false;
	const TaskState state = TaskTool::GetTaskState(*task);
	if (state == TaskState::Skip)
		TaskTool::Skip(taskId, type);
	else if (state == TaskState::Completed && type != SubTaskType::SevenDayWelfare)
		ReceiveTask(type, *task, source);
	return state == TaskState::Completed;
}

// Takes the task by value: the copy gets the claimed flag and is then stored over the entry that
// it came from.
void TaskManager::ReceiveTask(SubTaskType type, NewTaskStruct task, const engine::ui::Element *source) {
	SoundManager::Ins().PlayEft(SystemDefine::SoundNameDefine::OrderCompleted);
	if (IsPeriodic(type) || type == SubTaskType::SevenDayTask) {
		const std::vector<RewardShow> rewards = TaskTool::GetTaskReward(type, task.TaskID);
		Pay(rewards, StartsOn(source, rewards.size()));
		// Forgets the remembered roll of a seven-day task's bag, so that the next Preview of that
		// bag rolls anew. It has to come after the rewards were read. Periodic tasks have no such
		// row.
		if (const TaskSevenDayCfg *row = IsPeriodic(type) ? nullptr : TaskTool::GetSevenTaskCfg(task.TaskID))
			_rolls.erase(row->TaskDrop);
		// Stored before the event goes out, so that a listener that reads the state finds the task
		// claimed.
		task.IsReceive = 1;
		Store(type, task);
		VadoZavu::EventMgr().SendMessage(EventConfig::OnTaskRedPointEvent);
	}
	TASDK::Track(TAEvents::CompleteTask, TAParams::CompleteTask{.task_id = task.TaskID}, true);
	Struct::OnTaskDataRefresh message;
	message.Type = type;
	VadoZavu::EventMgr().SendMessage(EventConfig::OnTaskDataChanged, message);
}

// The roll is kept until a claim erases it, in memory only. It is kept by bag, so two places that
// show the same bag show the same roll. Callers get a copy, which outlives the erasing.
std::vector<RewardShow> TaskManager::Preview(int bag) {
	if (!_rolls.contains(bag))
		_rolls[bag] = RewardTools::RollOnce(bag);
	return _rolls[bag];
}

// Chests

// One flag for each chest at least, also when the table has gained some.
const MainTaskData::Claims &TaskManager::GetRewardState(SubTaskType type) {
	// Only ever grows: 3 flags and 5 chests add two unclaimed ones, and the first three stay as
	// they are.
	if (const size_t chests = TaskTool::GetActivityRewards(type).size(); ClaimsOf(type)->size() < chests)
		ClaimsOf(type).Edit([chests](auto &claims) { claims.resize(chests); });
	return ClaimsOf(type);
}

// The flag is looked up by the number of states made so far, which is the place of the current
// chest. A claimed chest stays opened whatever the marks. With thresholds 20, 40 and 60, 45 marks
// and the first one claimed, the answer is Opened, Available, Deficiency; marks equal to the
// threshold are enough.
std::vector<TaskBoxState> TaskManager::GetChestStates(SubTaskType type) {
	const MainTaskData::Claims &claims = GetRewardState(type);
	const int marks = SimDataManager::Ins().GetResItemNum(TaskTool::MarksOf(type));
	std::vector<TaskBoxState> states;
	for (const TaskChest &chest : TaskTool::GetActivityRewards(type))
		states.push_back(claims[states.size()]	   ? TaskBoxState::Opened
						 : marks < chest.threshold ? TaskBoxState::Deficiency
												   : TaskBoxState::Available);
	return states;
}

// `index` counts from 0, and at() throws beyond the last chest; analytics counts the stages from
// 1. A type other than daily is booked as weekly.
void TaskManager::GetPeriodicReward(SubTaskType type, engine::Vec2 pos, int index, std::string_view pkgName,
									std::string_view key) {
	const bool isDaily = type == SubTaskType::DailyTask;
	GetReward(TaskTool::GetActivityRewards(type).at(static_cast<size_t>(index)).bag, pos, pkgName, key);
	isDaily ? Data().RefreshDailyReward(index, true) : Data().RefreshWeeklyReward(index, true);
	TASDK::Track(TAEvents::CompleteActivityReward,
				 TAParams::CompleteActivityReward{.activ_stage = index + 1, .activ_type = isDaily ? "day" : "week"},
				 true);
}

void TaskManager::GetSevenDayReward(engine::Vec2 pos, int index, std::string_view pkgName, std::string_view key) {
	GetReward(TaskTool::GetActivityRewards(SubTaskType::SevenDayTask).at(static_cast<size_t>(index)).bag, pos, pkgName,
			  key);
	Data().RefreshSevenDayReward(index, true);
	VadoZavu::EventMgr().SendMessage(EventConfig::OnTaskRedPointEvent);
}

// Pays what Preview showed, then erases the roll so that the bag's next payment is a new one. The
// rewards pop up in a window if the table lists this button by both names, and otherwise fly, all
// of them from `pos`.
void TaskManager::GetReward(int bag, engine::Vec2 pos, std::string_view pkgName, std::string_view key) {
	const bool isListed = !pkgName.empty() && !key.empty() &&
						  std::ranges::any_of(VadoZavu::TableMgr().GetTable<RewardPopTableCfg>(),
											  [&](const auto &row) { return row.Win == pkgName && row.Child == key; });
	const std::vector<RewardShow> rewards = Preview(bag);
	_rolls.erase(bag);
	Pay(rewards, std::vector(rewards.size(), pos), isListed ? ShowRewardType::PopWin : ShowRewardType::FlyAnim);
}

}
