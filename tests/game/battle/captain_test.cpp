/*
 * Checks which skills a captain is offered, what picked skills do in a battle, and how the
 * selection window spends its extras. Five made-up rows are added to the packaged items, and each
 * test picks from them by number through the battle's SkillSelectionManager. The manager keeps the
 * picks of several players at once, so a test has to say whose pick it means. Tests of the window
 * first call Upgrade and wait until it has opened.
 */
#include "battle/captain/skill_selection_window.h"
#include "battle/entities/hero/player_entity.h"
#include "battle/opponent/two_camps.h"
#include "tests/game/battle/combat_test.h"

using namespace DOvid;

namespace {

// The packaged items, none of which can be picked, and five skills of the captain.
class CaptainTest : public CombatTest {
protected:
	void SetUp() override {
		const std::string text = engine::ReadFile(folders::Content() / "tables/BattleItems.txt").value();
		const std::vector<std::string_view> lines = engine::Split(text, '\n');
		std::vector<std::string> rows;
		// The first two lines are the table's head. Each packaged row gets five empty fields, to
		// match the five columns that are added.
		for (size_t i = 2; i < lines.size() && !lines[i].empty(); ++i)
			rows.push_back(fmt::format("{}^^^^^", lines[i]));
		// A new row fills eight fields itself, and the rules have to begin right after the
		// packaged columns. With 11 of those, 11 - 7 = 4 separators leave three fields empty and
		// put the rules in the twelfth.
		const std::string gap(engine::Split(lines[0], '^').size() - 7, '^');
		for (int id = 0; const char *rules : {"2^^^1;1^17;1;10", "9^^^3;1;1;1^25", "9^^^3;1;99;2^4", "9^1^^1;1^17;1;1",
											  "9^^9999^1;1^17;1;1"})
			rows.push_back(fmt::format("{}^3^Attr_17^^ball-fire^^^10{}{}", ++id, gap, rules));
		UseTable("BattleItems",
				 std::string(lines[0]) + "^NumLimit^PrerequisiteSkill^Unlock^SkillEffectType^AttributePara", rows);
	}

	SkillSelectionManager &Skills() { return SkillSelectionManager::Of(Battle()); }
	int Self() { return Battle().Entities().Player().InsID; }
	// An offer is drawn by chance, so many are put together until whatever can be offered has
	// almost surely come up.
	std::set<int> Offered() { // in many draws
		std::set<int> ids;
		for (int draw = 0; draw < 40; ++draw)
			for (const SelectableSkill &skill : Skills().CalSeletableSkills(Self()))
				ids.insert(skill.Id);
		return ids;
	}
	// A skill can be picked more than once, so the counts are added up and not the entries.
	int PickCount() {
		int sum = 0;
		for (const auto &[id, count] : Skills().GetSelectSkillList(Self()))
			sum += count;
		return sum;
	}
};

TEST_F(CaptainTest, OffersFollowLimitsPrerequisitesAndTrophies) {
	BeginOnEmptyField();
	EXPECT_EQ(Offered(), (std::set{1, 2, 3}));
	EXPECT_EQ(Skills().GetLeftTotalSkill(), 38);
	Skills().SelectSkillList(1, Self());
	EXPECT_EQ(Hero().GetAttValue(AttrType::BasicAtk), 110);
	EXPECT_EQ(Skills().GetLeftTotalSkill(), 36);
	// Skill 4 appears because its prerequisite, skill 1, is now taken. Skill 5 stays out behind
	// its unlock of 9999.
	EXPECT_EQ(Offered(), (std::set{1, 2, 3, 4}));

	Skills().OnPlayerCreated(-1);
	// The limit of 2 is shared: one pick by each player uses it up, and skill 1 leaves the offers
	// of both.
	Skills().SelectSkillList(1, -1);
	std::string left;
	EXPECT_FALSE(Skills().GetLeftTargetSkill(1, left));
	EXPECT_EQ(left, "0/2");
	EXPECT_EQ(Offered(), (std::set{2, 3, 4}));
	EXPECT_TRUE(Skills().CalSeletableSkills(-2).empty());

	Skills().PlayerFail(Self());
	Skills().SelectSkillList(1, -1);
	EXPECT_TRUE(Skills().CalSeletableSkills(Self()).empty()) << "another's pick prepares nothing";
	EXPECT_EQ(ErrorsWith("可选技能不足3个"), 1);
}

TEST_F(CaptainTest, EventSkillsPayForTheirRounds) {
	BeginOnEmptyField();
	// silver follows the player's purse, while before is a copy of what it held at this moment.
	const int &silver = Battle().Entities().Player().SilverCoin, before = silver;
	Skills().SelectSkillList(2, Self());
	Skills().SelectSkillList(3, Self());
	Skills().EventCheck(EBattleEvent::Defense, Self(), std::array{1});
	Skills().EventCheck(EBattleEvent::Attack, Self(), std::array{0});
	EXPECT_EQ(silver, before);
	// Skill 2 pays its 25 once in all these rounds, and neither the defence nor the attack with 0
	// above has set it off.
	for (int round = 0; round < 120; ++round) {
		Skills().EventCheck(EBattleEvent::Attack, Self(), std::array{1});
		Skills().EventsRoundCheck();
	}
	EXPECT_EQ(silver, before + 25);
	TwoCamps::Of(Battle()).BottomPlayerDataInsID = Self();
	// Skill 3 adds its 4 to a plain damage of 1. Asked for the captain's own number, the answer
	// stays 1.
	EXPECT_EQ(TwoCamps::Of(Battle()).GetFinalDamage(0), 5);
	EXPECT_EQ(TwoCamps::Of(Battle()).GetFinalDamage(Self()), 1);
}

TEST_F(CaptainTest, ExtrasWaitAfterAPickAndAreCounted) {
	BeginOnEmptyField();
	Skills().AISelect(Self());
	EXPECT_EQ(PickCount(), 1);
	Skills().Upgrade(3);
	player.Wait(1);
	auto &window = *JXLite::VadoZavu::UIMgr().GetWindow<SkillSelectionPresenter>();
	window.AutoSelect();
	// This comes right after a pick and is ignored, so the count stays at 2 until the window has
	// waited.
	window.ClickSelectAll(false);
	EXPECT_EQ(PickCount(), 2);
	player.Wait(0.6);
	window.ClickRefresh();
	// A second refresh must not bring the count of those left below 0.
	window.ClickRefresh();
	EXPECT_EQ(Skills().ResidueRefreshTimes, 0);
	window.ClickSelectAll(true);
	// Taking all adds the three cards of the offer to the two picks made before.
	EXPECT_EQ(PickCount(), 5);
	EXPECT_EQ(Skills().ResidueGetAllTimes, 0);
}

TEST_F(CaptainTest, TheTutorialsOfferIsFixedAndItsFingerTakesTheOneThatIsMeant) {
	BeginOnEmptyField();
	EXPECT_EQ(Skills().GetGuideSkills().at(1).Id, 1012);
	EXPECT_EQ(Skills().GetGuideSkill().size(), 3u);
	Skills().Upgrade(1);
	player.Wait(1);
	auto &window = *JXLite::VadoZavu::UIMgr().GetWindow<SkillSelectionPresenter>();
	// The hook is called by name and its result must hold exactly this pointer type, or the cast
	// throws.
	EXPECT_TRUE(std::any_cast<engine::ui::Element *>(window.Call("GetGuideSkillItem")));
	window.Call("GetGuideSkillClick");
	EXPECT_EQ(Skills().GetSelectedSkillList(Self()).size(), 1u);
}

}
