// What the factory can make besides, and no level asks for.
#pragma once

#include <functional>

#include "battle/entities/entity_factory.h"
#include "battle/entities/monster/monster_entity.h"

namespace DOvid::EntityFactory {

// A piece of the map that can be fought. Its row makes a monster of it like any other.
inline std::unique_ptr<MonsterEntity> CreateMapEntity(BaseBattle &battle, const Main::XMonsterCfg &row,
													  engine::Node &parent) {
	return CreateMonsterEntity(battle, row, parent);
}

// It comes a frame later, unless the battle is over by then.
void CreateFootprint(BaseBattle &battle, std::function<void(engine::Node &)> onCreated);

}
