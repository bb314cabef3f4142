#include "framework/va_dozavu.h"

#include "data/build_keys.h"
#include "data/records/local_data_manager.h"
#include "data/records/server_data_manager.h"
#include "data/tables/all_tables.h"
#include "data/tables/table_manager.h"
#include "engine/app/engine.h"
#include "framework/assets/resource_manager.h"
#include "framework/events/app_events.h"
#include "framework/game.h"
#include "framework/scene/scene_manager.h"
#include "services/server/hot_fix_manager.h"
#include "services/server/service_manager.h"
#include "ui/ui_manager.h"

namespace JXLite {

VadoZavu::VadoZavu() = default;
VadoZavu::~VadoZavu() = default;

VadoZavu &VadoZavu::Current() {
	return Game::Current().locator;
}

LocalDataManager &VadoZavu::DBMgr() {
	return *Current()._dbMgr;
}
ServerDataManager &VadoZavu::ServerDBMgr() {
	return *Current()._serverDBMgr;
}
ServiceManager &VadoZavu::ServiceMgr() {
	return *Current()._serviceMgr;
}
EventManager &VadoZavu::EventMgr() {
	return *Current()._eventMgr;
}
ResourceManager &VadoZavu::ResMgr() {
	return *Current()._resMgr;
}
UIManager &VadoZavu::UIMgr() {
	return *Current()._uiMgr;
}
TableManager &VadoZavu::TableMgr() {
	return *Current()._tableMgr;
}
SceneManager &VadoZavu::SceneMgr() {
	return *Current()._sceneMgr;
}
EventController &VadoZavu::StrEventMgr() {
	return *Current()._strEventMgr;
}
const GameSettings &VadoZavu::Settings() {
	return Current()._settings;
}

void VadoZavu::ReadGameSettings() {
	const Game &game = Game::Current();
	_settings = GameSettings::Read(game.engine.settings.assets / "gameSettings");
	_settings.Take(game.options.settings);
}

// The order is that in which they have their turn in each frame. Tweens, sound and pools are the engine's.
void VadoZavu::CreateModules() {
	Game &game = Game::Current();
	engine::Engine &engine = game.engine;
	_dbMgr = &game.modules.Create<LocalDataManager>(engine.clock, engine.settings.data);
	_serverDBMgr = &game.modules.Create<ServerDataManager>(engine, *_dbMgr);
	_serviceMgr = &game.modules.Create<ServiceManager>();
	_eventMgr = std::make_unique<EventManager>();
	_resMgr = std::make_unique<ResourceManager>(engine.templates);
	_uiMgr = &game.modules.Create<UIManager>(engine.ui);
	_tableMgr = std::make_unique<TableManager>(
		Main::AllTables(), TableSources{engine.settings.assets, HotFixManager::Folder(),
										[] { return std::string(GetBuildKeys().qaData); }, // in every environment
										std::string(GetBuildKeys().tableIv), _settings.IsShowLog});
	_sceneMgr = &game.modules.Create<SceneManager>();
	_strEventMgr = std::make_unique<EventController>("STREVENTMGR", 0);
}

engine::Task<int64_t> VadoZavu::ServerTimeAsync() {
	if (!Current()._serverDBMgr)
		co_return static_cast<int64_t>(Game::Current().engine.clock.WallNow());
	co_return co_await ServerDBMgr().GetServerTime();
}

void VadoZavu::ExitApp(int errorCode) {
	constexpr int anotherAccount = 1002; // whose saves the next start gets from the server
	if (errorCode == anotherAccount)
		Game::Current().engine.preferences.SetText("GAME_SETTING_LOAD_SERVER", "true");
	ExitAppEvent message;
	message.ErrorCode = errorCode;
	EventMgr().SendMessage(ExitAppRequest, message);
}

}
