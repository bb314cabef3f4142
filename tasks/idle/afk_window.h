#pragma once

#include "ui/base_presenter.h"

namespace Main {

// The night's finds: how long the watch has been out, what it has gathered, and the level that it walks.
class AFKPresenter : public JXLite::Window<> {
public:
	AFKPresenter() : Window("AFKWin", JXLite::UILayer::PopWin) {}

	void OnCreated() override;
	void OnOpened(const JXLite::Args &) override;
	void OnSecond() override;

private:
	void SetMap();
	void OnClickGet();

	int64_t _shownIntervals = -1; // the list is rolled anew when another is full
};

}
