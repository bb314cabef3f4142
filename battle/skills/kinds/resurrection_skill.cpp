/*
 * Adds a configured value, as many times as configured, to the list on the owner's death
 * component.
 */
#include "battle/skills/kinds/resurrection_skill.h"

#include "battle/entities/hero/hero_death_component.h"
#include "battle/skills/target_factory.h"
#include "framework/jxlite_log.h"

using engine::Ref;
using engine::Task;
using JXLite::JXLiteLog;

namespace DOvid {

Task<> ResurrectionSkill::DoSkill(HitInfo, Ref<CombatEntity>) {
	const EAttackTargetType served{Config.TargetType};
	// Such a skill ends here without a log entry.
	if (Config.FilterCondition.empty() || served == EAttackTargetType::Grid)
		return {};
	// A first row of {2, 50} appends 50 twice; a count below 1 appends nothing.
	auto *death = dynamic_cast<HeroDeathComponent *>(Owner->GetDeathComponent());
	if (served != EAttackTargetType::Self)
		JXLiteLog::LogError("复活技能只支持TargetType 2 和 101");
	else if (!death)
		JXLiteLog::LogWarning("Skill ", ID, " resurrects only heroes");
	else if (!Config.TypeParams.empty() && Config.TypeParams[0].size() > 1)
		for (int left = static_cast<int>(Config.TypeParams[0][0]); left > 0; --left)
			death->Resurrections.push_back(static_cast<int>(Config.TypeParams[0][1]));
	return {};
}

}
