/*
 * Plays short battles on small tables of waves and monsters and checks how spawning, scrolling,
 * movement, death and the end of a battle act on each other. A test calls BeginWith or BeginEmpty
 * first, because the tables have to be in place before the battle starts. It then changes the
 * field by spawning, killing or overriding attributes, lets time pass through the player, and
 * reads the result from the map, the wave system, the monsters and the battle state. Several tests
 * replace the level table as well, so that a single kill brings an upgrade question just as the
 * battle is being decided.
 */
#include "battle/entities/components/death_component.h"
#include "battle/entities/components/state_component.h"
#include "battle/entities/hero/player_entity.h"
#include "battle/entities/monster/monster_animator_component.h"
#include "battle/entities/monster/monster_entity.h"
#include "battle/entities/monster/monster_move_component.h"
#include "battle/game_manager.h"
#include "battle/skills/skill_component.h"
#include "battle/skills/skill_condition_logic.h"
#include "battle/systems/field_view.h"
#include "battle/systems/map_system.h"
#include "battle/systems/ui_system.h"
#include "battle/systems/wave_system.h"
#include "battle/windows/x_fusion_ball_window.h"
#include "battle/windows/x_upgrade_attr_window.h"
#include "engine/physics/collider.h"
#include "engine/world/camera.h"
#include "hub/guide/guide_manager.h"
#include "player/tools/world_tools.h"
#include "tests/support/battle_test.h"

using namespace DOvid;
using JXLite::VadoZavu;

namespace {

// Level 1 names these as monsters 1 and 2, and as bosses 1 and 2.
constexpr int Biter = 2001, Returner = 2018, Boss = 2101, Stayer = 2003;
// Side of one grid cell in world units. A field of nine columns therefore has its walls at 4.5 *
// 1.94 = 8.73 to either side of the middle.
constexpr float Cell = 1.94f;

// The hero stands by without throwing, and time runs on under the first offer.
class Field : public BattleTest {
protected:
	// Layer^LayerRow^Column^CreatRate^CreatBoss^PowerUp
	void BeginWith(std::vector<std::string> waves) {
		// Puts ID, WaveID and SpeedUp in front and counts the layers from 1, so the first
		// "1^4^7^^^" becomes "1^1^1^1^4^7^^^", nine fields to match the header.
		for (size_t i = 0; i < waves.size(); ++i)
			waves[i] = fmt::format("{}^1^1^{}", i + 1, waves[i]);
		UseTable("XWave", "ID^WaveID^SpeedUp^Layer^LayerRow^Column^CreatRate^CreatBoss^PowerUp", waves);
		// The square makes the two big monsters cover 2 x 2 cells from their anchor. The shared
		// tail ends in an Exp of 1, which is why one rewarded kill is worth exactly one point in
		// the tests below.
		const std::string square = "0;0|1;0|0;1|1;1", rest = "^1^200101^1";
		UseTable("XMonster", "ID^MonsterType^MonsterModel^Area^Attribute^AttackType^Scale^SkillID^Exp",
				 {"2001^1^monster-sootling^0;0^3;100|2;100|7;200^1" + rest,
				  "2018^1^monster-mothwisp^0;0^3;100|2;100|7;200^3" + rest,
				  "2003^2^monster-chimney-hulk^" + square + "^3;100|2;100|7;30^2" + rest,
				  "2101^3^monster-chimney-hulk^" + square + "^3;100|2;100|7;30^2" + rest});
		Begin();
		Hero().SetActive(false);
		player.Wait(0.5);
		Battle().Game().RefreshTimeSpeed(TimeSpeedState::Default);
		player.Wait(0.1);
	}
	// Neither wave brings a monster. The second waits at row 999, out of reach of these tests,
	// because a battle is won as soon as its last row has come and the field is empty.
	void BeginEmpty() { BeginWith({"1^4^7^^^", "2^999^7^^^"}); }

