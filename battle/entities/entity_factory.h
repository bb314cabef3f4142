// Makes the things of a battle from their rows and templates. What can't be made is one error in the log, and nothing.
#pragma once

#include <memory>
#include <string_view>

#include "battle/battle_config.h"

namespace engine {
class Node;
}

namespace Main {
struct BattleItemsCfg;
struct HeroCardCfg;
struct HeroData;
struct XMonsterCfg;
}

namespace DOvid {

class BallPeripheralsItem;
class BaseBallEntity;
class BaseBattle;
class BaseSkill;
class CollectShow;
class DerivativeItem;
class DropItem;
class HeroEntity;
class MonsterEntity;

namespace EntityFactory {

std::unique_ptr<HeroEntity> CreateHero(BaseBattle &battle, const Main::HeroData &hero, engine::Node &parent);
// In the card's figure for that level, and as strong as he is at home.
std::unique_ptr<HeroEntity> CreateHeroEntity(BaseBattle &battle, const Main::HeroCardCfg &card, int lv,
											 engine::Node &parent);
std::unique_ptr<MonsterEntity> CreateMonsterEntity(BaseBattle &battle, const Main::XMonsterCfg &row,
												   engine::Node &parent);
std::unique_ptr<BaseBallEntity> CreateBallEntityNew(BaseBattle &battle, const Main::BattleItemsCfg &row,
													HeroEntity &master, engine::Node &parent);

// These belong to the world.
DropItem *CreateDropItem(BaseBattle &battle, engine::Node &parent);
CollectShow *CreateEarnFloating(BaseBattle &battle, engine::Node &parent);
engine::Node *CreateTile(BaseBattle &battle, engine::Node &parent);
engine::Node *CreateOthersItem(BaseBattle &battle, std::string_view name, engine::Node &parent);
BallPeripheralsItem *CreateBallPeripheralsItem(std::string_view name, BaseBallEntity &ball, int skillInsId,
											   engine::Node &parent);
DerivativeItem *CreateDerivativeItem(std::string_view name, BaseSkill &skill, engine::Node &parent, Vec2 position);

}

}
