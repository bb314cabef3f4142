#pragma once

#include <vector>

#include "battle/entities/entity.h"
#include "data/tables/battle_rows.h"

namespace DOvid {

class CombatEntity;

// TO BUILD
class BaseBallEntity final : public Entity {
public:
	BaseBallEntity(BaseBattle &battle, engine::Node &node, const Main::BattleItemsCfg &row, CombatEntity &master)
		: Entity(battle, EntityType::Ball, &node), BallCfg(row), MasterEntity(master) {
		ID = row.ID;
	}

	const Main::BattleItemsCfg &BallCfg;
	CombatEntity &MasterEntity;
	std::vector<int> SkillInsIDS;

	void OnTaken() {} // new or from the pool
};

}
