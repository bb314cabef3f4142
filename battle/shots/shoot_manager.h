#pragma once

#include <map>
#include <memory>
#include <string>
#include <tuple>
#include <vector>

#include "battle/battle_config.h"
#include "engine/async/task.h"

namespace engine {
class Node;
}

namespace DOvid {

class BaseBattle;
class BaseSkill;
class GlobalShotManager;
class NewBulletGroup;

// Fires the bullet groups of skills. Each owner has a group of its own for each skill and template.
//
//	skill -> NewBulletGroup -> SpreadPattern -> emitters (FireBase) -> shots (ShotBase) -> the skill, with their hits
class ShootManager {
public:
	explicit ShootManager(BaseBattle &battle) : _battle(battle) {}

	// Puts the skill's present group below `parent` at a place in the world. Goes on once the volley has begun.
	engine::Task<> Shoot(std::shared_ptr<BaseSkill> skill, engine::Node &parent, Vec2 position);
	static bool CheckNewSkill(BaseSkill &skill); // it names a bullet group
	void ParkGroups();							 // the heroes are gone: any owner may take these over

	GlobalShotManager &Globals(); // made when it is first asked for

private:
	using Key = std::tuple<int, int, std::string>; // the owner's instance, the skill's row, the group's name

	NewBulletGroup *GroupOf(BaseSkill &skill);
	NewBulletGroup *GetbulletGroup(std::string_view name); // a parked one
	NewBulletGroup *CreateBulletGroup(std::string_view name);

	BaseBattle &_battle;
	std::map<Key, engine::Ref<NewBulletGroup>, std::less<>> _bulletManager;
	std::multimap<std::string, engine::Ref<NewBulletGroup>, std::less<>> _bulletTempPool;
	engine::Ref<GlobalShotManager> _globals;
};

}
