/*
 * Decides whether one row of conditions holds. CheckCondition reads the row's Type and passes it
 * to one of three tests: a random roll, the state of the entity, or a comparison with the event
 * being raised. A Type outside these three gives false.
 */
#include "battle/skills/skill_condition_manager.h"

#include "battle/entities/combat_entity.h"
#include "data/game_config.h"
#include "data/tables/battle_rows.h"
#include "engine/core/random.h"

using Main::SkillConditionCfg;
using Main::GameConfig::PERCENT_W;

namespace DOvid::SkillConditionManager {

bool CheckCondition(engine::Random &random, const CombatEntity *entity, const SkillConditionCfg *row,
					ConditionType event, ConditionArg arg) {
	if (!row)
		return false;
	switch (ConditionKind{row->Type}) {
		case ConditionKind::Chance: return !row->Params.empty() && PercentCondition(random, row->Params[0]);
		case ConditionKind::State: return StateCondition(entity, *row);
		case ConditionKind::Event: return CheckEventCondition(*row, event, arg);
	}
	return false;
}

bool CheckEventCondition(const SkillConditionCfg &row, ConditionType event, ConditionArg arg) {
	// An event row holds for its own event alone, so the parameters below are read in the sense of
	// that event.
	if (ConditionType{row.Condition} != event)
		return false;
	const bool hasBoth = arg && !row.Params.empty();
	switch (event) {
		// A first parameter of 0 accepts every side.
		case ConditionType::WhenHitEnemy: return hasBoth && (row.Params[0] == 0 || row.Params[0] == *arg);
		case ConditionType::AttackCount: return hasBoth && *arg >= row.Params[0];
		// An empty optional compares as less than any number, so a missing argument gives false
		// here without a check of its own.
		case ConditionType::DeathBlow: return arg >= 1;
		// The test for 0 has to stand before the remainder, which would otherwise divide by zero.
		case ConditionType::MonsterMoveStepCount: return hasBoth && row.Params[0] != 0 && *arg % row.Params[0] == 0;
		// The other events hold by being raised; their argument and parameters are not looked at.
		default: return true;
	}
}

bool StateCondition(const CombatEntity *entity, const SkillConditionCfg &row) {
	return entity && entity->IsInConditionState(row);
}

// The roll may be 10000 itself, and what is certain must hold then too.
bool PercentCondition(engine::Random &random, int percent) {
	// A percent of 2500 holds for rolls below 2500. With 0 it can't hold, as no roll from 0
	// upwards is less than 0.
	return random.Real(0, PERCENT_W) < static_cast<float>(percent) || percent >= PERCENT_W;
}

}
