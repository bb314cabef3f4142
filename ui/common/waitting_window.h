#pragma once

#include "ui/base_presenter.h"

namespace Main {

class WaittingView : public JXLite::BaseView {
public:
	void SetUIConfig() override { Use("WaittingWin", JXLite::UILayer::LoadingWin, JXLite::CacheTime::Once); }
	engine::Task<> DoOpenAnimation() override;
	engine::Task<> DoCloseAnimation() override;
};

// Keeps the player from touching anything while an answer is on its way. Whoever shows it hides it.
class WaittingPresenter : public JXLite::Window<WaittingView> {};

}
