/*
 * Checks how changes to table rows and picked items reach skills, buffs and heroes. The fixture
 * replaces three tables with tiny ones before the battle begins, and the expected values follow
 * from those rows. Changes go through the list tool and are read back from live skills, attributes
 * and the logged errors.
 */
#include "battle/buffs/buff_component.h"
#include "battle/entities/hero/player_entity.h"
#include "battle/skills/skill_component.h"
#include "battle/skills/skill_list_tool.h"
#include "data/tables/hero_rows.h"
#include "tests/game/battle/combat_test.h"

using namespace DOvid;
using enum AttrType;
using enum ESkillModifyFlag;

namespace {

class SkillListTest : public CombatTest {
protected:
	void SetUp() override {
		UseTable("Skill", "ID^SkillType^SkillActionType^SkillCD^DelayShotTime", {"1^12^2^2000^100"});
		UseTable("XBuff", "ID^Rate^BuffType^LifeTime^EffectParam^OverlayType^OverlayNum", {"1^-1^1^-1^17;1;10^2^9"});
		// Items 1 to 3 carry quality and weight for the automatic choice; item 6 has a parameter
		// its effect rejects.
		UseTable("BattleItems", "ID^Prefab^SkillEffectType^AttributePara^SkillQuality^AiWeight",
				 {"1001^ball-spark;trail-spark^^^^", "1^^1;1^17;1;10|3;0;1000^3^5", "2^^7^2^3^9", "3^^8^1^2^99",
				  "4^^3^1^^", "5^^4^1^^", "6^^9^1^^"});
		BeginOnEmptyField();
	}

	SkillListTool &Lists() { return Battle().SkillLists(); }
};

}

TEST_F(SkillListTest, ChangedRowsAreWhatSkillsAndBuffsRead) {
	// Created before the changes, so they have to reach a skill that already exists.
	const BaseSkill &skill = *Hero().GetSkillComponent().AddSkill(1);
	Lists().UpdateSkillModify(1, {{"SkillCD", Add}}, "-500");
	Lists().UpdateSkillModify(1, {{"SkillCD", Add}}, "-200");
	// Additions pile up: 2000 - 500 - 200.
	EXPECT_EQ(skill.GetSkillCDCfg(), 1300);
	EXPECT_EQ(skill.GetDelayShotTimeCfg(), 100);

	// Values are parted by ## and matched to the fields in order; this replaces the earlier
	// additions.
	Lists().SetSkillAttrbute(ETableType::Skill, 1, {"SkillCD", "TypeParams"}, "10##1;2.5|3");
	EXPECT_EQ(skill.GetSkillCDCfg(), 10);
	EXPECT_EQ(skill.GetTypeParamsCfg(), (std::vector<std::vector<float>>{{1, 2.5f}, {3}}));
	// The row itself keeps its 2000; changes lie on top of it.
	EXPECT_EQ(skill.Config.SkillCD, 2000);

	Lists().SetSkillAttrbute(ETableType::Buff, 1, {"EffectParam"}, "17;1;25");
	Hero().AddBuff(1, &Hero(), 0, 0);
	EXPECT_EQ(Hero().GetAttValue(BasicAtk), 125);

	// A list field cannot be added to, and the override to 77 in the same call does not show
	// either: the cooldown stays 10.
	Lists().UpdateSkillModify(1, {{"TypeParams", Add}, {"SkillCD", Override}}, "1#77");
	Lists().SetSkillAttrbute(ETableType::Skill, 1, {"Colour"}, "1");
	Lists().SetSkillAttrbute(ETableType::Skill, 1, {"SkillCD"}, "soon");
	EXPECT_EQ(skill.GetSkillCDCfg(), 10);
	EXPECT_EQ(ErrorsWith("加法修正，字段类型错误"), 1);
	EXPECT_EQ(ErrorsWith("未找到字段Colour"), 1);
	EXPECT_EQ(ErrorsWith("SetSkillAttrbute 参数错误"), 2);
}

TEST_F(SkillListTest, PickedItemsTakeEffect) {
	PlayerEntity &owner = Battle().Entities().Player();
	for (const int item : {1, 2, 2, 3, 3, 6, 77})
		Lists().DoSkillList(item, owner.InsID);
	// Another owner's pick must not raise this hero's attack from 110 to 120.
	Lists().DoSkillList(1, owner.InsID + 1); // the opponent's heroes
	EXPECT_EQ(Hero().GetAttValue(BasicAtk), 110);
	// 3;0;1000 adds a tenth, while 17;1;10 adds a flat 10.
	EXPECT_EQ(Hero().GetAttValue(MaxHP), 1100);
	// Item 2 with parameter 2 does not add up to 4 when taken twice, but item 3 with parameter 1
	// does reach 2.
	EXPECT_EQ(owner.MoreSelect, 2);
	EXPECT_EQ(owner.ImmuneTimes, 2);
	EXPECT_EQ(ErrorsWith("RandomHero 参数错误") + ErrorsWith("未找到 SkillList ID:77"), 2);

	SkillListTool::HerosCreated(Hero(), {{1, 2}, {2, 1}, {77, 1}});
	// Item 1 counted twice adds 20 to the 110; the unknown item 77 is passed over.
	EXPECT_EQ(Hero().GetAttValue(BasicAtk), 130);

	Main::CardCfg card;
	// Each item is listed twice, yet one passive skill and one buff result.
	card.SkillID = {4, 5, 4, 5};
	SkillListTool::NewHeroEffect(Hero(), card);
	EXPECT_EQ(Hero().GetSkillComponent().PassiveSkills().size(), 1u);
	EXPECT_EQ(Hero().GetBuffComponent().Buffs().size(), 1u);
}

TEST_F(SkillListTest, TheAutomaticChoiceGoesByQualityAndThenWeight) {
	const std::array offers{1, 2, 3};
	// The result holds positions in the offers, not item IDs. Items 1 and 2 share the top quality
	// and 2 has the greater weight; item 3's weight of 99 cannot make up for its lower quality.
	EXPECT_EQ(Lists().AotuSelect(offers, {}, 1), (std::set{1}));
	EXPECT_EQ(Lists().AotuSelect(offers, {1}, 1), (std::set{0, 1}));
	// Asking for more than is offered takes all three.
	EXPECT_EQ(Lists().AotuSelect(offers, {}, 9), (std::set{0, 1, 2}));
}
