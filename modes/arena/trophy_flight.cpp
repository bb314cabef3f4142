/*
 * Lets trophies hop out into a ring and then sends them to a target one after another.
 * PlayExplodeFlyAnim measures both ends, ShowExplode creates the labels, FlightSeconds draws their
 * times and Launch starts each flight. The labels are children of the sheet and are destroyed as
 * they land.
 */
#include "modes/arena/trophy_flight.h"

#include "engine/app/engine.h"
#include "player/sound/sound_manager.h"
#include "ui/common/rewards/burst.h"

#include <algorithm>

using engine::Vec2;
using engine::ui::Component;
using engine::ui::Element;

namespace Main::TrophyFlight {
namespace {

constexpr double GapMilliseconds = 50;
constexpr float SettleSeconds = 0.2f, ShortestSeconds = 0.2f, LongestSeconds = 0.5f;

struct Trophy {
	Element *label;
	Vec2 rest; // its place in the ring
};

engine::Task<std::vector<Trophy>> ShowExplode(Component &sheet, Vec2 center, int count) {
	engine::ui::Root &root = sheet.GetRoot();
	std::vector<Trophy> trophies;
	const std::vector<Vec2> ring = Burst::GetRadiusPos(center, count, root.GetEngine().visualRandom);
	// One label is created per frame, which spreads the cost and makes the burst open step by
	// step.
	for (const Vec2 rest : ring) {
		Element &label = sheet.Add(root.GetLayouts().Create("Q3RankTrophyAnimWin", "Label_Item"));
		Burst::Hop(label, center, rest, SettleSeconds);
		trophies.push_back({&label, rest});
		co_await engine::NextFrame();
	}
	co_return trophies;
}

// The last to start flies longest, so it is the last to land.
std::vector<float> FlightSeconds(size_t count, engine::Random &random) {
	std::vector<float> seconds(count);
	std::ranges::generate(seconds, [&] { return random.Real(ShortestSeconds, LongestSeconds); });
	// Swapping the longest time to the end turns 0.3, 0.5, 0.2 into 0.3, 0.2, 0.5. It needs at
	// least one element, which the clamp in PlayExplodeFlyAnim is there to ask for.
	std::iter_swap(std::ranges::max_element(seconds), seconds.end() - 1);
	return seconds;
}

engine::Tween Launch(const Trophy &trophy, Vec2 end, float seconds, std::function<void()> onArrival) {
	Element &label = *trophy.label;
	const auto advance = [&label, way = end - trophy.rest, startScale = label.scale.x](float share) {
		label.motion.offset = way * share;
		// The fourth power holds the size back until late: halfway along, just a sixteenth of the
		// change to full scale is done.
		label.SetScale(std::lerp(startScale, 1.0f, share * share * share * share));
	};
	return label.GetRoot().GetEngine().tweens.Run(label, seconds, advance).OnDone([&label, onArrival] {
		label.Destroy();
		SoundManager::Ins().PlayBeside(SystemDefine::SoundNameDefine::GetCoins);
		if (onArrival)
			onArrival();
	});
}

}

engine::Task<> PlayExplodeFlyAnim(Component &sheet, const Element &from, const Element &to, int count,
								  std::function<void()> onArrival) {
	// Both ends are worked out before the first wait, so `from` and `to` aren't needed while the
	// trophies fly.
	const Vec2 start = sheet.FromRoot(Burst::MiddleOf(from)), end = sheet.FromRoot(Burst::MiddleOf(to));
	const std::vector<Trophy> trophies = co_await ShowExplode(sheet, start, std::clamp(count, 1, MostTrophies));
	const std::vector<float> seconds = FlightSeconds(trophies.size(), sheet.GetRoot().GetEngine().visualRandom);
	engine::Tween flight;
	for (size_t i = 0; i < trophies.size(); ++i) {
		co_await engine::Milliseconds(GapMilliseconds);
		// The last trophy gets no callback, since its landing is what resumes the caller. A single
		// trophy therefore never calls onArrival.
		flight = Launch(trophies[i], end, seconds[i], i + 1 < trophies.size() ? onArrival : nullptr);
	}
	// Waiting for the last flight is enough: it starts last and lasts at least as long as the
	// others.
	co_await flight;
}

}
