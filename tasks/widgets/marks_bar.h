#pragma once

#include <functional>
#include <vector>

#include "tasks/rules/task_tool.h"
#include "ui/pane.h"

namespace Main {

// The marks that a list's tasks have paid, on a bar with the chests that they open: the layout's "MarksBar". The bar
// only grows, faster with every frame.
class MarksBar {
public:
	static constexpr std::string_view ChestButton = "Button_Reward_Box";

	struct Place {
		float share = 0; // of the bar's length
		engine::Vec2 offset{0, 0};
		float scale = 1;
	};

	explicit MarksBar(JXLite::Pane window);

	void Reset() { _isFirst = true; } // the next value is shown at once
	void SetProgressValue(SubTaskType type, float share);
	void UpdateProgress();

	// A tap on a chest that isn't due tells what is in it.
	void SetActivityBox(SubTaskType type, const std::function<Place(int index)> &placeOf,
						const std::function<void(int index)> &claim);
	engine::Vec2 GetBoxPos(int index) const; // these two in the root
	engine::Vec2 IconPos() const;

private:
	void ShowBoxReward(int index, const TaskChest &chest, TaskBoxState state);

	JXLite::Pane _pane;
	std::vector<engine::ui::Component *> _boxList;	   // the pane's
	float _width = 0, _target = 0, _progressSpeed = 1; // in units of the root, and units a frame
	bool _isFirst = true;
};

}
