#include "battle/buffs/buff_component.h"

namespace DOvid {

// TO BUILD (damage)
bool BuffComponent::CheckShareBuff() const {
	return false;
}
void BuffComponent::AddBuff(int, CombatEntity *, int, int) {}
void BuffComponent::OnFixedUpdate() {}
void BuffComponent::CheckRemove(EBuffRemoveType, AttrType, int) {}
void BuffComponent::CheckRemove(EBuffRemoveType, std::span<const int>, AttrType, int) {}
BuffComponent::BuffList BuffComponent::GetBuffByID(int) const {
	return {};
}
void BuffComponent::RemoveBuffByID(int) {}
void BuffComponent::RemoveBuffBySkillId(int, int) {}
void BuffComponent::ClearDeathBuffs() {}
void BuffComponent::ClearBuffs() {}

}
