#pragma once

#include "ui/base_presenter.h"

namespace DOvid {

// One sentence, its argument, and a button to say that it was read.
class XTipPresenter : public JXLite::Window<> {
public:
	XTipPresenter() : Window("X_TipWin", JXLite::UILayer::TopWin) {}

	void OnCreated() override { CloseOn({"btn_sure"}); }
	void OnOpened(const JXLite::Args &args) override { SetText("text_des", args.Get<std::string>(0)); }
};

}
