#pragma once

#include <optional>

#include "player/rewards/reward_offers.h"
#include "tasks/widgets/marks_bar.h"
#include "tasks/widgets/task_list.h"
#include "ui/base_presenter.h"

namespace Main {

// The seven evenings: the festival's marks with their chests, a button for each evening, and for the chosen one its
// tasks or its pack.
class SevenDayTaskPresenter : public JXLite::Window<> {
public:
	SevenDayTaskPresenter() : Window("SevenDayTaskWin", JXLite::UILayer::PopWin, JXLite::CacheTime::Max) {}

	void OnCreated() override;
	void OnOpened(const JXLite::Args &) override;
	void OnUpdate(float seconds) override;
	void OnSecond() override;
	void OnClosed() override;

	void UpdateGift(); // a pack was bought

	// How full the bar is: every chest owns an equal share of it, whatever its threshold.
	static float GetBoxProgress(const std::vector<TaskChest> &chests, int marks);

private:
	enum class Page { Tasks, Gift };
	static constexpr float SwitchPauseSeconds = 0.5f;

	void SetUnlock();
	void InitSwitch();
	void ClickSwitchBtn(int day, Page page);
	void ShowPage(int day, Page page, bool isAnim);
	void RefreshRed();

	void OnTaskClaimed(const TaskItem &task, Pane row);
	void RefreshMarks();
	void ClickBox(int index);

	void SetGift();
	void UpdateGiftCountDown();

	std::optional<TaskList> _tasks;
	std::optional<MarksBar> _marks;
	std::optional<GiftStruct> _curGift;
	int _day = 1, _unlockDays = 1; // the chosen one, and the last that is open
	Page _page = Page::Tasks;
	float _tagTimer = SwitchPauseSeconds; // since the last switch
};

}
