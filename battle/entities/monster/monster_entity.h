#pragma once

#include <span>

#include "battle/entities/combat_entity.h"
#include "data/tables/battle_rows.h"

namespace DOvid {

// TO BUILD
class MonsterEntity final : public CombatEntity {
public:
	MonsterEntity(BaseBattle &battle, engine::Node &node, const Main::XMonsterCfg &row)
		: CombatEntity(battle, EntityType::Monster, node), Config(row) {
		ID = row.ID;
	}

	const Main::XMonsterCfg &Config;

	using CombatEntity::OnActive;
	void OnActive(std::span<const float> /* levelPowerUp */, std::span<const KFValue> /* wavePowerUp */) {}
	bool IsBoss() const { return Config.MonsterType == 3; }
};

}
