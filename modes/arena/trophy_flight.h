// Trophies burst into a ring, and fly from there one by one to where they are counted.
#pragma once

#include <functional>

#include "engine/async/task.h"
#include "engine/ui/component.h"

namespace Main::TrophyFlight {

constexpr int MostTrophies = 10;

// They are children of `sheet` while they fly, and the flow must not outlive it. It goes on when the last has landed;
// `onArrival` hears of each before that one.
engine::Task<> PlayExplodeFlyAnim(engine::ui::Component &sheet, const engine::ui::Element &from,
								  const engine::ui::Element &to, int count, std::function<void()> onArrival = nullptr);

}
