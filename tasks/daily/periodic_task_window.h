#pragma once

#include <optional>

#include "tasks/widgets/marks_bar.h"
#include "tasks/widgets/task_list.h"
#include "ui/base_presenter.h"

namespace Main {

// Today's tasks, and the time until the next ones. It could show the week's as well, and chests for the marks of
// either, but no button leads to those.
class PeriodicTaskPresenter : public JXLite::Window<> {
public:
	PeriodicTaskPresenter() : Window("TaskPeriodicWin", JXLite::UILayer::PopWin, JXLite::CacheTime::Max) {}

	void OnCreated() override;
	void OnOpened(const JXLite::Args &) override;
	void OnUpdate(float) override { _marks->UpdateProgress(); }
	void OnSecond() override;

	void SwitchTag(SubTaskType type);
	void SetActivityBox();

private:
	void TaskViewRefresh(bool refreshTask);
	void GetActivityReward();

	std::optional<TaskList> _tasks;
	std::optional<MarksBar> _marks;
	SubTaskType _curType = SubTaskType::DailyTask;
};

}
