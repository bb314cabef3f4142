#include "shell/game_module_manager.h"

#include "account/mail/mail_manager.h"
#include "engine/world/node.h"
#include "framework/assets/sim_cache_manager.h"
#include "hub/greetings/func_push_manager.h"
#include "hub/guide/guide_manager.h"
#include "hub/story/story_manager.h"
#include "modes/arena/arena_season_pass_manager.h"
#include "modes/arena/season_manager.h"
#include "modes/challenge/daily_challenge_manager.h"
#include "modes/challenge/past_wars_manager.h"
#include "modes/chess/chess_manager.h"
#include "modes/pvp/pvp_manager.h"
#include "player/attributes/periphery_attr_manager.h"
#include "player/data_manager.h"
#include "player/equipment/equip_role_manager.h"
#include "player/equipment/equip_system_manager.h"
#include "player/heroes/hero_role_manager.h"
#include "player/heroes/hero_system_manager.h"
#include "player/items/sim_data_manager.h"
#include "player/language/language_manager.h"
#include "player/profile/player_manager.h"
#include "player/profile/self_data_manager.h"
#include "player/settings/setting_manager.h"
#include "player/sound/sound_manager.h"
#include "player/time/time_manager.h"
#include "player/unlock/system_unlock_manager.h"
#include "shop/chests/treasure_chest_manager.h"
#include "shop/piggy_bank/piggy_bank_manager.h"
#include "shop/purchases/order_manager.h"
#include "shop/push_packs/gift_pack_push_manager.h"
#include "shop/store/shop_manager.h"
#include "tasks/activities/operation_activity_manager.h"
#include "tasks/rules/task_manager.h"

namespace Main {

// Every manager of the game stands here in its place. At equal priorities the earlier line comes first.
void GameModuleManager::CreateManager() {
	AddManager(HeroSystemManager::Ins());
	AddManager(EquipSystemManager::Ins());
	AddManager(DataManager::Ins());
	AddManager(DailyChallengeManager::Ins());
	AddManager(SimCacheManager::Ins());
	AddManager(PlayerManager::Ins());
	AddManager(OrderManager::Ins());
	AddManager(ShopManager::Ins());
	AddManager(SettingManager::Ins());
	AddManager(LanguageManager::Ins());
	AddManager(GiftPackPushManager::Ins());
	AddManager(TreasureChestManager::Ins());
	AddManager(FuncPushManager::Ins());
	AddManager(SoundManager::Ins());
	AddManager(PeripheryAttrManager::Ins());
	AddManager(GuideManager::Ins());
	AddManager(StoryManager::Ins());
	AddManager(SimDataManager::Ins());
	AddManager(SystemUnlockManager::Ins());
	AddManager(TaskManager::Ins());
	AddManager(PastWarsManager::Ins());
	AddManager(OperationActivityManager::Ins());
	AddManager(PiggyBankManager::Ins());
	AddManager(HeroRoleManager::Ins());
	AddManager(EquipRoleManager::Ins());
	AddManager(MailManager::Ins());
	AddManager(PvPManager::Ins());
	AddManager(ChessManager::Ins());
	AddManager(SeasonManager::Ins());
	AddManager(ArenaSeasonPassManager::Ins());
	AddManager(TimeManager::Ins());
	AddManager(SelfDataManager::Ins());
}

void GameModuleManager::OnStart() {
	GetNode().name = "GameModuleManager";
}

}
