/*
 * Draws the marks bar with its chests and lets a tap either claim a chest or show what is in it.
 * SetProgressValue sets the width to reach, and UpdateProgress moves the bar towards it step by
 * step. SetActivityBox makes the chest buttons, places them and binds their taps to the state of
 * that moment, so it has to be called again after a claim. GetBoxPos serves both the tip and
 * callers that need a chest's place.
 */
#include "tasks/widgets/marks_bar.h"

#include "engine/ui/root.h"
#include "player/items/sim_data_manager.h"
#include "player/rewards/reward_display.h"
#include "player/sound/sound_manager.h"
#include "tasks/rules/task_manager.h"
#include "ui/common/pop_up_tools.h"

#include <algorithm>

using namespace JXLite;
using engine::Vec2;
using engine::ui::Component;

namespace Main {
namespace {

constexpr float SpeedGain = 0.5f, TipDistance = 160;

void FillChest(Pane box, const TaskChest &chest, TaskBoxState state, bool isLast) {
	const std::vector<RewardShow> content = TaskManager::Ins().Preview(chest.bag);
	// An item chest without content falls back to the picture of a box.
	const bool showsItem = chest.icon == 1 && !content.empty();
	const char *lid = state == TaskBoxState::Opened ? "open" : state == TaskBoxState::Available ? "on" : "close";
	box.SetText("title", std::to_string(chest.threshold));
	box.SetIcon("icon", fmt::format("ui://Common/{}_{}", isLast ? "box05" : "box02", lid));
	box.SetVisible("icon", !showsItem);
	box.SetVisible("reward", showsItem);
	box.SetVisible("loader_receive", showsItem && state == TaskBoxState::Opened);
	box.SetVisible("light", state == TaskBoxState::Available);
	if (showsItem) {
		RewardShow prize = content.front();
		prize.ShowLight = isLast;
		RewardTools::SetRewardLabel(box.Inside("reward"), prize, false);
	}
	// Buttons are used again for other states, so a chest that no longer waits must have its
	// endless shaking stopped.
	if (state == TaskBoxState::Available)
		box.Transition("shake").Play(nullptr, engine::ui::Transition::ForEver);
	else
		box.Transition("shake").Rewind();
}

}

MarksBar::MarksBar(Pane window) : _pane(window.Inside("marks")) {
	// A press anywhere in the window puts the tip away. The handler holds its own copy of the
	// pane, not the bar.
	window.Content().onPress.Set([pane = _pane] { pane.SetVisible("comp_box_reward", false); });
}

void MarksBar::SetProgressValue(SubTaskType type, float share) {
	const int marks = TaskTool::MarksOf(type);
	_pane.SetIcon("loader_active", RewardTools::IconOf(marks));
	_pane.SetText("text_activity", std::to_string(SimDataManager::Ins().GetResItemNum(marks)));
	// On a bar 600 wide a share of 0.5 aims at 300; shares above 1 stop at the full width. The
	// first value is taken over at once, later ones are left to UpdateProgress.
	_target = _pane.Child("loader_progress").Width() * std::min(share, 1.0f);
	_progressSpeed = 1;
	if (std::exchange(_isFirst, false))
		_width = _target;
	_pane.SetBar("loader_progress", _width, _pane.Child("loader_progress").Width());
}

void MarksBar::UpdateProgress() {
	if (_width >= _target)
		return;
	// The steps are 1, 1.5, 2 and so on, so four frames cover 7 units; the last step is cut to end
	// on the target.
	_width = std::min(_width + _progressSpeed, _target);
	_progressSpeed += SpeedGain;
	_pane.SetBar("loader_progress", _width, _pane.Child("loader_progress").Width());
}

void MarksBar::SetActivityBox(SubTaskType type, const std::function<Place(int)> &placeOf,
							  const std::function<void(int)> &claim) {
	const std::vector<TaskChest> chests = TaskTool::GetActivityRewards(type);
	const std::vector<TaskBoxState> states = TaskManager::Ins().GetChestStates(type);
	Component &line = _pane.Child<Component>("chests");
	// Buttons are only ever added. If a list has fewer chests, the spare ones are hidden below and
	// wait for later use.
	while (_boxList.size() < chests.size()) {
		_boxList.push_back(&line.Add(line.GetRoot().GetLayouts().Create("Common", ChestButton)));
		_boxList.back()->name = fmt::format("box{}", _boxList.size() - 1);
	}
	for (size_t at = 0; at < _boxList.size(); ++at) {
		Component &box = *_boxList[at];
		box.SetVisible(at < chests.size());
		if (at >= chests.size())
			continue;
		const int index = static_cast<int>(at);
		const Place place = placeOf(index);
		box.SetPosition(Vec2(line.Width() * place.share, line.Height() / 2) + place.offset - box.Size() / 2.0f);
		box.SetScale(place.scale);
		FillChest(box, chests[at], states[at], at + 1 == chests.size());
		// The handler keeps this bar's address, so the bar must not be moved or destroyed while
		// its buttons can be tapped.
		box.onClick.Set([this, index, claim, chest = chests[at], state = states[at]] {
			if (state != TaskBoxState::Available)
				return ShowBoxReward(index, chest, state);
			SoundManager::Ins().PlayEft(SystemDefine::SoundNameDefine::OrderCompleted);
			claim(index);
		});
	}
}

void MarksBar::ShowBoxReward(int index, const TaskChest &chest, TaskBoxState state) {
	std::vector<RewardShow> content = TaskManager::Ins().Preview(chest.bag);
	if (chest.icon != 0)
		return PopUpTools::ShowPopUp(content.empty() ? 0 : content.front().Id, 1);
	for (RewardShow &reward : content)
		reward.Selected = state == TaskBoxState::Opened;
	RewardTools::SetRewardList(_pane, "list_box_reward", content, false);

	engine::ui::Element &tip = _pane.Child("comp_box_reward");
	tip.SetVisible(true);
	Vec2 corner = _pane.Content().FromRoot(GetBoxPos(index)) - tip.Size() / 2.0f;
	// A tip 400 wide over a chest at 900 in a pane of 1000 would start at 700 and is pulled back
	// to 600. The lower limit comes last, so a tip wider than the pane starts at 0.
	corner.x = std::max(std::min(corner.x, _pane.Content().Width() - tip.Width()), 0.0f);
	corner.y += index % 2 == 0 ? -TipDistance : TipDistance;
	tip.SetPosition(corner);
}

Vec2 MarksBar::GetBoxPos(int index) const {
	// Throws for a chest that SetActivityBox hasn't made yet.
	const Component &box = *_boxList.at(static_cast<size_t>(index));
	return box.RootArea().Center();
}

Vec2 MarksBar::IconPos() const {
	const engine::ui::Element &icon = _pane.Child("loader_active");
	return icon.RootArea().Center();
}

}
