// Makes the things of a battle from their rows and templates. What can't be made is one error in the log, and nothing.
#pragma once

#include <memory>

namespace engine {
class Node;
}

namespace Main {
struct BattleItemsCfg;
struct HeroData;
struct XMonsterCfg;
}

namespace DOvid {

class BaseBallEntity;
class BaseBattle;
class CombatEntity;
class HeroEntity;
class MonsterEntity;

namespace EntityFactory {

std::unique_ptr<HeroEntity> CreateHero(BaseBattle &battle, const Main::HeroData &hero, engine::Node &parent);
std::unique_ptr<MonsterEntity> CreateMonsterEntity(BaseBattle &battle, const Main::XMonsterCfg &row,
												   engine::Node &parent);
std::unique_ptr<BaseBallEntity> CreateBallEntityNew(BaseBattle &battle, const Main::BattleItemsCfg &row,
													CombatEntity &master, engine::Node &parent);

}

}
