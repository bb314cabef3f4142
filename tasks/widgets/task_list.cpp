/*
 * Fills a list of tasks and plays the movements around a claim and a change of list. Show gives
 * the tasks to the list's render callback, which fills each row when it is drawn. A tap that
 * claims a task tells the owner first, then slides the row out, closes the gap and lets the row
 * pop up at the end. The tweens belong to the list, so Rest can stop them together and put the
 * rows back before the next movement.
 */
#include "tasks/widgets/task_list.h"

#include "data/task_type.h"
#include "engine/app/engine.h"
#include "engine/ui/list.h"
#include "framework/game.h"
#include "player/language/language_manager.h"
#include "player/rewards/reward_display.h"
#include "tasks/rules/task_manager.h"

#include <algorithm>

using namespace JXLite;
using engine::ui::Component;

namespace Main {
namespace {

// Sliding out, closing the gap and popping up take 0.2 + 0.2 + 0.1 = 0.5 seconds.
constexpr double TapPauseSeconds = 0.6; // longer than a claim's whole animation
constexpr double SlideSeconds = 0.2, PopSeconds = 0.1, BlankSeconds = 0.1, PopStaggerSeconds = 0.05;
constexpr int PoppingRows = 5;
constexpr float SlideDistance = 1080;

double Now() {
	return Game::Current().engine.clock.Now(engine::TimeKind::Unscaled);
}

void ShowState(Pane row, const TaskItem &task) {
	constexpr int lockedPage = 3;
	// The button's pages follow the states, one lower; a locked task shows page 3 whatever its
	// state.
	row.SetPage("btn_task/state", task.IsUnlock ? static_cast<int>(task.State) - 1 : lockedPage);
	row.SetVisible("loader_mask", task.State == TaskState::Receive || !task.IsUnlock);
	row.SetVisible("group_progress", task.State != TaskState::Receive);
}

}

// Starting from now means that taps in the first 0.6 seconds of the list's life are ignored.
TaskList::TaskList(engine::ui::List &list, OnClaimed onClaimed)
	: _list(list), _onClaimed(std::move(onClaimed)), _lastTap(Now()) {}

void TaskList::Show(SubTaskType type, std::vector<TaskItem> tasks) {
	Rest();
	// Counted here because the tasks are moved into the callback next, which keeps them for rows
	// drawn later.
	const int count = static_cast<int>(tasks.size());
	_list.render = [this, type, tasks = std::move(tasks)](int index, Component &row) {
		Fill(row, type, tasks.at(static_cast<size_t>(index)));
	};
	_list.SetCount(count);
	if (count > 0)
		_list.ScrollToRow(0);
}

void TaskList::Fill(Pane row, SubTaskType type, const TaskItem &task) {
	std::string done = TaskTool::GetProgress(task.Kind, task.Progress);
	if (!TaskManager::IsPeriodic(type) && task.Progress < task.MaxProgress)
		done = "[color=#FE1612]" + done + "[/color]";
	row.SetPage("state", task.Kind == TaskType::AllPeriodTask);
	row.SetText("text_des", task.Title);
	row.SetText("text_progress", done + "/" + TaskTool::GetProgress(task.Kind, task.MaxProgress));
	// Progress 7 of 5 fills the bar as 5 of 5, and a task without a goal shows as 1 of 1, never
	// dividing by zero.
	row.SetBar("loader_progress", task.MaxProgress > 0 ? std::min(task.Progress, task.MaxProgress) : 1,
			   std::max(task.MaxProgress, 1));
	row.SetText("text_lock", LanguageManager::Ins().GetTaskString("Task_Unlock"));
	RewardTools::SetRewardList(row, "list_reward", task.RewardList);
	ShowState(row, task);
	row.OnClick("btn_task", [this, row, type, task] { OnTap(row, type, task); });
}

void TaskList::OnTap(Pane row, SubTaskType type, TaskItem task) {
	using engine::ui::QuickTaps;
	const double pause = Now() - _lastTap;
	// "Go" slides under a finger that claims one task after the other.
	const bool isStray =
		task.State == TaskState::Skip && _list.GetRoot().GetQuickTaps().IsRepeated() && pause < QuickTaps::LongestHaste;
	if (isStray || pause < TapPauseSeconds)
		return;
	// Set before the manager answers, so a refused tap starts the pause as well.
	_lastTap = Now();
	if (!TaskManager::Ins().TaskBtnClick(type, task.TaskId, &row.Child("list_reward")))
		return;
	// The owner is told while the row still stands in place, since it reads the positions of the
	// reward cells. The state is then changed in this call's own copy.
	_onClaimed(task, row);
	task.State = TaskState::Receive;
	ShowState(row, task);
	TaskAnimation(row.Content());
}

// Movements

void TaskList::TaskAnimation(Component &row) {
	Rest();
	Animate(SlideSeconds, [&row](float share) { row.motion.offset.x = -SlideDistance * share; }).OnDone([this, &row] {
		CloseGap(row);
	});
}

void TaskList::CloseGap(Component &row) {
	const int next = _list.IndexOf(row) + 1;
	// The distance to the next row is what the later rows move up by; the last row leaves no gap,
	// so 0 will do.
	const float pitch = next < _list.Count() ? _list.FindRow(next)->Y() - row.Y() : 0;
	Animate(SlideSeconds, [this, next, pitch](float share) {
		for (int later = next; later < _list.Count(); ++later)
			_list.FindRow(later)->motion.offset.y = -pitch * share;
	}).OnDone([this, &row] {
		// Once the row is at the end, the others really stand where the offsets had carried them,
		// so Rest clears these. The scale is set to 0 after Rest, which would undo it, and keeps
		// the row hidden until it pops up.
		_list.MoveChild(row, _list.Count() - 1);
		Rest();
		row.motion.scale = {0, 0};
		Animate(PopSeconds, [&row](float share) { row.motion.scale = {share, share}; });
	});
}

void TaskList::ShowListAnim(SubTaskType type, std::vector<TaskItem> tasks) {
	constexpr double leaveSeconds = SlideSeconds + BlankSeconds,
					 enterSeconds = PopSeconds + PopStaggerSeconds * (PoppingRows - 1);
	const auto leave = [this](float share) {
		// Leaving lasts 0.3 seconds, but the rows are out after 0.2 and the rest stays blank.
		// Halfway, way is 0.75, and its square puts them at 607.5 of 1080, so they speed up.
		const auto way = static_cast<float>(std::min(share * leaveSeconds / SlideSeconds, 1.0));
		for (const auto &row : _list.Children())
			row->motion.offset.x = SlideDistance * way * way;
	};
	const auto enter = [this](float share) {
		for (int index = 0; index < std::min(_list.Count(), PoppingRows); ++index) {
			// Each row starts 0.05 seconds after the one above: the third begins at 0.1 and is
			// full at 0.2.
			const auto grown = static_cast<float>(
				std::clamp((share * enterSeconds - index * PopStaggerSeconds) / PopSeconds, 0.0, 1.0));
			_list.FindRow(index)->motion = {.scale = engine::Vec2(std::lerp(0.5f, 1.0f, grown)), .alpha = grown};
		}
	};
	Rest();
	// Must follow Rest, which lets touches in again. The Rest inside Show ends the lock when the
	// new rows arrive.
	_list.SetTouchable(false);
	Animate(leaveSeconds, leave, engine::EaseType::Linear).OnDone([this, type, enter, tasks = std::move(tasks)] {
		Show(type, tasks);
		// Hides the first rows at once, or they could be seen at full size before the tween's
		// first step.
		enter(0);
		Animate(enterSeconds, enter, engine::EaseType::Linear);
	});
}

// Running under _list is what lets Rest find the tween; unscaled time keeps it going when the
// game's time is slowed or stopped.
engine::Tween TaskList::Animate(double seconds, std::function<void(float)> apply, engine::EaseType ease) {
	return Game::Current().engine.tweens.Run(_list, seconds, std::move(apply),
											 {.ease = ease, .time = engine::TimeKind::Unscaled});
}

void TaskList::Rest() {
	Game::Current().engine.tweens.KillAllOf(_list);
	_list.SetTouchable(true);
	for (const auto &row : _list.Children())
		row->motion = {};
}

}
