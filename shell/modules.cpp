#include "shell/modules.h"

#include "data/build_keys.h"
#include "data/records/local_data_manager.h"
#include "data/records/server_data_manager.h"
#include "data/tables/all_tables.h"
#include "data/tables/table_manager.h"
#include "engine/app/engine.h"
#include "framework/assets/resource_manager.h"
#include "framework/game.h"
#include "framework/scene/scene_manager.h"
#include "services/analytics/telemetry.h"
#include "services/server/hot_fix_manager.h"
#include "services/server/service_manager.h"
#include "ui/ui_manager.h"

using namespace JXLite;

namespace Main {

// The order is that in which they have their turn in each frame. Tweens, sound and pools are the engine's.
void CreateModules(Game &game) {
	VadoZavu::Slots &slots = game.locator.slots;
	engine::Engine &engine = game.engine;
	slots.dbMgr = &game.modules.Create<LocalDataManager>(engine.clock, engine.settings.data);
	slots.serverDBMgr = &game.modules.Create<ServerDataManager>(engine, *slots.dbMgr);
	slots.serviceMgr = &game.modules.Create<ServiceManager>();
	slots.eventMgr = std::make_unique<EventManager>();
	slots.resMgr = std::make_unique<ResourceManager>(engine.templates);
	slots.uiMgr = &game.modules.Create<UIManager>(engine.ui);
	slots.tableMgr = std::make_unique<TableManager>(
		Main::AllTables(), TableSources{engine.settings.assets, HotFixManager::Folder(),
										[] { return std::string(GetBuildKeys().qaData); }, // in every environment
										std::string(GetBuildKeys().tableIv), VadoZavu::Settings().IsShowLog});
	slots.sceneMgr = &game.modules.Create<SceneManager>(
		[&engine](const std::string &scene) { engine.world.Add("SceneMarks").Add<PerfSightMono>(scene); });
	slots.strEventMgr = std::make_unique<EventController>("STREVENTMGR", 0);
}

}
