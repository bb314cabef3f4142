#pragma once

#include <functional>

#include "ui/base_presenter.h"

namespace Main {

// The story card of the campaign's present chapter, over the whole screen and with music of its own. Once it has been
// told to the end, a tap puts it away. Opened with a std::function<void()> that runs then, just before it closes.
class ChapterInterludePresenter : public JXLite::Window<> {
public:
	ChapterInterludePresenter() : Window("ChapterInterludeWin", JXLite::UILayer::TopWin) {}

	void OnCreated() override;
	void OnOpened(const JXLite::Args &args) override;
	void OnClosed() override;

private:
	void RefreshView();
	void OnMaskClick();
	engine::Task<> Dismiss();

	std::function<void()> _callback;
	bool _isLeaving = false;
};

}
