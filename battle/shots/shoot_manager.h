#pragma once

#include <memory>

#include "battle/battle_config.h"
#include "engine/async/task.h"

namespace engine {
class Node;
}

namespace DOvid {

class BaseBattle;
class BaseSkill;

// Fires the bullet groups of skills. Each owner has a group of its own for each skill and template.
class ShootManager {
public:
	explicit ShootManager(BaseBattle &) {}

	// Puts the skill's present group below `parent` at a place in the world. Goes on once the volley has begun.
	engine::Task<> Shoot(std::shared_ptr<BaseSkill> skill, engine::Node &parent, Vec2 position);
	static bool CheckNewSkill(BaseSkill &skill); // it names a bullet group
	void ParkGroups();							 // the heroes are gone: any owner may take these over
};

}
