#pragma once

#include "engine/tween/tweens.h"
#include "tasks/activities/operation_activity_manager.h"
#include "ui/base_presenter.h"

namespace Main {

// A strip of tabs, one for each running activity of the group that was tapped. Their windows close with it.
class ActiveTagPresenter : public JXLite::Window<> {
public:
	ActiveTagPresenter() : Window("ActiveTag_GroupWin", JXLite::UILayer::ActiveTag) {}

	void OnCreated() override { CloseOn({"button_return"}); }
	void OnOpened(const JXLite::Args &) override;
	void OnClosed() override { OperationActivityManager::Ins().CloseAllWindowWithGroupId(_groupId); }

	void RefreshView();
	EActivityType Shown() const { return _curType; }

private:
	void OnClickItem(EActivityType type);

	int _groupId = 0;
	std::vector<EActivityType> _tabs;
	EActivityType _curType{};
	engine::Tween _slide;
};

}
