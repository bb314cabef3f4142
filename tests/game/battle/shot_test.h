/*
 * Sets up a battle around one configurable shot skill and gives tests the means to fire it and
 * look at the result. BeginWith writes the group and shot templates and then starts the battle
 * with the skill's row, so it comes before Stand and Fire. Both of those let battle time pass,
 * which tests must count in their own timings.
 */
#pragma once

#include "battle/shots/base/shot_base.h"
#include "battle/shots/global_shot_manager.h"
#include "battle/shots/shoot_manager.h"
#include "engine/app/engine.h"
#include "tests/game/battle/skill_test.h"

// Skill 1 fires the group N_test at the three nearest enemies, and each of its hits deals 100.
class ShotTest : public SkillTest {
protected:
	// What is added to the lines of the templates and to the skill's row.
	struct Volley {
		std::string shot = "NonPhysics";
		std::string skill = "HurtType=1";
		std::string emitter;
		std::string pattern = "RotationFreeze=no";
		std::string group;
		std::string body = "collider circle radius=0.3 trigger";
	};

	void BeginWith(const Volley &volley, std::vector<std::string> moreSkills = {}) {
		// The volley's emitter text follows the defaults, so a repeated setting such as
		// ShotSpeed=0 or Shot=nothing wins over the one written here.
		Write("BulletGroup/N_test", fmt::format("node N_test\n\tbullet-group {}\n\tnode Pattern\n\t\tpattern {}\n"
												"\t\t\temitter Shot=test ShotSpeed=10 {}\n",
												volley.group, volley.pattern, volley.emitter));
		Write("Shots/test", fmt::format("node test\n\tshot {}\n\t{}\n", volley.shot, volley.body));
		moreSkills.push_back("ID=1 SkillType=1 SkillActionType=1 AttrDamage=17;1;100 TargetType=1 FilterCondition=2;3 "
							 "AttRange=40 BulletConfig=N_test " +
							 volley.skill);
		SkillTest::BeginWith(moreSkills);
		// With no dodging, hits on the hero can be counted exactly.
		Set(Hero(), DOvid::AttrType::Dodge, 0);
	}
	void Write(const std::string &prefab, const std::string &text) {
		ASSERT_TRUE(engine::WriteFileAtomically(player.OwnCopyOf("templates/DOvid/Prefabs/" + prefab + ".txt"), text));
	}
	// An error logged during the battle fails the test even if its own checks passed; tests that
	// expect errors override this.
	void TearDown() override { EXPECT_EQ(player.Errors(), std::vector<std::string>{}); }

	// One that stands still, straight above the hero in column 3.
	DOvid::MonsterEntity &Stand(int column, int row) {
		DOvid::MonsterEntity &monster = Spawn(Dummy, column, row);
		Set(monster, DOvid::AttrType::SlowDown, 10000);
		player.Wait(1); // its birth
		return monster;
	}
	DOvid::BaseSkill &Fire(DOvid::CombatEntity &owner, double seconds) {
		// A second Fire by the same owner reuses its skill instead of adding another.
		DOvid::BaseSkill *skill = owner.GetSkillComponent().GetSkillByID(1);
		if (!skill)
			skill = &Give(owner, 1);
		// FirstSkillTarget reads what UpdateTarget has found, so the order matters.
		skill->UpdateTarget();
		skill->StartCast({}, skill->FirstSkillTarget());
		player.Wait(seconds);
		return *skill;
	}

	DOvid::GlobalShotManager &Globals() { return Battle().Shots().Globals(); }
	std::vector<engine::Node *> Shots(bool alsoParked = false) {
		std::vector<engine::Node *> shots;
		player.Engine().world.Root().Each([&](engine::Node &node) {
			// A parked shot has ended but its node is still in the world.
			if (const auto *shot = node.Get<DOvid::ShotBase>(); shot && (alsoParked || !shot->HasEnded()))
				shots.push_back(&node);
		});
		return shots;
	}
};
