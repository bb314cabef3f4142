#pragma once

#include "tasks/check_in/watch_book.h"
#include "ui/base_presenter.h"

namespace Main {

// The same watch book as a newcomer's first week, which keeps the second and the seventh day a secret and pays each
// day's whole bag. No button leads here.
class CheckInNewbiePresenter : public JXLite::Window<> {
public:
	CheckInNewbiePresenter() : Window("CheckInNewbieWin", JXLite::UILayer::PopWin) {}

	void OnCreated() override;
	void OnOpened(const JXLite::Args &) override;

private:
	void OnClickItem(const CheckInItem &day);

	std::vector<CheckInItem> _datas;
};

}
