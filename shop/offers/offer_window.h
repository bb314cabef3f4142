#pragma once

#include <optional>
#include <string>

#include "shop/purchases/pay_tool.h"
#include "ui/base_presenter.h"

namespace Main {

// What the windows of all offers share: stars in their graph "starEffect", a hearing of the payment's outcome, and a
// city whose buttons are up to date when they leave.
class OfferWindow : public JXLite::Window<>, public IPayListener {
public:
	void OnClosed() override;

protected:
	using Window::Window;

	void ShowStars();
	// The part shrinks into a point of the root, the button under which the offer is found again. Without a goal the
	// window just closes.
	void FlyAway(std::string_view part, std::optional<engine::Vec2> goal);

private:
	bool _isLeaving = false;
};

}
