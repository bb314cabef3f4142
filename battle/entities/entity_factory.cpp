/*
 * Builds entities and scenery by instantiating a template below a given parent node and wrapping
 * or fetching what belongs on it. Fighters and balls come back as a unique_ptr that the caller
 * owns, the rest as plain pointers to things in the world. Each function gives null when its
 * template or row can't be used, so callers must check. Nothing is pooled or activated as an
 * entity here.
 */
#include "battle/entities/entity_factory.h"

#include "battle/balls/ball_peripherals_item.h"
#include "battle/balls/base_ball_entity.h"
#include "battle/drops/collect_show.h"
#include "battle/drops/drop_item.h"
#include "battle/effects/asset_cache_manager.h"
#include "battle/effects/path_config.h"
#include "battle/entities/entity_manager.h"
#include "battle/entities/hero/hero_entity.h"
#include "battle/entities/monster/monster_entity.h"
#include "battle/layers.h"
#include "battle/skills/base_skill.h"
#include "battle/systems/base_battle.h"
#include "data/tables/battle_rows.h"
#include "data/tables/hero_rows.h"
#include "engine/physics/collider.h"
#include "engine/world/sprite.h"
#include "framework/jxlite_log.h"
#include "player/data_manager.h"
#include "player/heroes/hero_system_manager.h"
#include "player/tools/effect_tools.h"

using Main::CommonTools::BattlePrefabPath;

namespace DOvid::EntityFactory {
namespace {

namespace GlobalConfig = Main::GameConfig::GlobalConfig;

constexpr engine::DrawOrder BallOrder{3, 55};

// The template's component of this kind. One that needs no settings may be left out there.
template <class Kind, bool mayBeAdded = false>
Kind *Make(BaseBattle &battle, const std::string &name, engine::Node &parent) {
	engine::Node *node = battle.Assets().Instantiate(BattlePrefabPath(name), parent);
	// With mayBeAdded a template without the component gets a fresh one. Otherwise the result is
	// null for such a template, just as for one that can't be instantiated.
	return !node ? nullptr : mayBeAdded ? &node->GetOrAdd<Kind>() : node->Get<Kind>();
}

std::unique_ptr<HeroEntity> MakeHero(BaseBattle &battle, const Main::HeroData &hero, std::string_view model,
									 engine::Node &parent) {
	engine::Node *node = battle.Assets().Instantiate(PathConfig::GetHeroModelPath(model), parent);
	return node ? std::make_unique<HeroEntity>(battle, *node, hero) : nullptr;
}

}

std::unique_ptr<HeroEntity> CreateHero(BaseBattle &battle, const Main::HeroData &hero, engine::Node &parent) {
	const Main::HeroCfg *row = hero.Config();
	// An empty list of models is refused here, since the first one is taken below.
	if (!row || row->HeroModel.empty())
		return nullptr;
	return MakeHero(battle, hero, row->HeroModel[0], parent);
}

std::unique_ptr<HeroEntity> CreateHeroEntity(BaseBattle &battle, const Main::HeroCardCfg &card, int lv,
											 engine::Node &parent) {
	const Main::HeroData *hero = Main::HeroSystemManager::Ins().GetHeroByCid(card.ID);
	// Levels count from 1 and the list from 0: with three figures, level 3 takes index 2, and
	// levels 0 and 4 are refused. The player must own the hero, because his data comes from there
	// and not from the card.
	if (hero && hero->Config() && lv >= 1 && lv <= std::ssize(card.FightMode))
		return MakeHero(battle, *hero, card.FightMode[lv - 1], parent);
	JXLite::JXLiteLog::LogError("Hero ", card.ID, " isn't owned, or has no figure for level ", lv);
	return nullptr;
}

std::unique_ptr<MonsterEntity> CreateMonsterEntity(BaseBattle &battle, const Main::XMonsterCfg &row,
												   engine::Node &parent) {
	engine::Node *node = battle.Assets().Instantiate(BattlePrefabPath("Monsters/" + row.MonsterModel), parent);
	return node ? std::make_unique<MonsterEntity>(battle, *node, row) : nullptr;
}

std::unique_ptr<BaseBallEntity> CreateBallEntityNew(BaseBattle &battle, const Main::BattleItemsCfg &row,
													HeroEntity &master, engine::Node &parent) {
	// Prefab holds the picture and then the trail. Either may be an empty string, but both places
	// must exist, as they are read by index below.
	if (row.Prefab.size() < 2) {
		JXLite::JXLiteLog::LogError("prefabArgs is null or length < 2");
		return nullptr;
	}
	engine::Node &node = parent.AddChild(std::to_string(row.ID));
	// The node is still switched off when the ball is handed over.
	node.SetActive(false);
	node.SetLayer(LayerUtility::BallLayer);
	node.Add<engine::CircleCollider>().SetTrigger(true); // for the shots that it stops
	// Picture and trail hang below a node of their own, apart from the one with the collider, and
	// the ball is given both nodes.
	engine::Node &look = node.AddChild("look");
	if (const std::string &picture = row.Prefab[0]; !picture.empty()) {
		auto &sprite = look.AddChild("image").Add<engine::Sprite>();
		Main::CommonTools::SetSpriteByUI(sprite, picture, Vec2(Main::GlobalFloat(GlobalConfig::Q7BattleBallScale)));
		sprite.drawOrder = BallOrder;
	}
	// A trail that can't be made is no failure: the ball simply has none.
	if (const std::string &trail = row.Prefab[1]; !trail.empty())
		battle.Assets().Instantiate(BattlePrefabPath("Balls/" + trail), look);
	return std::make_unique<BaseBallEntity>(battle, node, look, row, master);
}

DropItem *CreateDropItem(BaseBattle &battle, engine::Node &parent) {
	// The template itself must carry the DropItem. Unlike the items below, it isn't added here.
	return Make<DropItem>(battle, "Others/DropItem", parent);
}

CollectShow *CreateEarnFloating(BaseBattle &battle, engine::Node &parent) {
	return Make<CollectShow, true>(battle, "EarnFloating", parent);
}

engine::Node *CreateTile(BaseBattle &battle, engine::Node &parent) {
	return battle.Assets().Instantiate(BattlePrefabPath("Tile"), parent);
}

engine::Node *CreateOthersItem(BaseBattle &battle, std::string_view name, engine::Node &parent) {
	// The name is relative to "Others/", so the "HeroBar" that UIComponent asks for is looked up
	// as "Others/HeroBar".
	return battle.Assets().Instantiate(BattlePrefabPath("Others/").append(name), parent);
}

BallPeripheralsItem *CreateBallPeripheralsItem(std::string_view name, BaseBallEntity &ball, int skillInsId,
											   engine::Node &parent) {
	auto *item = Make<BallPeripheralsItem, true>(ball.Battle, "BallPeripherals/" + std::string(name), parent);
	if (item)
		item->Init(ball.MasterEntity, skillInsId);
	return item;
}

DerivativeItem *CreateDerivativeItem(std::string_view name, BaseSkill &skill, engine::Node &parent, Vec2 position) {
	auto *item = Make<DerivativeItem, true>(skill.Battle, "BallPeripherals/" + std::string(name), parent);
	if (item) {
		// Placed before Init, so whatever Init starts begins at the right spot.
		item->GetNode().SetWorldPosition(position);
		// The item receives a shared_ptr to the skill. The skill must therefore already be held by
		// one, or shared_from_this throws.
		item->Init(skill.shared_from_this());
	}
	return item;
}

}
