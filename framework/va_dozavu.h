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

	// Steps of start-up
	void ReadGameSettings();
	void CreateModules();

private:
	static VadoZavu &Current();

	GameSettings _settings;
	std::string _uid, _devID, _dataVer;
	std::unique_ptr<EventManager> _eventMgr;
	std::unique_ptr<EventController> _strEventMgr;
	std::unique_ptr<ResourceManager> _resMgr;
	std::unique_ptr<TableManager> _tableMgr;
	UIManager *_uiMgr = nullptr; // the module host owns what has its turn in every frame
	LocalDataManager *_dbMgr = nullptr;
	ServerDataManager *_serverDBMgr = nullptr;
	ServiceManager *_serviceMgr = nullptr;
	SceneManager *_sceneMgr = nullptr;
};

}
