/*
 * Builds the parts of one battle, fills in the player from his profile, and passes the game's
 * steps on. The battle comes first, since the other four are built on a reference to it; being
 * declared first, it is also destroyed last. CreateBattle sets the battle up before the player's
 * data is copied.
 */
#include "battle/battle_manager.h"

#include "battle/captain/skill_selection_manager.h"
#include "battle/entities/entity_manager.h"
#include "battle/entities/hero/player_entity.h"
#include "battle/opponent/opponent_manager.h"
#include "battle/opponent/two_camps.h"
#include "battle/systems/main_battle.h"
#include "data/tables/mode_rows.h"
#include "player/profile/rank_tool.h"
#include "player/profile/self_data_manager.h"

namespace DOvid {

BattleManager::BattleManager(GameManager &game)
	: _battle(std::make_unique<MainBattle>(game)), _entityManager(std::make_unique<EntityManager>(*_battle)),
	  _skillSelectionManager(std::make_unique<SkillSelectionManager>(*_battle)),
	  _opponentManager(std::make_unique<OpponentManager>(*_battle)), _camps(std::make_unique<TwoCamps>(*_battle)) {
	// The entity manager needs a battle to be built, so the battle can learn of it only
	// afterwards.
	_battle->SetEntities(*_entityManager);
	_skillSelectionManager->OnPlayerCreated(_entityManager->Player().InsID);
}

BattleManager::~BattleManager() = default;

void BattleManager::CreateBattle(const JXLite::Args &sceneArgs) {
	_battle->CreateBattle(sceneArgs);
	InitPlayerData();
}

void BattleManager::InitPlayerData() {
	const Main::Friend &profile = Main::SelfDataManager::Ins().GetSelfData().Data;
	// There may be no rank for the cup count; the player then gets rank 0.
	const Main::ArenaRankCfg *rank = Main::RankTool::GetMainRank(profile.Cup);
	PlayerEntity &player = _entityManager->Player();
	player.Icon = profile.Avatar;
	player.Username = profile.Nickname;
	player.Frame = profile.AvatarFrame;
	player.Cup = profile.Cup;
	player.Rank = rank ? rank->ID : 0;
	player.CP = profile.Cp;
	_opponentManager->InitMain();
}

void BattleManager::OnFixedUpdate() {
	_battle->OnFixUpdate();
	_entityManager->FixedUpdate();
}

void BattleManager::OnUpdate() {
	_battle->OnUpdate();
	_entityManager->Update();
}

}
