#pragma once

#include <functional>
#include <vector>

#include "engine/tween/tweens.h"
#include "tasks/rules/task_tool.h"
#include "ui/pane.h"

namespace engine::ui {
class List;
}

namespace Main {

// The rows of a task window, made of "TaskRow". A tap claims its task or follows it. Rows are not filled anew after a
// claim: the claimed one slides out and comes back as the last.
class TaskList {
public:
	using OnClaimed = std::function<void(const TaskItem &task, JXLite::Pane row)>;

	TaskList(engine::ui::List &list, OnClaimed onClaimed);

	void Show(SubTaskType type, std::vector<TaskItem> tasks);
	void ShowListAnim(SubTaskType type, std::vector<TaskItem> tasks); // the old rows leave, the new ones pop in

private:
	void Fill(JXLite::Pane row, SubTaskType type, const TaskItem &task);
	void OnTap(JXLite::Pane row, SubTaskType type, TaskItem task);
	void TaskAnimation(engine::ui::Component &row);
	void CloseGap(engine::ui::Component &row);
	engine::Tween Animate(double seconds, std::function<void(float share)> apply,
						  engine::EaseType ease = engine::EaseType::QuadOut);
	void Rest();

	engine::ui::List &_list;
	OnClaimed _onClaimed;
	double _lastTap; // unscaled seconds
};

}
