#pragma once

#include "ui/base_presenter.h"

namespace DOvid {

// Shows a card that was taken on its way to the shelf. The pick has counted by then, and the card's own window has
// closed or offers the next.
class XTakenCardPresenter : public JXLite::Window<> {
public:
	XTakenCardPresenter();

	static XTakenCardPresenter &Ins(); // opens it where the battle hasn't

	JXLite::Pane LieOver(const engine::ui::Element &tapped); // answers its card, to be filled like that one
	void FlyTo(const engine::ui::Element &slot);
	void Fade() { Transition("card/fade").Play(); }
};

}
