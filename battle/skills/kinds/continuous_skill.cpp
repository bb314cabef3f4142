/*
 * Hands a series of effect pulses to the battle as a task of its own, so the cast needn't wait for
 * them. PlayPulses keeps the count and the time, while Pulse looks for target and place afresh
 * each time.
 */
#include "battle/skills/kinds/continuous_skill.h"

#include "battle/skills/target_factory.h"
#include "battle/systems/base_battle.h"
#include "engine/async/scheduler.h"
#include "framework/jxlite_log.h"

using engine::Ref;
using engine::Task;
using JXLite::JXLiteLog;

namespace DOvid {

Task<> ContinuousSkill::Execute(HitInfo, Ref<CombatEntity>) {
	co_await Prepare();
	Battle.Start(PlayPulses());
}

Task<> ContinuousSkill::PlayPulses() {
	// The task outlives Execute, so it must itself keep the skill alive across its waits.
	const std::shared_ptr<BaseSkill> self = shared_from_this();
	const auto &params = GetTypeParamsCfg();
	if (GetSkillEffectCfg().empty() || params.empty() || params[0].size() < 2)
		co_return;
	const int pulses = static_cast<int>(params[0][0]), interval = static_cast<int>(params[0][1]);
	// Three pulses at 500 play at 0, 500 and 1000 milliseconds.
	for (int pulse = 0; pulse < pulses; ++pulse) {
		Pulse();
		co_await engine::Milliseconds(interval);
	}
}

void ContinuousSkill::Pulse() {
	const bool isOnTarget = ESkillPositionType{Config.SkillPosition} == ESkillPositionType::Target;
	const CombatEntity *target = isOnTarget ? GetTarget() : nullptr;
	// Only this pulse is dropped; the next one searches again.
	if (isOnTarget && !target)
		return;
	const std::vector<Vec2> positions = Battle.Targets().GetSkillPos(*Owner, target, *this);
	if (positions.empty()) {
		JXLiteLog::LogWarning("Skill ", ID, " has no place for its pulse");
		return;
	}
	// Ids of 0 or less are passed over.
	for (const int effectId : GetSkillEffectCfg())
		if (effectId > 0)
			DoEffect(effectId, positions.front());
}

// Its range counts from the field's origin. The finder answers only with the living.
CombatEntity *ContinuousSkill::GetTarget() const {
	return Battle.Targets().SelectTarget(*this, {0, 0}, EnemyCamp());
}

}
