#include "battle/skills/target_factory.h"

namespace DOvid {

// TO BUILD (damage)
TargetList TargetFactory::SelectTargets(ECamp, const BaseSkill &, Vec2, Exclusions) {
	(void)_battle;
	return {};
}
CombatEntity *TargetFactory::SelectTarget(const BaseSkill &, Vec2, ECamp, Exclusions) {
	return nullptr;
}
int TargetFactory::GetTargetCount(const CombatEntity &) const {
	return 0;
}
TargetList TargetFactory::SelectHeroTargets(ECamp, const BaseSkill &) {
	return {};
}
CombatEntity *TargetFactory::SelectHeroTarget(const BaseSkill &, ECamp) {
	return nullptr;
}
std::vector<Vec2> TargetFactory::GetSkillPos(const CombatEntity &, const CombatEntity *, const BaseSkill &) {
	return {};
}
std::vector<Vec2> TargetFactory::GetPositions(int, int, ECamp) {
	return {};
}

}
