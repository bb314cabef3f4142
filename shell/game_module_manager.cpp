#include "shell/game_module_manager.h"

#include <algorithm>

#include "account/mail/mail_manager.h"
#include "engine/world/node.h"
#include "framework/assets/sim_cache_manager.h"
#include "framework/events/app_events.h"
#include "framework/events/event_controller.h"
#include "framework/scene/base_scene.h"
#include "framework/va_dozavu.h"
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

void GameModuleManager::OnCreated() {
	GetNode().name = "GameModuleManager";
	JXLite::EventController &events = JXLite::VadoZavu::StrEventMgr();
	events.AddEvent(JXLite::JXLiteEventConfig::Scene::EnterScene, *this, &GameModuleManager::OnEnterScene);
	events.AddEvent(JXLite::JXLiteEventConfig::Scene::ExitScene, *this, &GameModuleManager::OnExitScene);
	events.AddEvent(TimeManager::DailyChangeEvent, *this, &GameModuleManager::OnDailyChange);
}

// Not in the hook above, whose failure would only be a line in the log: start-up must hear of it.
void GameModuleManager::StartGame() {
	CreateManager();
	for (IManager *manager : _mgrList)
		manager->Init();
	_isStart = true;
}

void GameModuleManager::AddManager(IManager &manager) {
	if (std::find(_mgrList.begin(), _mgrList.end(), &manager) != _mgrList.end())
		return;
	_mgrList.push_back(&manager);
	std::stable_sort(_mgrList.begin(), _mgrList.end(),
					 [](const IManager *a, const IManager *b) { return a->Priority < b->Priority; });
}

void GameModuleManager::OnFrame() {
	if (_isStart)
		for (IManager *manager : _mgrList)
			manager->OnUpdate();
}

void GameModuleManager::OnFixedStep() {
	if (_isStart)
		for (IManager *manager : _mgrList)
			manager->OnFixedUpdate();
}

void GameModuleManager::OnApplicationFocus(bool hasFocus) {
	if (_isStart)
		for (IManager *manager : _mgrList)
			manager->OnApplicationFocus(hasFocus);
}

void GameModuleManager::OnApplicationQuit() {
	if (_isStart)
		for (IManager *manager : _mgrList)
			manager->OnApplicationQuit();
}

void GameModuleManager::OnEnterScene(const JXLite::Args &args) {
	for (IManager *manager : _mgrList)
		manager->EnterScene(args.Get<JXLite::BaseScene *>(0));
}

void GameModuleManager::OnExitScene(const JXLite::Args &args) {
	for (IManager *manager : _mgrList)
		manager->ExitScene(args.Get<JXLite::BaseScene *>(0));
}

void GameModuleManager::OnDailyChange(const JXLite::Args &) {
	for (IManager *manager : _mgrList)
		manager->OnDailyChange();
}

}
