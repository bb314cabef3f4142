#include "battle/skills/base_skill.h"

namespace DOvid {

// TO BUILD (damage)
bool BaseSkill::TriggerCondition(CombatEntity *, CombatEntity *, ConditionType, const HitInfo &, std::optional<int>) {
	return false;
}
void BaseSkill::TriggerCondition(CombatEntity &) {}
bool BaseSkill::TriggerSpecialSkill(CombatEntity *, CombatEntity *, ConditionType) const {
	return false;
}
bool BaseSkill::CheckNextSkillCondition(int) const {
	return false;
}

}
