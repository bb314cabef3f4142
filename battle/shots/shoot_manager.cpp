/*
 * Finds or makes the bullet group for a skill and lets it fire. GroupOf looks first among the
 * groups in use, then among the parked ones, and instantiates a template last. ParkGroups moves
 * the groups in use to the parked ones, where only the template name still matters.
 */
#include "battle/shots/shoot_manager.h"

#include "battle/effects/asset_cache_manager.h"
#include "battle/effects/path_config.h"
#include "battle/shots/global_shot_manager.h"
#include "battle/shots/new_bullet_group.h"
#include "battle/skills/base_skill.h"
#include "battle/systems/base_battle.h"
#include "engine/core/log.h"

namespace DOvid {

engine::Task<> ShootManager::Shoot(std::shared_ptr<BaseSkill> skill, engine::Node &parent, Vec2 position) {
	NewBulletGroup *group = CheckNewSkill(*skill) ? GroupOf(*skill) : nullptr;
	if (!group)
		co_return;
	const int delay = skill->GetDelayShotTimeCfg();
	// The group has to know its skill and place before it fires. The skill is held by value, so it
	// outlives the wait.
	group->Init(skill, parent, position);
	co_await group->DoFire(skill, delay < 1 ? 0 : skill->AtAttackSpeed(delay))
		.BoundTo(*group)
		.With(_battle.CancelTokens.Get());
	skill->TickBulletConfigIndex();
}

bool ShootManager::CheckNewSkill(BaseSkill &skill) {
	return skill.GetBulletCfg().starts_with("N_");
}

void ShootManager::ParkGroups() {
	_bulletTempPool.clear();
	// The map is emptied before the loop, and groups that have since been destroyed are passed
	// over. Several owners may have used the same template, hence the multimap.
	for (const auto &[key, group] : std::exchange(_bulletManager, {}))
		if (group) {
			Globals().Park(group->GetNode());
			_bulletTempPool.emplace(std::get<std::string>(key), group);
		}
}

GlobalShotManager &ShootManager::Globals() {
	if (!_globals)
		_globals = GlobalShotManager::Create(_battle);
	return *_globals;
}

NewBulletGroup *ShootManager::GroupOf(BaseSkill &skill) {
	const std::string_view name = skill.GetBulletCfg();
	const std::tuple key(skill.Owner->InsID, skill.ID, name);
	// The lookup works on a string_view and copies no name. An empty reference, after a failed or
	// destroyed group, counts as unknown, so the next shot tries again.
	if (const auto known = _bulletManager.find(key); known != _bulletManager.end() && known->second)
		return known->second.Get();
	NewBulletGroup *group = GetbulletGroup(name);
	if (!group)
		group = CreateBulletGroup(name);
	_bulletManager[Key(key)] = group;
	return group;
}

NewBulletGroup *ShootManager::GetbulletGroup(std::string_view name) {
	const auto parked = _bulletTempPool.find(name);
	// Extracting removes the entry, so that no two owners get the same group.
	return parked == _bulletTempPool.end() ? nullptr : _bulletTempPool.extract(parked).mapped().Get();
}

NewBulletGroup *ShootManager::CreateBulletGroup(std::string_view name) {
	const std::string location = PathConfig::GetBuiltGroupPath(name);
	engine::Node *node = _battle.Assets().Instantiate(location, Globals().GetNode());
	if (!node)
		return nullptr;
	if (auto *group = node->Get<NewBulletGroup>(); group && group->Pattern())
		return group;
	engine::LogError("{} needs a bullet-group with a pattern below it", location);
	// The node already hangs below the manager and has to be taken away again.
	node->Destroy();
	return nullptr;
}

}
