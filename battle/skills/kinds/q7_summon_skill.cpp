/*
 * Places further monsters around a casting monster. After the charge-up DoSkill hands each
 * parameter row of three or more numbers to Summon, which finds the monster's table row, works out
 * a position and asks the map whether its shape fits. A row that fails is dropped, and the next
 * one still gets its turn.
 */
#include "battle/skills/kinds/q7_summon_skill.h"

#include "battle/entities/monster/monster_entity.h"
#include "battle/systems/base_battle.h"
#include "battle/systems/map_system.h"
#include "battle/systems/wave_system.h"
#include "data/tables/table_manager.h"
#include "framework/jxlite_log.h"
#include "framework/va_dozavu.h"

using engine::Ref;
using engine::Task;
using JXLite::JXLiteLog;

namespace DOvid {

Task<> Q7SummonSkill::DoSkill(HitInfo hitInfo, Ref<CombatEntity> target) {
	BeginCast(hitInfo, target.Get());
	co_await Prepare();
	if (Owner->Type != EntityType::Monster) {
		JXLiteLog::LogWarning("Skill ", ID, " summons only for monsters");
		co_return;
	}
	for (const std::vector<float> &params : Config.TypeParams)
		if (params.size() >= 3)
			Summon(params);
}

void Q7SummonSkill::Summon(std::span<const float> params) {
	const auto *row =
		JXLite::VadoZavu::TableMgr().GetTableData<Main::XMonsterCfg>(static_cast<int>(std::nearbyint(params[0])));
	if (!row)
		return;
	MapSystem &map = Battle.GetSystem<MapSystem>();
	const Vec2 cells{std::nearbyint(params[1]), std::nearbyint(params[2])}; // halves go to the even neighbour
	// With cells of 50 by 50, 2 columns and -1 rows give an offset of (100, -50).
	const Vec2 position = Owner->AnchorPosition() + cells * map.Tilemap().cellSize;
	if (map.CanPlace(MonsterEntity::ShapeOf(*row), position, row->MonsterType))
		Battle.GetSystem<WaveSystem>().CreateMonster(*row, position);
}

}
