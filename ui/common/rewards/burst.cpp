/*
 * Works out places on a ring and moves an icon to one in two tweens. Places are the middles of
 * icons, in root units; PutMiddle turns them into the position an element takes.
 */
#include "ui/common/rewards/burst.h"

#include "data/game_config.h"
#include "engine/app/engine.h"
#include "player/tools/random_tools.h"

using engine::TimeKind;
using engine::Vec2;
using engine::ui::Element;

namespace Main::Burst {
namespace {

namespace Anim = GameConfig::AddResAnim;

constexpr float RingRadius = Anim::Radius * 100; // root units
constexpr float HopSeconds = 0.1f;

}

Vec2 MiddleOf(const Element &element) {
	return element.RootArea().Center();
}

void PutMiddle(Element &element, Vec2 place) {
	// A 40 by 20 element with its middle at (100, 100) is positioned at (80, 90).
	element.SetPosition(place - element.Size() / 2.0f);
}

std::vector<Vec2> GetRadiusPos(Vec2 center, int count, engine::Random &random) {
	std::vector<Vec2> points;
	for (int i = 0; i < count; ++i) {
		// Four points lie at 0, 90, 180 and 270 degrees, each pulled inwards by a random share of
		// the radius. A count of 0 never gets to the division.
		const Vec2 direction =
			CommonTools::RotateVector({1, 0}, 360.0f * static_cast<float>(i) / static_cast<float>(count));
		points.push_back(center + direction * RingRadius * (1 - random.Real(0, Anim::Fluctuation)));
	}
	return points;
}

void Hop(Element &icon, Vec2 start, Vec2 rest, float settleSeconds) {
	PutMiddle(icon, start);
	// From (0, 0) to (90, 60) the peak is (30, 80): a third of the way across, and a third of the
	// height beyond the end.
	const Vec2 third = (rest - start) / 3.0f, peak{start.x + third.x, rest.y + third.y};
	const auto move = [&icon](Vec2 from, Vec2 to, float seconds) {
		return icon.GetRoot().GetEngine().tweens.Change<Vec2>(
			icon, from, to, seconds, [&icon](Vec2 place) { PutMiddle(icon, place); }, {.time = TimeKind::Unscaled});
	};
	move(start, peak, HopSeconds).OnDone([=] { move(peak, rest, settleSeconds); });
}

}
