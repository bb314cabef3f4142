#include "battle/entities/entity_factory.h"

#include "battle/balls/base_ball_entity.h"
#include "battle/effects/asset_cache_manager.h"
#include "battle/entities/hero/hero_entity.h"
#include "battle/entities/monster/monster_entity.h"
#include "battle/systems/base_battle.h"
#include "data/records/heroes/hero_system_data.h"
#include "data/tables/battle_rows.h"
#include "data/tables/hero_rows.h"
#include "framework/jxlite_log.h"
#include "player/tools/effect_tools.h"

using Main::CommonTools::BattlePrefabPath;

namespace DOvid::EntityFactory {

std::unique_ptr<HeroEntity> CreateHero(BaseBattle &battle, const Main::HeroData &hero, engine::Node &parent) {
	const Main::HeroCfg *row = hero.Config();
	if (!row || row->HeroModel.empty())
		return nullptr;
	engine::Node *node = battle.Assets().Instantiate(BattlePrefabPath("Heros/" + row->HeroModel[0]), parent);
	return node ? std::make_unique<HeroEntity>(battle, *node, hero) : nullptr;
}

std::unique_ptr<MonsterEntity> CreateMonsterEntity(BaseBattle &battle, const Main::XMonsterCfg &row,
												   engine::Node &parent) {
	engine::Node *node = battle.Assets().Instantiate(BattlePrefabPath("Monsters/" + row.MonsterModel), parent);
	return node ? std::make_unique<MonsterEntity>(battle, *node, row) : nullptr;
}

std::unique_ptr<BaseBallEntity> CreateBallEntityNew(BaseBattle &battle, const Main::BattleItemsCfg &row,
													CombatEntity &master, engine::Node &parent) {
	if (row.Prefab.size() < 2) {
		JXLite::JXLiteLog::LogError("prefabArgs is null or length < 2");
		return nullptr;
	}
	engine::Node &node = parent.AddChild(std::to_string(row.ID));
	// TO BUILD (hero): collider, layer, picture, trail
	return std::make_unique<BaseBallEntity>(battle, node, row, master);
}

}
