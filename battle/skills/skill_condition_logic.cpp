#include "battle/skills/skill_condition_logic.h"

namespace DOvid {

// TO BUILD (damage)
void SkillConditionLogic::OnWhenHitEnemy(const HitInfo &, CombatEntity &) {}
void SkillConditionLogic::OnBeforePlayerAttackSettlement(CombatEntity &, CombatEntity &) {}
void SkillConditionLogic::OnEventOnDodge(CombatEntity &, CombatEntity &) {}
void SkillConditionLogic::OnEventOnCrit(CombatEntity &, CombatEntity &) {}
void SkillConditionLogic::OnSuckBloodEvent(CombatEntity &, CombatEntity &) {}
void SkillConditionLogic::KillEnemy(CombatEntity &, CombatEntity &) {}
void SkillConditionLogic::OnAttacksCount(int, CombatEntity &) {}
void SkillConditionLogic::OnCheckAttacksCount(int, CombatEntity &) {}
void SkillConditionLogic::TriggerDead(CombatEntity *, CombatEntity &) {}
void SkillConditionLogic::OnDead(CombatEntity *, CombatEntity &) {}
void SkillConditionLogic::OnMonsterBeFrozen(CombatEntity &) {}
void SkillConditionLogic::OnMonsterReachedBottom(CombatEntity &) {}
void SkillConditionLogic::OnMoveNRow(CombatEntity &) {}
void SkillConditionLogic::OnPlayerLvUp() {}
void SkillConditionLogic::SelectSkillBegin() {
	(void)_battle;
}
void SkillConditionLogic::BattleItemAdded() {}
void SkillConditionLogic::SelectSkillEnd() {}

}
