#pragma once

#include "battle/battle_config.h"
#include "engine/core/living.h"

namespace DOvid {

class BaseBallEntity;

// One contact of a ball. A hit that no ball made has none of this.
struct HitInfo {
	engine::Ref<BaseBallEntity> Ball;
	Vec2 HitPoint{0, 0};
	Vec2 InNormal{0, 0}; // out of the surface
	Vec2 InDirection{0, 0}, OutDirection{0, 0};
	Vec2 HitDirection{0, 0}; // the side that was hit: up, down, left or right
	bool IsReflect = false;
};

}
