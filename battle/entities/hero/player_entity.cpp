/*
 * Keeps one side's experience, level and silver during a battle and passes changes on to the UI
 * system. Gathered experience is turned into levels first and the choice of skills is asked for
 * afterwards, so one large gain leads to a single request for several levels. Silver goes through
 * one method, which also feeds the running total and the display.
 */
#include "battle/entities/hero/player_entity.h"

#include "battle/choices/x_ball_tools.h"
#include "battle/effects/battle_effect_component.h"
#include "battle/skills/skill_condition_logic.h"
#include "battle/systems/base_battle.h"
#include "battle/systems/selected_system.h"
#include "battle/systems/ui_system.h"
#include "data/enum_names.h"
#include "data/game_config.h"
#include "data/tables/battle_rows.h"
#include "data/tables/table_manager.h"
#include "engine/app/engine.h"
#include "framework/jxlite_log.h"
#include "framework/va_dozavu.h"
#include "hub/guide/guide_manager.h"
#include "player/data_manager.h"
#include "player/profile/player_manager.h"

using namespace JXLite;
using namespace Main;

namespace DOvid {

PlayerEntity::PlayerEntity(BaseBattle &battle, EntityType type) : Entity(battle, type) {
	Camp = ECamp::Player;
}

// The last row is the last level: there the experience only piles up.
void PlayerEntity::ChangeUpgradeExp(int exp, std::function<void()> onDone) {
	const Table<FightLvCfg> &levels = VadoZavu::TableMgr().GetTable<FightLvCfg>();
	const int startLevel = ExpLv;
	Exp += exp;
	const FightLvCfg *level = levels.Find(ExpLv);
	// With rows that ask 10 for level 1 and 20 for level 2, a gain of 35 at level 1 with nothing
	// gathered ends at level 3 with 5 left over, provided there is a row for level 3.
	while (level && Exp >= level->Exp && levels.Find(ExpLv + 1)) {
		Exp -= level->Exp;
		level = levels.Find(++ExpLv);
	}
	if (ExpLv > startLevel)
		PlayerLevelUp(startLevel, std::move(onDone));
	else if (onDone)
		onDone();
	Battle.GetSystem<UISystem>().SetExp(Exp, level ? level->Exp : 0, ExpLv);
}

void PlayerEntity::PlayerLevelUp(int startLevel, std::function<void()> onDone) {
	// Told once per gain, however many levels it brought.
	Battle.Conditions().OnPlayerLvUp();
	if (!GuideManager::IsStepOpen(GameConfig::Guide::Guide102))
		return Battle.GetSystem<UISystem>().AskLevelUp(startLevel, ExpLv - startLevel, std::move(onDone));
	// Who can't aim yet isn't asked to choose.
	Battle.SelectSkillBegin();
	Battle.GetSystem<SelectedSystem>().AddBattleItemCfg(
		XBallTools::Row(GlobalInt(GameConfig::GlobalConfig::Q7GuideBall)));
	Battle.SelectSkillEnd();
	Battle.GetSystem<UISystem>().RefreshEquipList();
}

void PlayerEntity::AddSilverCoin(int amount) {
	if (amount == 0)
		return;
	// Spending leaves the total alone: 50 gained and then 30 spent leave 20 in hand and 50 in
	// total.
	TotalSilverCoin += std::max(amount, 0);
	SilverCoin += amount;
	UpdateSilverCoin();
	if (VadoZavu::Settings().IsOpenGM) // a line for every coin is too much for a player's log
		Debugger::Log(LogKey::DEV3, Main::NameOf(Camp), " ", amount, " 当前银币：", SilverCoin, "， 最高银币：",
					  TotalSilverCoin);
}

void PlayerEntity::AddResurrectSilverCoin() {
	AddSilverCoin(GlobalInt(GameConfig::GlobalConfig::ResurrectSilverCoin));
}

void PlayerEntity::SetLevelStartSilverCoin() {
	using namespace GameConfig::GlobalConfig;
	const bool isFirstEnemy = Type == EntityType::OpponentEntity && PlayerManager::Ins().PlayerData.ChallengeTimes == 1;
	// Added to what is there rather than replacing it, so it counts towards the total as well.
	AddSilverCoin(GlobalInt(isFirstEnemy ? FirstEnemyInitSilver : Q3StartSilverCoin));
}

void PlayerEntity::UpdateSilverCoin() const {
	if (Camp != ECamp::Opponent)
		Battle.GetSystem<UISystem>().SetCoin(SilverCoin);
}

BattleEffectComponent *PlayerEntity::GetBattleEffectComponent() {
	// The search is repeated at each call until something has been found.
	if (!_battleEffectComponent && Camp == ECamp::Player)
		_battleEffectComponent = Battle.GetEngine().world.Root().GetBelow<BattleEffectComponent>();
	return _battleEffectComponent.Get();
}

void PlayerEntity::PlayHurt(int hurt, int maxHP) {
	if (BattleEffectComponent *screen = GetBattleEffectComponent())
		screen->PlayHurt(hurt, maxHP);
}

}
