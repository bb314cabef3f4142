#include "battle/skills/skill_component.h"

namespace DOvid {

// TO BUILD (casting)
void SkillComponent::OnActive() {}
void SkillComponent::OnAttributeChanged(AttrType) {}
void SkillComponent::OnRelease() {}
void SkillComponent::OnSelectSkillBegin() {}
void SkillComponent::OnSelectSkillEnd() {}
BaseSkill *SkillComponent::AddSkill(int, bool) {
	return nullptr;
}
void SkillComponent::RemoveSkill(BaseSkill &) {}
void SkillComponent::RemoveSkill(int) {}
void SkillComponent::RemoveSkillByInsId(int) {}
BaseSkill *SkillComponent::GetSkillByInsId(int) const {
	return nullptr;
}
BaseSkill *SkillComponent::GetSkillByID(int) const {
	return nullptr;
}
float SkillComponent::GetMaxAttackRange() const {
	return 0;
}
void SkillComponent::ProcessSkill() {}
void SkillComponent::ResetSkillsCDTime() {}
bool SkillComponent::CheckPassiveSkill(CombatEntity *, CombatEntity *, ConditionType, const HitInfo &,
									   std::optional<int>) {
	return false;
}
std::span<const int> SkillComponent::CheckSpecialSkill(CombatEntity *, CombatEntity *, ConditionType,
													   ESkillType) const {
	return {};
}
void SkillComponent::OnDoNextSkill(int, CombatEntity *, const HitInfo &, std::optional<std::span<const Vec2>>) {}

}
