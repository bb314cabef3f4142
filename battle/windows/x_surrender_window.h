#pragma once

#include <functional>

#include "ui/base_presenter.h"

namespace DOvid {

// Asks whether the battle is really given up. Its argument, a std::function<void()>, runs if so.
class XSurrenderPresenter : public JXLite::Window<> {
public:
	XSurrenderPresenter() : Window("X_SurrenderWin", JXLite::UILayer::PopWin) {}

	void OnCreated() override;
	void OnOpened(const JXLite::Args &args) override;

private:
	std::function<void()> _callBack;
};

}
