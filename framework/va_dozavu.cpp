/*
 * Reaches the one locator that the current Game holds and hands out its modules by reference. The
 * module accessors dereference their slot unchecked, so start-up must fill a slot before its
 * accessor is called.
 */
#include "framework/va_dozavu.h"

#include "data/records/server_data_manager.h"
#include "data/tables/table_manager.h"
#include "engine/app/engine.h"
#include "framework/assets/resource_manager.h"
#include "framework/device_clock.h"
#include "framework/events/app_events.h"
#include "framework/game.h"

namespace JXLite {

// Defined here rather than in the header, where ResourceManager and TableManager are incomplete
// and their unique_ptrs couldn't delete them.
VadoZavu::VadoZavu() = default;
VadoZavu::~VadoZavu() = default;

VadoZavu &VadoZavu::Current() {
	return Game::Current().locator;
}

LocalDataManager &VadoZavu::DBMgr() {
	return *Current().slots.dbMgr;
}
ServerDataManager &VadoZavu::ServerDBMgr() {
	return *Current().slots.serverDBMgr;
}
ServiceManager &VadoZavu::ServiceMgr() {
	return *Current().slots.serviceMgr;
}
EventManager &VadoZavu::EventMgr() {
	return *Current().slots.eventMgr;
}
ResourceManager &VadoZavu::ResMgr() {
	return *Current().slots.resMgr;
}
UIManager &VadoZavu::UIMgr() {
	return *Current().slots.uiMgr;
}
TableManager &VadoZavu::TableMgr() {
	return *Current().slots.tableMgr;
}
SceneManager &VadoZavu::SceneMgr() {
	return *Current().slots.sceneMgr;
}
EventController &VadoZavu::StrEventMgr() {
	return *Current().slots.strEventMgr;
}
const GameSettings &VadoZavu::Settings() {
	return Current()._settings;
}

void VadoZavu::ReadGameSettings() {
	const Game &game = Game::Current();
	// Read replaces the settings whole, so it has to come before Take, or the start options would
	// be lost.
	_settings = GameSettings::Read(game.engine.settings.assets / "gameSettings");
	_settings.Take(game.options.settings);
}

engine::Task<int64_t> VadoZavu::ServerTimeAsync() {
	// Tests the slot itself, since ServerDBMgr() would dereference the null pointer.
	if (!Current().slots.serverDBMgr)
		co_return DeviceClock::Now();
	co_return co_await ServerDBMgr().GetServerTime();
}

void VadoZavu::ExitApp(int errorCode) {
	constexpr int anotherAccount = 1002; // whose saves the next start gets from the server
	// Stored before the event goes out, so the flag is set by the time a receiver acts on it.
	if (errorCode == anotherAccount)
		Game::Current().engine.preferences.SetText("GAME_SETTING_LOAD_SERVER", "true");
	ExitAppEvent message;
	message.ErrorCode = errorCode;
	EventMgr().SendMessage(ExitAppRequest, message);
}

}
