#pragma once

#include <functional>
#include <vector>

#include "battle/balls/ball_system.h"
#include "battle/entities/entity.h"
#include "battle/systems/base_battle.h"
#include "engine/app/engine.h"
#include "framework/jxlite_log.h"

namespace DOvid {

// Finds a way over the field. No field has anything to walk round, so it knows only the straight one.
class FindPathComponent final : public ComponentOf<Entity> {
public:
	using ComponentOf::ComponentOf;

	struct Path {
		std::vector<Vec2> points;
		bool error = false;
	};

	void FindPath(Vec2 target, const std::function<void(const Path &)> &callback) const {
		const Vec2 from = _entity.Position(), way = target - from;
		const engine::Hit barrier = _entity.Battle.GetEngine().physics.CastRay(from, way, std::hypot(way.x, way.y),
																			   BallSystem::WallsAndObstacles);
		if (barrier)
			JXLite::JXLiteLog::LogWarning("OnPathComplete error = True");
		if (callback)
			callback(barrier ? Path{{}, true} : Path{{from, target}});
	}
};

}
