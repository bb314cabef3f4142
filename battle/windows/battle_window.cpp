#include "battle/windows/battle_window.h"

#include "battle/choices/x_ball_tools.h"
#include "battle/entities/entity_manager.h"
#include "battle/entities/hero/hero_entity.h"
#include "battle/entities/hero/player_entity.h"
#include "battle/game_manager.h"
#include "battle/systems/main_battle.h"
#include "battle/systems/selected_system.h"
#include "battle/systems/ui_system.h"
#include "data/game_config.h"
#include "data/tables/battle_rows.h"
#include "data/tables/table_manager.h"
#include "player/language/language_manager.h"
#include "ui/common/rewards/reward_anim_window.h"

using namespace JXLite;

namespace DOvid::BattleWindow {
namespace {

// Windows also close as their scene is left, when the time has been given back to the hub already.
bool IsWaitingForWindows() {
	const GameManager *game = GameManager::Ins();
	return game && !game->Battle().IsFinished() && game->GetCurTimeSpeedState() == TimeSpeedState::Pause;
}

}

MainBattle &Battle() {
	if (!GameManager::Ins())
		throw std::runtime_error("a battle's window is open outside a battle");
	return GameManager::Ins()->Battle();
}

const Main::XLevelCfg &Level() {
	return *VadoZavu::TableMgr().GetTableData<Main::XLevelCfg>(Battle().BattleData.BattleId);
}

HeroEntity &Hero() {
	if (HeroEntity *hero = Battle().Entities().FirstHero())
		return *hero;
	throw std::runtime_error("the battle has no hero");
}

PlayerEntity &Player() {
	return Battle().Entities().Player();
}

SelectedSystem &Carried() {
	return Battle().GetSystem<SelectedSystem>();
}

void HoldTime(BasePersenter &window) {
	Battle().Game().HoldTime(window);
}

void ReleaseTime(BasePersenter &window) {
	if (IsWaitingForWindows())
		Battle().Game().ReleaseTime(window);
}

void BeginChoice(BasePersenter &window) {
	Battle().SelectSkillBegin();
	HoldTime(window);
}

void EndChoice(BasePersenter &window) {
	if (!IsWaitingForWindows())
		return;
	Battle().GetSystem<UISystem>().RefreshEquipList();
	ReleaseTime(window);
	Battle().SelectSkillEnd();
}

void FlySilver(const engine::ui::Element &from) {
	constexpr int coins = 6;
	Main::UIRewardUtility::ResAnimNew({.StartPos = from.RootArea().Center(),
									   .Id = Main::GameConfig::CombatCoin,
									   .Num = coins,
									   .ScaleValue = 1,
									   .IsUpSpring = true});
}

std::string Describe(int battleItemId, int level, bool hasUp) {
	return XBallTools::GetBattleItemDesText(XBallTools::Row(battleItemId), level, hasUp, Hero().AttrComponent);
}

std::string LevelText(int level) {
	return Main::Tr("EQUIP_LEVEL") + std::to_string(level);
}

Standing GetStanding() {
	std::vector<int> items;
	for (const auto *list : {&Carried().SelectedBalls, &Carried().SelectedProps})
		for (const auto &item : *list)
			items.insert(items.end(), {item->BattleItemId, item->Level});
	const DOvidInfo info = Battle().GetBattleInfo();
	HeroEntity *hero = Battle().Entities().FirstHero();
	const int health = hero ? hero->GetAttValue(AttrType::HP) : 0;
	return {info.kind, info.level, info.wave, std::move(items), Player().SilverCoin, Player().ExpLv, health};
}

}
