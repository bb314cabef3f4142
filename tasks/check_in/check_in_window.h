#pragma once

#include "tasks/check_in/watch_book.h"
#include "ui/base_presenter.h"

namespace Main {

// The watch book: seven days, of which today's is signed by a tap on it, on the button or beside the window. A day pays
// what it shows: the first reward of its bag, and the seventh all of them.
class CheckInPresenter : public JXLite::Window<> {
public:
	static bool CheckPop(); // whether it greets the player

	CheckInPresenter() : Window("CheckInWin", JXLite::UILayer::PopWin) {}

	void OnCreated() override;
	void OnOpened(const JXLite::Args &) override;

private:
	void Refresh();
	void FillDay(Pane card, size_t day);
	void OnClickCheckIn();

	std::vector<CheckInItem> _datas;
};

}
