/*
 * Builds a level's monsters, effects, windows and item icons out of sight, has the engine rehearse
 * them and throws them away. RehearseBattle owns the order: the Add helpers fill an inactive stage
 * node and a list of components, and both have to live until Rehearse returns.
 */
#include "battle/effects/battle_rehearsal.h"

#include "battle/choices/x_ball_tools.h"
#include "battle/effects/path_config.h"
#include "data/tables/battle_enums.h"
#include "data/tables/battle_rows.h"
#include "data/tables/shared_rows.h"
#include "data/tables/table_manager.h"
#include "engine/app/engine.h"
#include "framework/va_dozavu.h"
#include "ui/pane.h"

using namespace Main;
using engine::Node;
using JXLite::VadoZavu;

namespace DOvid {
namespace {

using Components = std::vector<std::unique_ptr<engine::ui::Component>>;

constexpr const char *Windows[] = {"X_UpgradeSelectWin", "X_UpgradeAttrWin", "X_TakenCardWin", "X_EntityDetail",
								   "X_FusionBallWin",	 "X_PauseWin",		 "X_SettlementWin"};

struct ItemCell {
	const char *component, *icon;
};
constexpr ItemCell CellsOfItems[] = {{"X_UpgradeSelectWin/Choice", "loader_icon"},
									 {"XCommon/CarriedSlot", "icon_ball"}};

// Ids without a row are passed over; an id listed twice is instantiated twice.
void AddMonsters(const XLevelCfg &level, engine::Templates &templates, Node &stage) {
	for (const auto *ids : {&level.MonsterID, &level.BossID})
		for (const int id : *ids)
			if (const auto *row = VadoZavu::TableMgr().GetTableData<XMonsterCfg>(id))
				templates.Instantiate(PathConfig::BattlePrefabPath("Monsters/" + row->MonsterModel), stage);
}

void AddEffects(engine::Templates &templates, Node &stage) {
	for (const EffectCfg &row : VadoZavu::TableMgr().GetTable<EffectCfg>())
		templates.Instantiate(row.Path, stage);
}

void AddWindows(engine::ui::Layouts &layouts, Components &windows) {
	// On only while the windows are created, and off again before AddItems and any later use of
	// the same layouts.
	layouts.showsSamples = true;
	for (const char *name : Windows)
		windows.push_back(layouts.Create(name, "Main"));
	layouts.showsSamples = false;
}

void AddItems(engine::ui::Layouts &layouts, Components &windows) {
	for (const BattleItemsCfg &row : VadoZavu::TableMgr().GetTable<BattleItemsCfg>())
		if (EBattleItemType{row.Type} != EBattleItemType::MiniBall)
			for (const ItemCell &cell : CellsOfItems) {
				windows.push_back(layouts.Create(cell.component));
				JXLite::Pane(*windows.back()).SetIcon(cell.icon, XBallTools::IconOf(row.ID));
			}
}

}

void RehearseBattle(engine::Engine &engine, const XLevelCfg &level) {
	// Before the screen has drawn for the first time, the rehearsal is skipped altogether.
	if (!engine.screen.HasDrawn())
		return;
	Node &stage = engine.world.Add("Rehearsal");
	stage.SetActive(false); // so that nothing on it wakes
	AddMonsters(level, engine.templates, stage);
	AddEffects(engine.templates, stage);
	Components windows;
	AddWindows(engine.ui.GetLayouts(), windows);
	AddItems(engine.ui.GetLayouts(), windows);
	engine.Rehearse(stage, windows);
	// The stage was added to the world and needs its own Destroy; the windows go with their vector
	// of unique_ptr on return.
	stage.Destroy();
}

}
