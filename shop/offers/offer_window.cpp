/*
 * Gives offer windows a common way to leave: a part flies to a goal while it shrinks, and closing
 * refreshes the city's buttons.
 */
#include "shop/offers/offer_window.h"

#include "engine/app/engine.h"
#include "engine/ui/graph.h"
#include "player/tools/effect_tools.h"
#include "shop/offers/offer_tools.h"

using engine::Vec2;

namespace Main {
namespace {

constexpr float StarScale = 0.8f;
constexpr double FlightSeconds = 0.5, ShrinkSeconds = 0.7;

}

void OfferWindow::OnClosed() {
	OfferTools::RefreshCityOffers();
}

void OfferWindow::ShowStars() {
	CommonTools::CreatEffect(Child<engine::ui::Graph>("starEffect"), "eff_xingxing", StarScale);
}

void OfferWindow::FlyAway(std::string_view part, std::optional<Vec2> goal) {
	if (!goal)
		return Close();
	// A second call during the flight would start rival tweens on the same part and close the
	// window twice.
	if (std::exchange(_isLeaving, true))
		return;
	engine::ui::Element &body = Child(part);
	body.SetTouchable(false);
	// Measured between centres, so the full offset puts the middle of the part on the goal.
	const Vec2 way = *goal - body.RootArea().Center();
	engine::Tweens &tweens = Content().GetRoot().GetEngine().tweens;
	tweens.Change(*this, 0.f, 1.f, FlightSeconds, [&body, way](float gone) { body.motion.offset = way * gone; });
	// Shrinking outlasts the flight by 0.2 seconds, so its end can close the window and reset the
	// part.
	tweens.Change(*this, 1.f, 0.f, ShrinkSeconds, [&body](float left) { body.SetScale(left); }).OnDone([this, &body] {
		Close();
		body.motion = {}; // it may be shown again before it is destroyed
		body.SetScale(1);
		body.SetTouchable(true);
		_isLeaving = false;
	});
}

}