	MapSystem &Map() { return Battle().GetSystem<MapSystem>(); }
	WaveSystem &Waves() { return Battle().GetSystem<WaveSystem>(); }
	const std::vector<MonsterEntity *> &Monsters() { return Battle().Entities().Monsters(); }
	MonsterEntity &Spawn(int id, int column, int row) { return journeys::Spawn(player, id, column, row); }
	static void Set(CombatEntity &who, AttrType id, float value) {
		who.AttrComponent.SetValue(id, {.Override = value});
	}
	// Deals exactly the health that is left, without an attacker. It goes through the normal
	// damage path, so the kill is rewarded, unlike a death of type SystemKilled.
	static void Kill(CombatEntity &who) { who.TakeHurt(nullptr, who.GetAttValue(AttrType::HP)); }
	static int SpeedOf(const MonsterEntity &monster) { return monster.GetMoveComponent().Speed(); }

	// Lends the map a speed of one cell for a single fixed update, so the next row comes in at
	// once, and then gives the old speed back.
	void ScrollOneRow() {
		const float speed = std::exchange(Map().MoveSpeed, Cell);
		Map().OnFixUpdate();
		Map().MoveSpeed = speed;
	}
	// Looks one column past either edge of a field widened to nine, which runs from -1 to 7, so a
	// stale entry shows up too. The result is empty for a monster that is listed nowhere.
	std::vector<int> ColumnsOf(const MonsterEntity &monster) {
		std::vector<int> columns;
		for (int x = -2; x < 9; ++x)
			if (std::ranges::count(Map().MonstersInColumn(x), &monster) > 0)
				columns.push_back(x);
		return columns;
	}
};

TEST_F(Field, AWaveFillsItsRowWithTheStrongFirstAndLeavesOutWhoFindsNoRoom) {
	// Nine of monster 1 and one of boss 2 are asked for. The big one takes two of the seven
	// columns, five small ones fill the rest and four are dropped, which leaves six. The 15000
	// counts in ten-thousandths, so 100 health becomes 150.
	BeginWith({"1^4^7^1;9^2;1^3;0;15000", "2^6^7^1;0^^"});
	ASSERT_EQ(Monsters().size(), 6u);
	EXPECT_EQ(Monsters()[0]->ID, Stayer);
	for (int x = 0; x < 7; ++x)
		EXPECT_EQ(Map().MonstersInColumn(x).size(), 1u);
	EXPECT_EQ(Monsters()[1]->GetAttValue(AttrType::HP), 150);
	EXPECT_TRUE(Waves().BossIsComing);
	EXPECT_EQ(Waves().GetCurWave(), 1);
	EXPECT_EQ(Waves().GetSumWaveNum(), 2);
	EXPECT_FALSE(Waves().IsWaveEnd());
}

TEST_F(Field, TheStrongMayStandOnTheWeakAndCrushThemWithoutReward) {
	BeginEmpty();
	MonsterEntity &small = Spawn(Biter, 2, 7);
	const GridCell cell = small.CellPos(), one[] = {{0, 0}}, wide[] = {{0, 0}, {1, 0}};
	// The last argument is the rank of the newcomer. Rank 1 is refused on a cell held by another
	// of rank 1, while rank 2 may take it.
	EXPECT_FALSE(Map().CanPlace(one, cell, 1));
	EXPECT_TRUE(Map().CanPlace(one, cell, 2));
	// Rank doesn't help at the edge: from column 6 the second cell would fall on column 7, and the
	// field ends at 6.
	EXPECT_FALSE(Map().CanPlace(wide, GridCell{6, cell.y}, 3));
	EXPECT_TRUE(Map().CanPlace(one, cell - GridCell{0, 1}, 1));
	// Half a cell down, the monster reaches into the row below, which was free a moment ago, and
	// still holds its own.
	small.SetPosFromAnchor(small.AnchorPosition() - Vec2{0, Cell / 2});
	EXPECT_FALSE(Map().CanPlace(one, cell - GridCell{0, 1}, 1)) << "between two rows it takes both";
	EXPECT_FALSE(Map().CanPlace(one, Map().Tilemap().CenterOf(cell), 1));

	// Anchored in column 1, the boss also covers column 2, where the small one stands. Its death
	// counts as the system's doing, so its one point of Exp is not paid out.
	Spawn(Boss, 1, 7);
	EXPECT_EQ(small.GetDeathComponent()->Type, DeathType::SystemKilled);
	EXPECT_EQ(Battle().Entities().Player().Exp, 0);
}

TEST_F(Field, ALastRowThatBringsNobodyWinsOnAnEmptyField) {
	BeginWith({"1^4^7^1;1^^", "2^5^7^1;0^^"});
	Kill(*Monsters().at(0));
	player.Wait(1);
	ASSERT_TRUE(Monsters().empty());
	EXPECT_EQ(Battle().Entities().Player().Exp, 1);
	// The field is empty, but row 5 is still to come. Only when it has scrolled in and brought
	// nobody is there nothing left to wait for.
	EXPECT_FALSE(Battle().IsFinished());
	ScrollOneRow();
	EXPECT_EQ(Battle().GetBattleState(), EBattleState::Win);
}

TEST_F(Field, TheLastBossTakesItsEscortAlong) {
	BeginWith({"1^4^7^1;2^1;1^"});
	// Taken now because the dead leave the list. The boss stands first in it, so index 1 is one of
	// the two small ones.
	const MonsterEntity &escort = *Monsters().at(1);
	Monsters()[0]->GetMonsterAnimatorComponent().Enabled = false; // a death that can't be shown ends all the same
	// No hit is dealt here, so the death has to be noticed from the health alone.
	Set(*Monsters()[0], AttrType::HP, 0);
	player.Wait(0.2);
	EXPECT_EQ(Battle().GetBattleState(), EBattleState::Win);
	EXPECT_EQ(escort.GetDeathComponent()->Type, DeathType::SystemKilled);
}

TEST_F(Field, NobodyHurtsTheKeeperOnceTheLastBossHasFallen) {
	constexpr int KeglingsBlast = 201501; // a buff that hurts
	BeginWith({"1^4^7^1;1^1;1^"});
	Hero().SetActive(true); // nobody else takes a buff
	// Without his ball the hero can't kill anybody by himself, and the deaths happen in the order
	// the test gives them.
	Hero().GetBallComponent().Enabled = false;
	MonsterEntity &last = *Monsters().at(0), &biter = *Monsters().at(1), &earlier = Spawn(Boss, 0, 7);
	// Gives the health the hero loses to one strike, with a tenth of a second for it to take
	// effect.
	const auto hurtBy = [&](auto strike) {
		const int before = Hero().CurrHP;
		strike();
		player.Wait(0.1);
		return before - Hero().CurrHP;
	};
	const auto bite = [&] { Battle().Conditions().OnMonsterReachedBottom(biter); };
	const auto blast = [&] { Hero().AddBuff(KeglingsBlast, &biter, 0, 0); };
	// One boss is still standing after this, so both strikes must still hurt. The protection
	// begins with the fall of the last boss, before the battle counts as won.
	Kill(earlier);
	EXPECT_GT(hurtBy(bite), 0);
	EXPECT_GT(hurtBy(blast), 0);
	Kill(last);
	EXPECT_EQ(hurtBy(bite), 0);
	EXPECT_EQ(hurtBy(blast), 0);
	EXPECT_TRUE(Battle().InBattle()) << "his fall is still being played";
	player.Wait(2);
	EXPECT_EQ(Battle().GetBattleState(), EBattleState::Win);
}

// The kill that wins brings a level.
TEST_F(Field, ABattleThatIsWonAsksNothingMore) {
	// Leaving level 1 takes a single point and leaving level 2 takes 9999, so the first rewarded
	// kill brings one level and no later one can bring another.
	UseTable("FightLv", "ID^Exp^SkillTypeWeigh", {"0^0^1;1", "1^1^1;1", "2^9999^1;1"});
	BeginWith({"1^4^7^1;1^^"});
	Kill(*Monsters().at(0));
	ASSERT_EQ(Battle().Entities().Player().ExpLv, 2);
	// Looks at each frame on the way to the victory, since a window that opened and closed again
	// would be missed at the end. The limit of 60 keeps a battle that never ends from hanging the
	// test.
	for (int frame = 0; frame < 60 && Battle().InBattle(); ++frame) {
		player.Frame();
		ASSERT_FALSE(VadoZavu::UIMgr().GetWindow<XUpgradeAttrPresenter>());
	}
	EXPECT_EQ(Battle().GetBattleState(), EBattleState::Win);
}

TEST_F(Field, WhomTheLastOneLeavesBehindIsFacedWithOneLevelMore) {
	UseTable("FightLv", "ID^Exp^SkillTypeWeigh", {"0^0^1;1", "1^1^1;1", "2^9999^1;1"});
	BeginWith({"1^4^7^1;1^^"});
	MonsterEntity &splitting = Spawn(Biter, 3, 7);
	splitting.GetSkillComponent().AddSkill(200601); // as an inkblot has it
	// A system kill pays nothing, so the level must come from the splitting monster, the last one
	// on the field.
	Monsters().at(0)->GetDeathComponent()->Death(DeathType::SystemKilled);
	Kill(splitting);
	Battle().Conditions().TriggerDead(&Hero(), splitting);
	player.Wait(1);
	EXPECT_TRUE(VadoZavu::UIMgr().GetWindow<XUpgradeAttrPresenter>());
	EXPECT_TRUE(Battle().InBattle());
}

// The first of the last two brings a level while the second still lives.
TEST_F(Field, TheLastTwoWhoDieAtOnceLeaveNoQuestionBehind) {
	UseTable("FightLv", "ID^Exp^SkillTypeWeigh", {"0^0^1;1", "1^1^1;1", "2^9999^1;1"});
	BeginWith({"1^4^7^1;2^^"});
	Kill(*Monsters().at(0));
	// The level has already stopped time for its question. The second kill falls into that pause,
	// and the victory must still come through with the question dropped.
	EXPECT_EQ(player.Engine().clock.timeScale, 0);
	Kill(*Monsters().at(1));
	for (int frame = 0; frame < 60 && Battle().InBattle(); ++frame) {
		player.Frame();
		ASSERT_FALSE(VadoZavu::UIMgr().GetWindow<XUpgradeAttrPresenter>());
	}
	EXPECT_EQ(Battle().GetBattleState(), EBattleState::Win);
}

TEST_F(Field, ChoicesThatWerePassedOverComeInTurnOnceTheLastOneLeavesSomebodyBehind) {
	UseTable("FightLv", "ID^Exp^SkillTypeWeigh", {"0^0^1;1", "1^1^1;1", "2^9999^1;1"});
	BeginWith({"1^4^7^1;1^^"});
	MonsterEntity &splitting = Spawn(Biter, 3, 7);
	splitting.GetSkillComponent().AddSkill(200601); // as an inkblot has it
	Kill(*Monsters().at(0));
	// The second question, asked while the level's question is already waiting. The order matters:
	// the upgrade has to be shown first and the fusion after it.
	Battle().GetSystem<UISystem>().AskFusion();
	Kill(splitting);
	player.Frame();
	player.Frame();
	EXPECT_GT(player.Engine().clock.timeScale, 0) << "for all that is known, the battle is won";
	// Fired by hand after the field looked won. From here on the battle continues, and the
	// questions held back until now have to be asked.
	Battle().Conditions().TriggerDead(&Hero(), splitting);
	player.Wait(1);
	EXPECT_TRUE(VadoZavu::UIMgr().GetWindow<XUpgradeAttrPresenter>());
	// Closing one window is what lets the next one open. After the second, nothing is left in the
	// queue and time must run again.
	VadoZavu::UIMgr().HideWindow<XUpgradeAttrPresenter>();
	player.Wait(1);
	EXPECT_TRUE(VadoZavu::UIMgr().GetWindow<XFusionBallPresenter>());
	VadoZavu::UIMgr().HideWindow<XFusionBallPresenter>();
	player.Wait(1);
	EXPECT_TRUE(Battle().InBattle());
	EXPECT_GT(player.Engine().clock.timeScale, 0);
}

TEST_F(Field, WidensOnceAheadOfAWiderWaveAndKeepsItInView) {
	// The row of seven between rows of nine must not narrow the field, and the next row of nine
	// must not widen it a second time. Either mistake would move the walls away from 4.5 cells.
	BeginWith({"1^4^7^^^", "2^5^9^1;9^^", "3^6^7^^^", "4^7^9^^^", "5^999^9^^^"});
	EXPECT_EQ(Map().MapMinX(), 0);
	ScrollOneRow();
	EXPECT_EQ(Monsters().size(), 9u);
	ScrollOneRow();
	player.Wait(3.5);
	EXPECT_NEAR(Map().LeftWall->WorldPosition().x, -4.5f * Cell, 0.01);
	EXPECT_NEAR(Map().RightWall->WorldPosition().x, 4.5f * Cell, 0.01);
	EXPECT_NEAR(Map().TopWall->WorldPosition().y, 14, 0.01);
	// A squat and a tall window. The points lie 4.9 cells out, just beyond the walls, so the whole
	// width has to stay in sight in both.
	for (const int height : {960, 1260}) {
		Battle().GetEngine().screen.Resize(540, height);
		player.Frame();
		EXPECT_TRUE(Map().View().GetCamera().Seen().Contains({-4.9f * Cell, 14}));
		EXPECT_TRUE(Map().View().GetCamera().Seen().Contains({4.9f * Cell, -12}));
	}
}

TEST_F(Field, TheGuidesRingStaysOnItsTargetAsTheWindowChanges) {
	BeginEmpty();
	const MonsterEntity &monster = Spawn(Biter, 2, 6);
	Main::GuideManager::Ins().DoGuide(101);
	player.Wait(0.5);
	for (const int height : {960, 1260}) {
		Battle().GetEngine().screen.Resize(540, height);
		player.Wait(0.05);
		const Vec2 ring = player.Find("GuideWin/action_group").RootArea().Center();
		EXPECT_LT(glm::distance(ring, Main::CommonTools::WorldPosToUIScreenPos(monster.Position())), 1) << height;
	}
}

TEST_F(Field, MonstersQueueBehindTheSlowAndTheFrozen) {
	BeginEmpty();
	// The slow one is two cells wide and blocks columns 2 and 3, so the one in column 3 has to
	// queue while the one in column 4 passes freely. It is also two rows high, hence the gap of 2
	// cells between the anchors.
	MonsterEntity &slow = Spawn(Stayer, 2, 6), &quick = Spawn(Biter, 3, 9), &beside = Spawn(Biter, 4, 9);
	player.Wait(3);
	EXPECT_EQ(SpeedOf(quick), 30);
	EXPECT_EQ(SpeedOf(beside), 200);
	EXPECT_NEAR(quick.AnchorPosition().y - slow.AnchorPosition().y, 2 * Cell, 0.05);
	Set(slow, AttrType::Frozen, 1);
	player.Wait(0.1);
	EXPECT_EQ(SpeedOf(quick), 0);
	Kill(slow);
	player.Wait(0.1);
	EXPECT_EQ(SpeedOf(quick), 200);

	// Slowing counts in ten-thousandths: 2500 leaves 200 * 0.75 = 150. Going back from 5000 to
	// 2500 keeps 100, as a weaker slowing doesn't replace a stronger one until 0 clears it, and
	// 15000 stops at 0 instead of turning the speed negative.
	for (const auto [slowDown, speed] : {std::pair{2500.f, 150}, {5000, 100}, {2500, 100}, {0, 200}, {15000, 0}}) {
		Set(quick, AttrType::SlowDown, slowDown);
		EXPECT_EQ(SpeedOf(quick), speed) << "slowed by " << slowDown;
	}
}

TEST_F(Field, AStunAndASlowEachLastTheirOwnTime) {
	constexpr int stun = 103221, slow = 120601; // for 1.5 seconds; by a quarter, for 3
	BeginEmpty();
	MonsterEntity &stunnedEarly = Spawn(Biter, 1, 9), &stunnedLate = Spawn(Biter, 5, 9);
	stunnedEarly.AddBuff(stun, &Hero(), 0, 0);
	stunnedEarly.AddBuff(slow, &Hero(), 0, 0);
	stunnedLate.AddBuff(slow, &Hero(), 0, 0);
	EXPECT_EQ(SpeedOf(stunnedEarly), 0);
	// At 2.5 s the early stun is over and the slowing still holds. The late stun runs from 2.5 to
	// 4 s, past the end of both slowings at 3 s, so at 3.5 s one walks at full speed and the other
	// stands still.
	player.Wait(2.5);
	EXPECT_EQ(SpeedOf(stunnedEarly), 150);
	stunnedLate.AddBuff(stun, &Hero(), 0, 0);
	player.Wait(1);
	EXPECT_EQ(SpeedOf(stunnedEarly), 200);
	EXPECT_EQ(SpeedOf(stunnedLate), 0);
	player.Wait(1);
	EXPECT_EQ(SpeedOf(stunnedLate), 200);
}

TEST_F(Field, ThreeRowsFromTheHeroEachAttacksInItsOwnWay) {
	BeginEmpty();
	// Row 3 is where attacks start and row 4 is still too far. While the biter leaps it belongs to
	// no column, and it dies on reaching the hero; the big one attacks from where it stands.
	MonsterEntity &far = Spawn(Stayer, 5, 4), &biter = Spawn(Biter, 0, 3), &stayer = Spawn(Stayer, 2, 3);
	const Vec2 stand = stayer.Position();
	player.Wait(0.1);
	EXPECT_FALSE(far.GetMoveComponent().IsAttacking());
	EXPECT_TRUE(stayer.GetMoveComponent().IsAttacking());
	EXPECT_TRUE(ColumnsOf(biter).empty());
	player.Wait(0.6);
	EXPECT_EQ(biter.Position(), Hero().Position());
	EXPECT_EQ(biter.GetDeathComponent()->Type, DeathType::SystemKilled);
	EXPECT_EQ(stayer.Position(), stand);
}

TEST_F(Field, WhoJumpsBackIsListedInItsNewColumnAloneAndWalksOn) {
	BeginEmpty();
	Map().MapWidth = 3; // it can't land in the column that it came from
	MonsterEntity &moth = Spawn(Returner, 0, 3);
	player.Wait(0.2);
	Set(moth, AttrType::Speed, 150); // worked out in flight, its speed is 0
	for (int frame = 0; frame < 60 && moth.GetMoveComponent().IsAttacking(); ++frame)
		player.Frame();
	// Comparing the whole list also catches an entry left behind in column 0. The speed set during
	// the flight must show after landing, not the 0 that held in the air.
	EXPECT_EQ(ColumnsOf(moth), std::vector{moth.CellPos().x});
	EXPECT_GE(moth.GetMoveComponent().GetDisFromPlayer(), 2);
	EXPECT_EQ(SpeedOf(moth), 150);
}

TEST_F(Field, WhoDiesInFlightNeverArrivesAndItsNextLifeIsUntouched) {
	BeginEmpty();
	MonsterEntity &moth = Spawn(Returner, 0, 3);
	player.Wait(0.3);
	Kill(moth);
	EXPECT_EQ(moth.GetStateComponent()->GetStateType(), StateType::Death);
	const Vec2 fallen = moth.Position();
	player.Wait(0.4);
	EXPECT_EQ(moth.Position(), fallen);
	EXPECT_TRUE(ColumnsOf(moth).empty());
	player.Wait(1);

	// Monsters are reused, and the same object comes back here. A leap left running from its
	// former life would drag it out of column 6.
	ASSERT_EQ(&Spawn(Returner, 6, 9), &moth);
	player.Wait(1);
	EXPECT_FALSE(moth.IsDead());
	EXPECT_EQ(moth.GetStateComponent()->GetStateType(), StateType::Idle);
	EXPECT_EQ(ColumnsOf(moth), std::vector{6});
}

TEST_F(Field, AHeroWhoseHealthRunsOutWithoutAHitLosesTheBattle) {
	BeginEmpty();
	StateComponent &state = *Hero().GetStateComponent();
	state.SetState(StateType::Force);
	EXPECT_EQ(state.GetStateType(), StateType::Idle);
	// BeginWith had switched the hero off. He must be active again for the loss of health, which
	// comes without any hit, to be noticed.
	Hero().SetActive(true);
	Set(Hero(), AttrType::HP, 0);
	player.Wait(0.1);
	EXPECT_EQ(state.GetStateType(), StateType::Death);
	EXPECT_FALSE(Hero().Collider2D()->IsActive());
	EXPECT_EQ(Battle().GetBattleState(), EBattleState::Lose);
}

}
