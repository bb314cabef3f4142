#include "battle/skills/base_skill.h"

namespace DOvid {

// TO BUILD (damage)
void BaseSkill::DoDamage(CombatEntity &, int, EHurtType) {}
void BaseSkill::DoHemophagia(CombatEntity &, CombatEntity &, int) {}
void BaseSkill::DoHitEffect(CombatEntity &) {}
void BaseSkill::DoSkillEffect() {}
void BaseSkill::DoReleaseEffect() {}
void BaseSkill::DoPerpareEffect() {}
void BaseSkill::DoEffect(int, std::string_view) {}
void BaseSkill::DoEffect(int, Vec2) {}

}
