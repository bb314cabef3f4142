#pragma once

#include <memory>
#include <string>

#include "engine/async/task.h"
#include "framework/events/event_controller.h"
#include "framework/events/event_manager.h"
#include "framework/game_settings.h"

namespace JXLite {

class LocalDataManager;
class ResourceManager;
class SceneManager;
class ServerDataManager;
class ServiceManager;
class TableManager;
class UIManager;

// Where every part of the game finds the framework's modules, who is playing, and how the game was started.
//
//	VadoZavu::UIMgr().ShowWindow<ShopPresenter>();
class VadoZavu {
public:
	VadoZavu();
	~VadoZavu();

	// Modules, in the order in which start-up makes them
	static LocalDataManager &DBMgr();
	static ServerDataManager &ServerDBMgr();
	static ServiceManager &ServiceMgr();
	static EventManager &EventMgr();
	static ResourceManager &ResMgr();
	static UIManager &UIMgr();
	static TableManager &TableMgr();
	static SceneManager &SceneMgr();
	static EventController &StrEventMgr();

	static const GameSettings &Settings();
	static const std::string &UID() { return Current()._uid; }
	static const std::string &DevID() { return Current()._devID; }
	static const std::string &DataVer() { return Current()._dataVer; }
	static constexpr std::string_view OS = "Linux"; // as the game server hears it
	static void SetUID(std::string uid) { Current()._uid = std::move(uid); }
	static void SetDevID(std::string devID) { Current()._devID = std::move(devID); }
	static void SetDataVer(std::string dataVer) { Current()._dataVer = std::move(dataVer); }

	// Seconds since 1970-01-01 UTC: the server's, or the device's when that can't be asked.
	static engine::Task<int64_t> ServerTimeAsync();

	// Asks whoever runs the scene to leave the game: 1002 for another account, 1003 to end at once.
	static void ExitApp(int errorCode);

	// For start-up, which reads the settings and fills the slots
	void ReadGameSettings();
	struct Slots {
		std::unique_ptr<EventManager> eventMgr;
		std::unique_ptr<EventController> strEventMgr;
		std::unique_ptr<ResourceManager> resMgr;
		std::unique_ptr<TableManager> tableMgr;
		UIManager *uiMgr = nullptr; // the module host owns what has its turn in every frame
		LocalDataManager *dbMgr = nullptr;
		ServerDataManager *serverDBMgr = nullptr;
		ServiceManager *serviceMgr = nullptr;
		SceneManager *sceneMgr = nullptr;
	} slots;

private:
	static VadoZavu &Current();

	GameSettings _settings;
	std::string _uid, _devID, _dataVer;
};

}
