#pragma once

#include "ui/base_presenter.h"

namespace Main {

// The switches for music and sounds, and the way to the language, the news, gift codes and feedback. The windows that
// it opens tell it when the red dot of their button may have changed.
class SettingsPresenter : public JXLite::Window<> {
public:
	SettingsPresenter() : Window("SettingsWin", JXLite::UILayer::PopWin) {}

	void OnCreated() override;
	void OnOpened(const JXLite::Args &) override;

	void RefreshAnnouncementState();
	void RefreshCodeState();
	void RefreshFeedbackState();
	void RefreshVersionPreviewState();
	void RefreshShareView();

private:
	void BindSwitches();
	void BindEntries();
	void BindShares();
	void RefreshSwitches();
};

}
