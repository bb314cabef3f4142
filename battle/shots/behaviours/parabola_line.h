#pragma once

#include <functional>
#include <optional>

#include "battle/shots/support/arc.h"
#include "engine/world/component.h"

namespace DOvid {

// Lobs its node to a place, and says when it is there or has flown too long.
class ParabolaLine final : public engine::Component {
public:
	void OnFrame() override;

	// Asleep: the game calls none of these.
	void StartThrow(Vec2 startPos, Vec2 targetPos, std::function<void()> onEnd);

private:
	struct Flight {
		Arc arc;
		Vec2 target;
		std::function<void()> onEnd;
		float seconds = 0;
	};

	std::optional<Flight> _flight;
};

}
