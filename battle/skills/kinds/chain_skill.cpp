/*
 * Supplies what chain skills share: length, drawn line and search. FindNextTarget only reads
 * _chosenList, so the derived class must clear it and enter each target.
 */
#include "battle/skills/kinds/chain_skill.h"

#include "battle/effects/effect_manager.h"
#include "battle/skills/target_factory.h"
#include "battle/systems/base_battle.h"

namespace DOvid {

int ChainSkill::ChainLength() const {
	const std::vector<int> &filter = GetFilterConditiontCfg();
	// Without a second number the length is 0.
	return filter.size() > 1 ? filter[1] : 0;
}

void ChainSkill::PlayEffect(Vec2 from, Vec2 to) {
	if (const std::vector<int> &effects = GetSkillEffectCfg(); !effects.empty())
		Battle.Effects().ShowEffect(effects[0], {from, to});
}

CombatEntity *ChainSkill::FindNextTarget(Vec2 from, ECamp camp) const {
	return Battle.Targets().SelectTarget(*this, from, camp, _chosenList);
}

}
