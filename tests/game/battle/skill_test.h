#pragma once

#include "battle/entities/monster/monster_entity.h"
#include "battle/game_manager.h"
#include "battle/skills/base_skill.h"
#include "battle/skills/skill_component.h"
#include "data/tables/battle_enums.h"
#include "tests/support/battle_test.h"

// A still field on which only the test's skills act: no waves come, and the hero throws nothing.
class SkillTest : public BattleTest {
protected:
	static constexpr int Dummy = 9001, Stayer = 9002, Big = 9003; // monsters without skills, with 1000 health

	// Rows of skills are numbered from 1; those that deal damage deal a flat amount.
	void BeginWith(const std::vector<std::string> &skills) {
		AddRows("Skill", skills);
		const std::string monster = " MonsterModel=monster-sootling Scale=1 Area=0;0 "
									"Attribute=3;1000|2;1000|17;100|7;0 SkillID=0";
		AddRows("XMonster",
				{"ID=9001 MonsterType=1 AttackType=1" + monster, "ID=9002 MonsterType=1 AttackType=2" + monster,
				 "ID=9003 MonsterType=2 AttackType=1" + monster});
		Begin();
		Hero().GetBallComponent().Enabled = false;
		player.Wait(0.5);
		Battle().Game().RefreshTimeSpeed(DOvid::TimeSpeedState::Default); // past the first offer
		journeys::StopWaves(player);
		player.Wait(1);
		Set(Hero(), DOvid::AttrType::CritRate, 0);
	}

	DOvid::MonsterEntity &Spawn(int id, int column, int row) { return journeys::Spawn(player, id, column, row); }
	static void Set(DOvid::CombatEntity &entity, DOvid::AttrType id, float value) {
		entity.AttrComponent.SetValue(id, {.Override = value});
	}
	static int Health(const DOvid::CombatEntity &entity) { return entity.GetAttValue(DOvid::AttrType::HP); }
	static int Wounds(const DOvid::CombatEntity &entity) {
		return entity.GetAttValue(DOvid::AttrType::MaxHP) - Health(entity);
	}
	static DOvid::BaseSkill &Give(DOvid::CombatEntity &owner, int skillID) {
		if (DOvid::BaseSkill *skill = owner.GetSkillComponent().AddSkill(skillID))
			return *skill;
		throw std::logic_error("no such skill");
	}
	void Cast(DOvid::CombatEntity &owner, int skillID, DOvid::CombatEntity *target = nullptr, double seconds = 0.1) {
		Give(owner, skillID).StartCast({}, target);
		player.Wait(seconds);
	}
};
