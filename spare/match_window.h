#pragma once

#include "ui/base_presenter.h"

namespace Main {

// The splash before a ranked battle: both sides with rank and trophies, and what kind of night it is. It leaves by
// itself. No battle is ranked, so nothing opens it and the opponent is nobody.
class MatchPresenter : public JXLite::Window<> {
public:
	MatchPresenter() : Window("MatchWin", JXLite::UILayer::PopWin) {}

	void OnCreated() override;
	void OnOpened(const JXLite::Args &) override;
	engine::Task<> DoCloseAnimation() override;

private:
	engine::Task<> Linger();
};

}
