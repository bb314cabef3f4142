#pragma once

#include "ui/base_presenter.h"

namespace Main {

// Keeps the player from touching anything while an answer is on its way. Whoever shows it hides it.
class WaittingPresenter : public JXLite::Window<> {
public:
	WaittingPresenter() : Window("WaittingWin", JXLite::UILayer::LoadingWin) {}

	engine::Task<> DoOpenAnimation() override;
	engine::Task<> DoCloseAnimation() override;
};

}
