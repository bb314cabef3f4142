#include "battle/shots/shoot_manager.h"

#include "battle/skills/base_skill.h"

namespace DOvid {

// TO BUILD (shots)
engine::Task<> ShootManager::Shoot(std::shared_ptr<BaseSkill>, engine::Node &, Vec2) {
	return {};
}

bool ShootManager::CheckNewSkill(BaseSkill &skill) {
	return skill.GetBulletCfg().starts_with("N_");
}

void ShootManager::ParkGroups() {}

}
