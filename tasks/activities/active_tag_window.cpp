/*
 * Shows the running activities of the tapped group as tabs, with the window of one of them open.
 * Opening sorts the tabs and picks the first through OnClickItem, the way a tap does: it marks the
 * tab, refills the list, slides the light there and enters the activity. RefreshView only redraws,
 * so others may call it without switching tabs.
 */
#include "tasks/activities/active_tag_window.h"

#include "data/ui_paths.h"
#include "engine/ui/list.h"
#include "framework/game.h"
#include "player/language/language_manager.h"

#include <algorithm>

using namespace JXLite;

namespace Main {

void ActiveTagPresenter::OnOpened(const Args &) {
	const OperationActivityManager &activities = OperationActivityManager::Ins();
	// Kept for OnClosed, since another tap may change ClickGroupId meanwhile.
	_groupId = activities.ClickGroupId;
	const ActivityShow *group = activities.GetActivityWithGroupId(_groupId);
	_tabs = group ? group->ActivityTypes : std::vector<EActivityType>();
	std::erase_if(_tabs, [&](EActivityType type) { return activities.GetRemainTimeWithType(type) < 1; });
	if (_tabs.empty())
		return Close();
	std::ranges::stable_sort(_tabs, {}, [&](EActivityType type) { return activities.GetSortWithType(type); });
	OnClickItem(_tabs.front());
}

void ActiveTagPresenter::RefreshView() {
	FillList("list", _tabs.size(), [this](int index, Pane tab) {
		const EActivityType type = _tabs[static_cast<size_t>(index)];
		const OperationActivityManager &activities = OperationActivityManager::Ins();
		const ActivityInfo info = activities.GetActivityInfo(type);
		tab.SetPage("selected", type == _curType);
		tab.SetPage("state", activities.GetBtnStateWithType(type) == SystemDefine::BtnState::ShowRedPonit);
		tab.SetIcon("icon", std::string(CommonDefine::PathDF::City) + info.Icon);
		tab.SetText("title", Tr(info.Title));
		tab.Content().onClick.Set([this, type] { OnClickItem(type); });
	});
}

void ActiveTagPresenter::OnClickItem(EActivityType type) {
	constexpr double slideSeconds = 0.2;
	_curType = type;
	RefreshView();

	const auto &list = Child<engine::ui::List>("list");
	// Looked up after the refill. A row's X counts from the list: a list at 40 and a row at 120
	// put the light at 160.
	const float x = list.X() + list.FindRow(static_cast<int>(std::ranges::find(_tabs, type) - _tabs.begin()))->X();
	engine::ui::Element &light = Child("img_btn_bg");
	// Otherwise two quick taps would leave two slides pulling at the same light.
	_slide.Kill();
	_slide =
		Game::Current().engine.tweens.Change(light, light.X(), x, slideSeconds, [&light](float at) { light.SetX(at); });
	OperationActivityManager::Ins().EnterActivityWithType(type);
}

}
