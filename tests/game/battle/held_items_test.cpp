/*
 * Plays short battles on a nearly empty field and checks what picked balls, props, fusions,
 * experience and drops do to the hero, the monsters and the stock of balls. A test starts with
 * BeginEmpty, picks items by id or lays out a drop, throws balls by hand, and lets the game run
 * until a condition holds or some time has passed. Wounds add up over a whole test, so later
 * figures either include the earlier hits or subtract a reading taken before.
 */
#include "battle/balls/ray_line_component.h"
#include "battle/buffs/buff_component.h"
#include "battle/drops/drop_item.h"
#include "battle/drops/drop_item_system.h"
#include "battle/entities/hero/player_entity.h"
#include "battle/skills/skill_component.h"
#include "data/records/reward_show.h"
#include "engine/world/label.h"
#include "tests/game/battle/ball_test.h"

using namespace DOvid;

namespace {

using HeldItems = BallTest;
using Levels = BallTest;

class Drops : public BallTest {
protected:
	static constexpr int Silver = 100011, TwinFlame = 100012;

	const std::vector<DropItem *> &Lying() { return Battle().GetSystem<DropItemSystem>().AllDropItems(); }
	// Returns the last item of the system's list, so it relies on new drops being appended there.
	// Tests keep the reference after the item has left the list, to compare addresses.
	DropItem &Drop(int id, int number = 1) {
		Main::RewardShow reward;
		reward.Id = id;
		reward.Number = number;
		Battle().GetSystem<DropItemSystem>().Add2AllDropItems({&reward, 1}, {3, 0});
		return *Lying().back();
	}
};

TEST_F(HeldItems, APickRaisesTheBallAndItsSkillsAndAFourthAddsAnother) {
	BeginEmpty();
	const MonsterEntity &monster = Spawn(3, 5);
	const int attack = Hero().GetAttValue(AttrType::BasicAtk);
	Pick(Frost);
	const size_t skills = Hero().GetSkillComponent().PassiveSkills().size();
	PlayUntilHome(Throw({0, 1}));
	EXPECT_EQ(Wounds(monster), attack * 125 / 100);
	EXPECT_TRUE(monster.IsFrozen());

	Pick(Frost, 2);
	EXPECT_EQ(Hero().GetSkillComponent().PassiveSkills().size(), skills);
	BaseBallEntity &ball = Throw({0, 1});
	PlayUntilHome(ball);
	EXPECT_EQ(ball.Lv, 3);
	// The sum covers both throws: with an attack of 100, 125 from level 1 and 225 from level 3
	// make 350.
	EXPECT_EQ(Wounds(monster), attack * (125 + 225) / 100);

	// Level 3 is the top, so the fourth pick starts a second item at level 1 instead of raising
	// the first.
	Pick(Frost);
	ASSERT_EQ(Held().SelectedBalls.size(), 2);
	EXPECT_EQ(Held().SelectedBalls[1]->Level, 1);
	EXPECT_EQ(Balls().size(), 6);
}

TEST_F(HeldItems, EmberBurnsAndThornsMakeLaterHitsHurtMore) {
	BeginEmpty();
	const MonsterEntity &lit = Spawn(3, 5), &stung = Spawn(0, 5);
	const int attack = Hero().GetAttValue(AttrType::BasicAtk);
	const Vec2 belowStung{stung.Position().x, -8};
	Pick(Ember);
	Pick(Thorn);
	Throw({0, 1});
	Throw({0, 1}, belowStung);
	// The first thorn hit is read on its own, so that the next throw shows only the raised damage:
	// 120 for an attack of 100.
	ASSERT_TRUE(PlayUntil([&] { return Wounds(stung) > 0; }));
	const int pricked = Wounds(stung);
	Throw({0, 1}, belowStung);
	player.Wait(4.5);
	EXPECT_EQ(Wounds(stung) - pricked, attack * 120 / 100);
	// One hit of 125 % and eight burns of 15 %: an attack of 100 gives 245, and the tolerance of
	// 15 allows one burn more or less.
	EXPECT_NEAR(Wounds(lit), attack * 1.25 + 8 * attack * 0.15, attack * 0.15);
	EXPECT_EQ(lit.GetAttValue(AttrType::Burning), 0);
}

TEST_F(HeldItems, WinterBriarHurtsWhomItPassesAndHasOneAura) {
	BeginEmpty();
	const MonsterEntity &near = Spawn(4, 5), &alsoNear = Spawn(2, 5), &far = Spawn(5, 5);
	Pick(Briar);
	Pick(Briar);
	BaseBallEntity &ball = Throw({0, 1});
	// The ball has turned back by now, so the neighbours' wounds come from its way up alone.
	ASSERT_TRUE(PlayUntil([&] { return ball.Direction().y < 0; }));
	EXPECT_EQ(Wounds(near), 2 * Hero().GetAttValue(AttrType::BasicAtk));
	EXPECT_EQ(Wounds(alsoNear), Wounds(near));
	EXPECT_EQ(Wounds(far), 0);
}

TEST_F(HeldItems, HailLeavesNeitherIciclesNorTheirSkillsBehind) {
	constexpr int hail = 1022;
	BeginEmpty();
	Set(AttrType::ShootSpeed, 1000000);
	const MonsterEntity &behind = Spawn(3, 8);
	Spawn(3, 5);
	Pick(hail);
	const size_t balls = Balls().size(), skills = Hero().GetSkillComponent().PassiveSkills().size();
	// An ASSERT in a lambda leaves only the lambda, so the test goes on to its later checks after
	// a failed volley.
	const auto playVolley = [&] {
		const int wounds = Wounds(behind);
		Throw({0, 1});
		ASSERT_TRUE(PlayUntil([&] { return Balls().size() > balls; }));
		ASSERT_TRUE(PlayUntil([&] { return std::ranges::none_of(Balls(), &Entity::IsActive); }, 20));
		EXPECT_GT(Wounds(behind), wounds);
	};
	playVolley();
	// Counted after the first volley, which may still make new entities; the two that follow have
	// to get by with those.
	const size_t made = Battle().Entities().MadeCount();
	playVolley();
	playVolley();
	EXPECT_EQ(Battle().Entities().MadeCount(), made);
	EXPECT_EQ(Hero().GetSkillComponent().PassiveSkills().size(), skills);
}

TEST_F(HeldItems, ABallThatWasFusedAwayComesBackAsNew) {
	constexpr int quicker = 110601; // a buff without an end
	BeginEmpty();
	Pick(Frost, 3);
	Pick(Thorn, 3);
	// The reference outlives the removal of the item below, because the test expects this very
	// object to be used again.
	BaseBallEntity &old = *Queue().GetBallByEquipInsID(Held().SelectedBalls[0]->SelectInsId);
	old.AddBuff(quicker, &Hero(), 0, 0);
	old.AddAttValue(std::array{static_cast<int>(AttrType::CritRate), 1, 5000});
	Battle().SelectSkillBegin();
	Held().RemoveBalls({Frost, Thorn});
	Battle().SelectSkillEnd();

	Pick(Frost);
	// Without the same address, the checks below would look at a ball that isn't in play and prove
	// nothing.
	ASSERT_EQ(&Throw({0, 1}), &old);
	EXPECT_TRUE(old.GetBuffComponent().Buffs().empty());
	EXPECT_EQ(old.GetAttValue(AttrType::CritRate), 0);
}

TEST_F(HeldItems, PropsActOnceHoweverManyChoicesFollow) {
	constexpr int oil = 1102, marbles = 1105, crank = 1106, tea = 1107;
	BeginEmpty({"0^10^1;1", "1^9999^1;1"});
	for (const int prop : {oil, marbles, crank, tea, marbles})
		Pick(prop);
	EXPECT_EQ(Hero().GetAttValue(AttrType::BuffDurationAdd), 3000);
	// The crank takes 15 % of the base value, not of the current 10000, and takes it once although
	// other props are picked after it.
	EXPECT_EQ(Hero().GetAttValue(AttrType::ShootSpeed), 10000 - Hero().GetBaseValue(AttrType::ShootSpeed) * 15 / 100);
	EXPECT_EQ(Balls().size(), 6);

	Hero().TakeHurt(nullptr, 500);
	// Ten points are just enough for the first level, and the tea then heals 8 %: with 1000
	// health, 500 wounds become 420.
	Battle().Entities().Player().ChangeUpgradeExp(10);
	EXPECT_EQ(Wounds(Hero()), 500 - Hero().GetAttValue(AttrType::MaxHP) * 8 / 100);
}

TEST_F(HeldItems, AFusionTakesTwoTopBallsAndIsRemembered) {
	BeginEmpty();
	Pick(Frost, 7);
	const EquipedItemPtr first = Held().SelectedBalls[0], second = Held().SelectedBalls[1],
						 low = Held().SelectedBalls[2];
	// Frost is held but Thorn isn't, so the pair is incomplete and nothing may be taken away.
	Held().RemoveBalls({Frost, Thorn});
	ASSERT_EQ(Held().SelectedBalls.size(), 3);
	BaseBallEntity &flying = Throw({0, -1});
	Held().RemoveBalls({Frost, Frost});
	EXPECT_EQ(Held().SelectedBalls, EquipedItems{low});
	PlayUntilHome(flying);
	EXPECT_EQ(Balls().size(), 5);

	const auto fused = std::make_shared<EquipedItem>(EquipedItem{Briar, 3, 1});
	const auto twice = std::make_shared<EquipedItem>(EquipedItem{Briar, 3, 2});
	Held().AddMergeRecord(first, second, fused);
	EXPECT_EQ(Held().GetEquipCount(low), EquipedItems{low});
	EXPECT_EQ(Held().GetEquipCount(fused), (EquipedItems{fused, second, first}));
	// A fusion can be an ingredient itself, so the lookup must go down through fused to first and
	// second, whichever side it was given on.
	for (const auto &[one, other] : {std::pair{fused, low}, {low, fused}}) {
		Held().AddMergeRecord(one, other, twice);
		EXPECT_EQ(Held().GetEquipCount(twice), (EquipedItems{twice, fused, first, second, low}));
	}
}

TEST_F(Levels, ExperienceCarriesOverAndPilesUpAtTheLastLevel) {
	BeginEmpty({"0^10^1;1", "1^20^1;1", "2^30^1;1", "3^0^1;1"});
	PlayerEntity &side = Battle().Entities().Player();
	bool isDone = false;
	side.ChangeUpgradeExp(9, [&] { isDone = true; });
	EXPECT_TRUE(isDone);
	// 9 + 26 = 35 points: 10 pay for the first level, 20 for the second, and 5 are left.
	side.ChangeUpgradeExp(26);
	EXPECT_EQ(std::pair(side.ExpLv, side.Exp), std::pair(2, 5));
	// 5 + 1000 - 30 = 975. The last row costs 0, which must mean the end and not a free level.
	side.ChangeUpgradeExp(1000);
	EXPECT_EQ(std::pair(side.ExpLv, side.Exp), std::pair(3, 975));
}

TEST_F(Drops, SilverIsPaidOnceAndSpendingLeavesTheTotal) {
	BeginEmpty();
	PlayerEntity &side = Battle().Entities().Player();
	const DropItem &coin = Drop(Silver, 5);
	player.Wait(2);
	EXPECT_TRUE(Lying().empty());
	side.AddSilverCoin(-3);
	EXPECT_EQ(std::pair(side.SilverCoin, side.TotalSilverCoin), std::pair(2, 5));

	EXPECT_EQ(&Drop(Silver, 5), &coin);
	// The second coin still lies there when the battle ends, so it is cleared away without being
	// paid.
	Battle().BattleEndedEarlier();
	player.Wait(2);
	EXPECT_TRUE(Lying().empty());
	EXPECT_EQ(side.SilverCoin, 2);
}

TEST_F(Drops, ATwinFlameWaitsForItsTapWhichDoesNotAim) {
	BeginEmpty();
	const DropItem &flame = Drop(TwinFlame);
	player.Wait(2);
	// The label counts down the seconds from 8, so it shows 6 after two of them.
	EXPECT_EQ(flame.GetNode().GetBelow<engine::Label>()->GetText(), "6");
	journeys::Aim(player, 30);
	player.Frame();
	const Vec2 aim = Hero().GetRayLineComponent().GetRayDir();
	ASSERT_TRUE(journeys::Collect(player));
	EXPECT_TRUE(PlayUntil([&] { return Lying().empty(); }, 1));
	EXPECT_EQ(Hero().GetRayLineComponent().GetRayDir(), aim);
}

TEST_F(Drops, ATwinFlameComesByItselfInTheEnd) {
	BeginEmpty();
	const DropItem &flame = Drop(TwinFlame);
	player.Wait(8);
	EXPECT_TRUE(flame.IsWaiting());
	EXPECT_TRUE(PlayUntil([&] { return Lying().empty(); }, 2));
}

}
