// The shipped monsters, bosses, gifts and equipment do what their texts say.
#include "tests/game/battle/promises_test.h"

#include "engine/world/figure.h"

namespace {

using enum DOvid::AttrType;
using T = PromiseTest;
using engine::Vec2;
constexpr int Sootling = 2001, Inkling = 2017;
constexpr int Frost = 101211, Burn = 101111, Stun = 120701; // buffs

// Hits the monster once from each side and expects no damage exactly where the side is listed. An
// open side has to hurt, so a monster that can't be hurt at all fails too.
void ExpectClosed(T &t, T::Monster &monster, std::vector<Vec2> closed) {
	for (const Vec2 side : {T::Front, T::Back, T::Left, T::Right})
		EXPECT_EQ(t.Hit(monster, side) == 0, std::ranges::count(closed, side) > 0) << side.x << "," << side.y;
}

// From the other side 40 hits must add up exactly, so not one may be critical. From the favoured
// side they must exceed 41 plain ones: with 100 a hit, 4000 against more than 4100.
void ExpectMoreCritical(T &t, Vec2 side, Vec2 other) {
	T::Monster &target = t.Target();
	const int plain = t.Hit(target, other);
	EXPECT_EQ(t.Hit(target, other, 40), 40 * plain);
	EXPECT_GT(t.Hit(target, side, 40), 41 * plain);
}

// Each volley finds a keeper who doesn't answer it, and takes at most 6 % of his health.
void ExpectFairVolleys(T &t, int id, int volleys, int row = 9) {
	t.Sturdy(id, row);
	// The windows then run from 2.9 to 8.9 seconds, from 8.9 to 14.9 and so on, and each needs
	// wounds of its own.
	t.Wait(2.9);
	for (int volley = 0; volley < volleys; ++volley) {
		const int wounds = t.Suffers(t.Hero(), 6);
		EXPECT_TRUE(wounds > 0 && wounds <= 60) << "volley " << volley << " takes " << wounds;
	}
}

// Each shot of a hero hurts, and less than three of his hits.
void ExpectSmallShots(T &t, int shots, double first = 4, double period = 8) {
	// Wounds are summed over three targets in different places, so it doesn't matter which of them
	// a shot reaches.
	const T::Monster *targets[] = {&t.Target(3, 7), &t.Target(4, 8), &t.Target(2, 9)};
	for (int shot = 0, before = 0; shot < shots; ++shot) {
		// Reads three seconds after each shot is due: with the defaults at 7, 15 and 23 seconds,
		// for shots at 4, 12 and 20.
		t.Wait(shot == 0 ? first + 3 : period);
		int all = 0;
		for (const T::Monster *target : targets)
			all += T::Wounds(*target);
		// The exchange stores the new total and returns the old one, so totals of 80 and 200 give
		// shots of 80 and 120.
		const int wounds = all - std::exchange(before, all);
		EXPECT_TRUE(wounds > 0 && wounds < 3 * t.Hero().GetAttValue(BasicAtk)) << "shot " << shot << ": " << wounds;
	}
}

// The expected value is part of the type, so each instance takes nothing but the test and fits
// into the tables like a lambda.
template <DOvid::AttrType id, int value> void Has(T &t) {
	EXPECT_EQ(t.Hero().GetAttValue(id), value);
}

// clang-format off
const Promise Monsters[] = {
	{"EachMovesItsLimbs", [](T &t) {
		// Walks through the whole monster table, so a new row is checked without a change here.
		for (const auto &monster : JXLite::VadoZavu::TableMgr().GetTable<Main::XMonsterCfg>()) {
			const auto *figure = t.Walker(monster.ID).EntityObj->GetBelow<engine::Figure>(true);
			EXPECT_TRUE(figure && figure->Has("walk")) << monster.ID << ": its picture needs a line in figures.txt";
			t.Clear();
		}
	}},
	{"SootlingBitesAndIsGone", [](T &t) {
		t.Walker(Sootling, 3);
		EXPECT_EQ(t.Suffers(t.Hero(), 3), 60);
		EXPECT_EQ(t.Count(Sootling), 0);
	}},
	{"MothwispBitesAndReturns", [](T &t) {
		t.Walker(2002, 3);
		EXPECT_GE(t.Suffers(t.Hero(), 3), 40);
		EXPECT_EQ(t.Count(2002), 1);
	}},
	{"HulkShoots", [](T &t) { ExpectFairVolleys(t, 2003, 2); }},
	{"PailfaceIsClosedInFront", [](T &t) { ExpectClosed(t, t.Sturdy(2004), {T::Front}); }},
	{"ShutterkinIsClosedAtTheSides", [](T &t) { ExpectClosed(t, t.Sturdy(2005), {T::Left, T::Right}); }},
	{"InkblotLeavesFourSootlings", [](T &t) {
		T::Monster &blot = t.Walker(2006);
		t.Wait(3); // between two rows, where each of them blocks two cells
		// With 1 health left the next hit kills, whatever its damage.
		T::Give(blot, HP, 1);
		t.Hit(blot);
		t.Wait(0.5);
		EXPECT_EQ(t.Count(Sootling), 4);
	}},
	{"InkblotLeavesThemAlsoWhenItBleedsToDeath", [](T &t) {
		T::Monster &blot = t.Walker(2006);
		t.Wait(3);
		T::Give(blot, HP, 100);
		T::Give(blot, Bleeding, 50000);
		t.Hit(blot);
		t.Wait(0.5);
		EXPECT_EQ(t.Count(Sootling), 4);
	}},
	{"InkblotBurstsAfterFiveRows", [](T &t) {
		t.Walker(2006);
		// Checked shortly before and shortly after the burst, so one that comes too early fails as
		// well as one that never comes.
		t.Wait(31);
		EXPECT_EQ(t.Count(Sootling), 0);
		t.Wait(4);
		EXPECT_EQ(t.Count(Sootling), 4);
		EXPECT_EQ(t.Count(2006), 0);
	}},
	{"StubSurvivesOnce", [](T &t) {
		T::Monster &stub = t.Walker(2007);
		T::Give(stub, HP, 5);
		// The blow that should kill takes 4 of 5 health and leaves 1; the second one gets no such
		// mercy.
		EXPECT_EQ(t.Hit(stub), 4);
		t.Hit(stub);
		EXPECT_TRUE(stub.IsDead());
	}},
	{"BellowsbackGetsFasterAtTheThirdRow", [](T &t) {
		T::Monster &monster = t.Walker(2008);
		t.Wait(18);
		EXPECT_EQ(monster.GetAttValue(Speed), 60);
		t.Wait(3);
		EXPECT_EQ(monster.GetAttValue(Speed), 90);
	}},
	{"LampThiefRunsAndDropsAPurse", [](T &t) {
		T::Monster &thief = t.Walker(2009), &sootling = t.Walker(Sootling, 9, 5);
		t.Wait(9);
		// Rows count down towards the hero, so the thief must be at least two rows ahead.
		EXPECT_LE(T::RowOf(thief), T::RowOf(sootling) - 2);
		const int silver = t.Battle().Entities().Player().SilverCoin;
		T::Give(thief, HP, 1);
		t.Hit(thief);
		t.Wait(4);
		EXPECT_GE(t.Battle().Entities().Player().SilverCoin, silver + 50);
	}},
	{"WeathercockDodgesHalf", [](T &t) {
		// The damage divided by the attack is the number of hits that landed. For 100 even chances
		// the standard deviation is 5, so the margin of 15 is three of them.
		EXPECT_NEAR(t.Hit(t.Sturdy(2010), T::Front, 100) / t.Hero().GetAttValue(BasicAtk), 50, 15);
	}},
	{"SmudgerBlindsForTwoSeconds", [](T &t) {
		T::Monster &smudger = t.Walker(2011);
		ASSERT_TRUE(t.PlayUntilHas(t.Hero(), Blind, 28));
		EXPECT_EQ(T::RowOf(smudger), 5);
		// The hero is the blind one: his hits miss now and count again two seconds later.
		EXPECT_EQ(t.Hit(smudger), 0);
		t.Wait(2);
		EXPECT_GT(t.Hit(smudger), 0);
	}},
	{"StovepotIsNeitherFrozenNorStunned", [](T &t) {
		T::Monster &stove = t.Walker(2012);
		for (const int buff : {Frost, Stun})
			stove.AddBuff(buff, &t.Hero(), 0, 0);
		EXPECT_TRUE(stove.CanAttack());
	}},
	{"WhoIsFrozenOrStunnedBitesOnlyAfterwards", [](T &t) {
		for (const int buff : {Frost, Stun}) {
			t.Walker(Sootling, 3).AddBuff(buff, &t.Hero(), 0, 0);
			// The bite must stay away for nearly two seconds and then come in full, so the buff
			// delays the attack but doesn't cancel it.
			EXPECT_EQ(t.Suffers(t.Hero(), 1.9), 0) << buff;
			EXPECT_EQ(t.Suffers(t.Hero(), 3), 60) << buff;
		}
	}},
	{"WhoFreezesInItsChargeDoesntLunge", [](T &t) {
		T::Monster &eater = t.Walker(2016, 3);
		// The first bite fixes the moment from which the next charge is timed, however long the
		// eater took to arrive.
		ASSERT_TRUE(t.PlayUntil([&] { return T::Wounds(t.Hero()) > 0; }));
		t.Wait(1.4); // its next lunge is on the way
		eater.AddBuff(Frost, &t.Hero(), 0, 0);
		EXPECT_EQ(t.Suffers(t.Hero(), 2), 0);
		EXPECT_GT(t.Suffers(t.Hero(), 4), 0);
	}},
	{"StovepotThrowsCoals", [](T &t) { ExpectFairVolleys(t, 2012, 2); }},
	{"FoghornCallsAtTheSecondRow", [](T &t) {
		t.Walker(2013);
		t.Wait(12);
		EXPECT_EQ(t.Count(Sootling), 0);
		t.Wait(2);
		EXPECT_EQ(t.Count(Sootling), 2);
	}},
	{"DoorbackIsClosedBehind", [](T &t) { ExpectClosed(t, t.Sturdy(2014, 8), {T::Back}); }},
	{"KeglingFallsAtATouchOrTakesAThird", [](T &t) {
		T::Monster &keg = t.Walker(2015);
		t.Hit(keg);
		EXPECT_TRUE(keg.IsDead());
		// Even a hero who dodges everything loses a third of his 1000 health.
		t.Set(Dodge, 10000);
		t.Walker(2015, 3);
		EXPECT_NEAR(t.Suffers(t.Hero(), 3), 333, 1);
	}},
	{"WickEaterStaysAndSlowsTheThrow", [](T &t) {
		const int usual = t.Hero().GetAttValue(ShootSpeed);
		t.Walker(2016, 3);
		EXPECT_GE(t.Suffers(t.Hero(), 10), 3 * 40);
		EXPECT_GE(t.Hero().GetAttValue(ShootSpeed), usual + 2 * 80);
	}},
};

const Promise Bosses[] = {
	{"SnufferHalvesTheSpeedOfBalls", [](T &t) {
		t.Sturdy(2101, 8);
		// The usual speed is captured when the lambda is made, before the boss has had time to
		// act; read later, it could already be halved.
		const auto isSlow = [&t, usual = t.Hero().GetAttValue(BallSpeed)] {
			return t.Hero().GetAttValue(BallSpeed) == usual / 2;
		};
		ASSERT_TRUE(t.PlayUntil(isSlow, 8));
		t.Wait(3.1);
		EXPECT_FALSE(isSlow());
	}},
	{"BellwardenClosesOneSideAfterTheOther", [](T &t) {
		T::Monster &boss = t.Sturdy(2102, 8);
		t.Wait(3);
		// The fourth and fifth steps show that the order starts again at the front after the right
		// side.
		for (const Vec2 side : {T::Front, T::Left, T::Right, T::Front, T::Left}) {
			ExpectClosed(t, boss, {side});
			t.Wait(3.6);
		}
	}},
	{"InkmotherFillsOnlyFreeCells", [](T &t) {
		t.Walker(2103, 8);
		// The sootling takes up a cell of her row, so she can't fill them all. Twelve seconds
		// later there must still be three inklings, not a second set on top.
		T::Give(t.Walker(Sootling, 8, 1), Speed, 30);
		t.Wait(10);
		EXPECT_EQ(t.Count(Inkling), 3);
		t.Wait(12);
		EXPECT_EQ(t.Count(Inkling), 3);
	}},
	{"LongNightCantBeHurtWhileItsEyeIsOpen", [](T &t) {
		T::Monster &boss = t.Sturdy(2104, 8);
		t.Wait(1); // he lands
		// The hits must fall while the eye is open, so the test waits for the attribute itself
		// instead of a fixed time.
		ASSERT_TRUE(t.PlayUntilHas(boss, Unbeatable, 8));
		EXPECT_EQ(t.Hit(boss, T::Front, 35), 0);
		EXPECT_EQ(t.Count(Inkling), 4);
		t.Wait(0.6);
		EXPECT_GT(t.Hit(boss), 0);
	}},
	{"BossesStayAndStrike", [](T &t) {
		for (const int id : {2101, 2102, 2103, 2104}) {
			// Health is restored for each boss, or the wounds of the earlier ones would add up and
			// could kill the hero.
			t.Set(HP, 1000);
			T::Monster &boss = t.Walker(id, 3);
			EXPECT_GE(t.Suffers(t.Hero(), 4), 150) << id;
			EXPECT_FALSE(boss.IsDead());
			t.Clear();
		}
	}},
	{"SnufferShoots", [](T &t) { ExpectFairVolleys(t, 2101, 3, 8); }},
	{"BellwardenShoots", [](T &t) { ExpectFairVolleys(t, 2102, 4, 8); }},
	{"InkmotherShoots", [](T &t) { ExpectFairVolleys(t, 2103, 2, 8); }},
	{"LongNightShoots", [](T &t) { ExpectFairVolleys(t, 2104, 5, 8); }},
};

const Promise Gifts[] = {
	{"WickHasASparkMore", Has<MiniBallNumb, 4>},
	{"TallowHealsAndIsNeverStruckByHerOwnLightning", [](T &t) {
		t.Set(HP, 500);
		t.Set(BackCritRate, 10000); // a paper kite, and a lightning rod
		t.Hero().GetSkillComponent().AddSkill(111103);
		// Raises the level-up event directly, without experience. She heals 80, and a single wound
		// from the lightning would spoil the exact 580.
		t.Battle().Conditions().OnPlayerLvUp();
		t.Wait(0.5);
		EXPECT_EQ(t.Hero().GetAttValue(HP), 580);
	}, 502001},
	{"SweepFromBehind", [](T &t) { ExpectMoreCritical(t, T::Back, T::Front); }, 503001},
	{"FlintFromTheFront", [](T &t) { ExpectMoreCritical(t, T::Front, T::Left); }, 504001},
	{"MarbleFromTheSides", [](T &t) {
		// Its extra wounds would break the exact sum of 40 plain hits that ExpectMoreCritical asks
		// for.
		t.Hero().GetSkillComponent().RemoveSkill(120501); // his marble
		ExpectMoreCritical(t, T::Left, T::Front);
		ExpectMoreCritical(t, T::Right, T::Back);
	}, 505001},
	{"MarbleShoots", [](T &t) { ExpectSmallShots(t, 2); }, 505001},
	{"RimeSlows", [](T &t) {
		T::Monster &target = t.Target();
		t.Hit(target, T::Front, 2);
		// Two hits leave the slowdown at 2500: it doesn't add up.
		EXPECT_EQ(target.GetAttValue(SlowDown), 2500);
		t.Wait(3);
		EXPECT_EQ(target.GetAttValue(SlowDown), 0);
	}, 506001},
	{"ClapperStunsWithEveryTwentiethHit", [](T &t) {
		T::Monster &target = t.Target();
		// The second round shows that the count starts afresh after a stun: 19 more hits do
		// nothing and the next one stuns again.
		for (int round = 0; round < 2; ++round) {
			t.Hit(target, T::Front, 19);
			EXPECT_TRUE(target.CanAttack());
			t.Hit(target);
			EXPECT_FALSE(target.CanAttack());
			EXPECT_EQ(target.GetAttValue(SlowDown), 10000);
			t.Wait(3);
		}
	}, 507001},
	{"NettlesStingsAddUpToTen", [](T &t) {
		T::Monster &target = t.Target();
		const int first = t.Hit(target);
		t.Hit(target, T::Front, 12);
		// Thirteen hits so far, but ten stings of 500 are the most that count.
		EXPECT_EQ(target.GetAttValue(Bleeding), 5000);
		EXPECT_GT(t.Hit(target), first * 4 / 3);
	}, 508001},
	{"NettlesVineStuns", [](T &t) { EXPECT_TRUE(t.PlayUntilHas(t.Target(), Dizziness, 5)); }, 508001},
	{"NettlesGardenHurts", [](T &t) { ExpectSmallShots(t, 3, 12, 16); }, 508001},
	{"BombardHitsTwiceAsHard", [](T &t) { EXPECT_EQ(t.Hit(t.Target()), 2 * 49); }, 509001},
	{"BombardShoots", [](T &t) { ExpectSmallShots(t, 3); }, 509001},
	{"CinderDodges", Has<Dodge, 4000>, 510001},
	{"LedgerGrows", [](T &t) {
		T::Monster &target = t.Target();
		const int before = t.Hit(target);
		for (int level = 0; level < 5; ++level) {
			t.Battle().Conditions().OnPlayerLvUp();
			t.Wait(0.2);
		}
		// Five levels add a fifth in all, so a hit of 50 becomes 60; the margin of 1 is for
		// rounding.
		EXPECT_NEAR(t.Hit(target), before * 1.2, 1);
	}, 511001},
	{"VespersTenthHit", [](T &t) {
		T::Monster &target = t.Target();
		// The average of the first nine hits is the plain damage; the tenth must add exactly 500
		// to it.
		const int plain = t.Hit(target, T::Front, 9) / 9;
		EXPECT_EQ(t.Hit(target), plain + 500);
	}, 512001},
	{"VesperShoots", [](T &t) { ExpectSmallShots(t, 2); }, 512001},
};

// What each does besides its growing attribute, on Wick.
const Promise Equipment[] = {
	{"Sling", Has<BallSpeed, 21>, 501001, 12001},
	{"Hammer", Has<CritDmg, 8000>, 501001, 13001},
	{"Staff", Has<MiniBallNumb, 5>, 501001, 14001},
	{"Apron", [](T &t) {
		t.Walker(Sootling, 3);
		// The sootling's usual bite is 60, so the apron keeps off 5.
		EXPECT_EQ(t.Suffers(t.Hero(), 3), 55);
	}, 501001, 23001},
	{"Trousers", [](T &t) { EXPECT_EQ(t.FromTheHub(MaxHP), 1050); }, 501001, 33001},
	{"Slippers", [](T &t) { EXPECT_EQ(t.FromTheHub(ShootSpeed), 375); }, 501001, 43001},
	{"OilersBelt", [](T &t) {
		T::Monster &target = t.Target();
		target.AddBuff(Burn, &t.Hero(), 0, 0);
		// More than eight burns of 6 in 4.2 seconds, and the target must still be burning
		// afterwards.
		EXPECT_GT(t.Suffers(target, 4.2), 8 * 6);
		EXPECT_GT(target.GetAttValue(Burning), 0);
	}, 501001, 53001},
	{"Crown", [](T &t) { EXPECT_EQ(t.Hit(t.Target()), 44); }, 501001, 64001},
};
// clang-format on

TEST_P(PromiseTest, IsKept) {
	// The running fixture is passed in, and googletest makes a new one for every promise, so no
	// battle carries over to the next.
	GetParam().check(*this);
}
// The test's name is made from the printed promise, so within a table the names must be unique and
// consist of letters, digits and underscores.
INSTANTIATE_TEST_SUITE_P(Monsters, PromiseTest, testing::ValuesIn(Monsters), testing::PrintToStringParamName());
INSTANTIATE_TEST_SUITE_P(Bosses, PromiseTest, testing::ValuesIn(Bosses), testing::PrintToStringParamName());
INSTANTIATE_TEST_SUITE_P(Gifts, PromiseTest, testing::ValuesIn(Gifts), testing::PrintToStringParamName());
INSTANTIATE_TEST_SUITE_P(Equipment, PromiseTest, testing::ValuesIn(Equipment), testing::PrintToStringParamName());

}
