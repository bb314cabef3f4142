/*
 * Runs the cast of a summoning up to the point where a derived class takes over in DoSummon. The
 * parameter helpers belong together: HasParams checks the row before WholeParam reads from it.
 */
#include "battle/skills/kinds/summon_show.h"

#include "battle/entities/entity_manager.h"
#include "battle/systems/base_battle.h"
#include "data/game_config.h"
#include "framework/jxlite_log.h"
#include "player/data_manager.h"
#include "player/tools/number_tools.h"

using engine::Ref;
using engine::Task;
using namespace Main::GameConfig;

namespace DOvid {

Task<> SummonShow::Execute(HitInfo, Ref<CombatEntity>) {
	OnBeginAttack();
	co_await Prepare();
	DoSummon();
}

std::array<float, 2> SummonShow::GetAttrRate() const {
	// Both rates scale with this one strength.
	const float strength = Battle.Entities().GetHeroMaxRateOfFightToGridCount();
	return {strength * Main::GlobalFloat(GlobalConfig::MonsterHpPara) / PERCENT_W,
			strength * Main::GlobalFloat(GlobalConfig::MonsterAtkPara, 0, 1)};
}

bool SummonShow::HasParams(size_t count) const {
	const auto &params = GetTypeParamsCfg();
	const bool has = !params.empty() && params[0].size() >= count;
	if (!has)
		JXLite::Debugger::LogError(JXLite::LogKey::DEV5, "召唤技能参数错误");
	return has;
}

int SummonShow::WholeParam(size_t index) const {
	// An index beyond the row makes at() throw; 2.5 gives 2 and 3.5 gives 4.
	return Main::SaturateToInt(std::nearbyint(GetTypeParamsCfg().at(0).at(index)));
}

}
