#pragma once

#include "data/tables/battle_enums.h"

namespace DOvid {

class BaseBattle;
class CombatEntity;
struct HitInfo;

// Tells what happens in a battle to the passive skills that may wait for it. It keeps nothing: counts lie with the
// entities, and cool-downs with the skills.
class SkillConditionLogic {
public:
	explicit SkillConditionLogic(BaseBattle &battle) : _battle(battle) {}

	// A hit, heard by the attacker's skills
	void OnWhenHitEnemy(const HitInfo &hitInfo, CombatEntity &target); // a ball's; it also makes the target bleed
	void OnBeforePlayerAttackSettlement(CombatEntity &attacker, CombatEntity &target);
	void OnEventOnDodge(CombatEntity &attacker, CombatEntity &target);
	void OnEventOnCrit(CombatEntity &attacker, CombatEntity &target);
	void OnSuckBloodEvent(CombatEntity &attacker, CombatEntity &target);
	void KillEnemy(CombatEntity &attacker, CombatEntity &target);
	void OnAttacksCount(int skillID, CombatEntity &attacker);	   // counts a hit
	void OnCheckAttacksCount(int skillID, CombatEntity &attacker); // offers the count, which a cast uses up

	// A death, heard by the skills of whoever died
	void TriggerDead(CombatEntity *attacker, CombatEntity &target); // if it is dead, and once: OnDead by both
	void OnDead(CombatEntity *attacker, CombatEntity &target);

	// Monsters
	void OnMonsterBeFrozen(CombatEntity &monster); // heard by the hero
	void OnMonsterReachedBottom(CombatEntity &monster);
	void OnMoveNRow(CombatEntity &monster);

	// Levels and choices, heard by every hero
	void OnPlayerLvUp();
	void SelectSkillBegin(); // ends the buffs that the next choice gives anew
	void BattleItemAdded();
	void SelectSkillEnd();

private:
	BaseBattle &_battle;
};

}
