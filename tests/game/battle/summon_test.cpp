/*
 * Follows summoned helpers from their making through fighting and walking to their return to the
 * pool. The hero summons them through the registry, which lists those alive. Several tests call a
 * summon's Update by hand, because on this field waiting alone doesn't move it through its death.
 * What a summon borrows from its summoner, and the side it stands on, are checked right after it
 * is made.
 */
#include "battle/effects/decorations.h"
#include "battle/entities/components/state_component.h"
#include "battle/layers.h"
#include "battle/skills/target_factory.h"
#include "battle/summons/building_components.h"
#include "battle/summons/summon_entity.h"
#include "battle/summons/summon_move_component.h"
#include "battle/summons/summon_registry.h"
#include "battle/summons/summon_states.h"
#include "engine/world/figure.h"
#include "tests/game/battle/combat_test.h"

using namespace DOvid;
using enum AttrType;

namespace {

class SummonTest : public CombatTest {
protected:
	void SetUp() override {
		const std::string look = " MonsterType=1 MonsterModel=monster-sootling Scale=1 Area=0;0 SkillID=200101";
		// Row 1 brings an attack speed and attributes 17 and 7; row 2 has just its health of 50,
		// to show what a summon gets when its row is silent.
		AddRows("XMonster",
				{fmt::format("ID=1 Attribute=2;50|3;50|17;0|7;20000|{};5", static_cast<int>(AtkSpeed)) + look,
				 "ID=2 Attribute=2;50|3;50" + look});
		BeginOnEmptyField();
	}

	SummonRegistry &Summons() { return Battle().Entities().Summons(); }
	SummonEntity &Summon(int id = 1) { return *Summons().CreateSummon(id, {0, 0}, &Hero()); }
};

TEST_F(SummonTest, ItFallsBackOnItsSummonerAndTakesHisSide) {
	SummonEntity &own = Summon(1), &bare = Summon(2);
	Hero().AttrComponent.Add(AtkSpeed, 30000);
	// A summon takes the hero's speed divided by 10000 and adds its own to it: 5 from row 1,
	// nothing from row 2.
	const int borrowed = Hero().GetAttValue(AtkSpeed) / 10000;
	EXPECT_EQ(own.GetAttValue(AtkSpeed), 5 + borrowed);
	EXPECT_EQ(bare.GetAttValue(AtkSpeed), borrowed);
	EXPECT_EQ(own.GetAttValue(BasicAtk), 100);
	EXPECT_EQ(bare.GetAttValue(BasicAtk), 0);
	EXPECT_EQ(own.GetAttValueF(BasicAtk), 100);
	EXPECT_EQ(own.EntityObj->Layer(), LayerUtility::SummonLayer);
	EXPECT_EQ(Battle().Targets().GetTargetCount(own), 2);

	// The camp is changed before the next summon is made, and that one stands on the monsters'
	// layer, turned round.
	Hero().Camp = ECamp::Opponent;
	const engine::Node &enemy = *Summon().EntityObj;
	EXPECT_EQ(enemy.Layer(), LayerUtility::MonsterLayer);
	EXPECT_EQ(enemy.LocalRotation(), 180);
}

TEST_F(SummonTest, ItDiesOnlyWhenSteppedAndComesBackFromItsPool) {
	SummonEntity &summon = Summon();
	// 30 of 50 leaves it alive; the second 30 kills, and the return value tells so.
	EXPECT_FALSE(summon.TakeHurt(nullptr, 30));
	EXPECT_TRUE(summon.TakeHurt(nullptr, 30));
	player.Wait(0.5);
	// Half a second of frames leaves the dead summon in the list. It goes to the pool only through
	// the updates called below.
	EXPECT_EQ(Summons().All().size(), 1u);
	for (int frame = 0; frame < 3; ++frame)
		summon.Update();
	EXPECT_TRUE(Summons().All().empty());
	EXPECT_FALSE(summon.EntityObj->IsActive());

	// The same object comes back, with its health full again.
	EXPECT_EQ(&Summon(), &summon);
	EXPECT_EQ(summon.GetAttValue(HP), 50);
	DeathAttackComponent(summon).OnDeathAttack();
	EXPECT_EQ(summon.GetAttValue(HP), 0);
	Summon(2);
	// Takes away both the new summon and the one left at no health, with no update in between.
	Summons().SetMonsterState(StateType::Death);
	EXPECT_TRUE(Summons().All().empty());
}

TEST_F(SummonTest, ItCirclesUntilTheBattleIsPaused) {
	SummonEntity &summon = Summon();
	summon.MoveCom().SetCircleTarget(Hero());
	Summons().StartAllAnimation();
	player.Frame();
	// No frame runs between these updates, so they all step by the same Delta. The circle starts
	// at angle 0, to the hero's right, and so the offsets are the cosine and the sine.
	for (int frame = 0; frame < 30; ++frame)
		summon.Update();
	const float radians = 30 * player.Engine().clock.Delta(); // a radius of 1, at a speed of 2
	const Vec2 place = summon.Position();
	EXPECT_NEAR(place.x - Hero().Position().x, std::cos(radians), 1e-3);
	EXPECT_NEAR(place.y - Hero().Position().y, std::sin(radians), 1e-3);
	Battle().Entities().OnPauseBattle();
	// A summon stepped by hand must stand still too, so the pause has to hold in the summon itself
	// and not just in the frames.
	summon.Update();
	EXPECT_EQ(summon.Position(), place);
}

TEST_F(SummonTest, ItsFigureAttacksAndDies) {
	SummonEntity &summon = Summon();
	SummonAnimatorComponent &animator = summon.GetSummonAnimatorComponent();
	const float attack = animator.GetAnimDuration("attack");
	ASSERT_GT(attack, 0);
	// The result is in milliseconds at the speed asked for: seconds * 1000 / 2, so an attack of
	// 0.6 seconds would give 300.
	EXPECT_EQ(animator.PlayAttackAnim(1, "Attack", 2, {}), static_cast<int>(attack * 500));
	EXPECT_TRUE(summon.EntityObj->GetBelow<engine::Figure>()->IsBusy());
	bool isOver = false;
	summon.Start(animator.SetDie([&] { isOver = true; }));
	// Starting the death doesn't finish it; the callback waits until the animation has run its
	// length.
	EXPECT_FALSE(isOver);
	player.Wait(animator.GetAnimDuration("die"));
	EXPECT_TRUE(isOver);
}

TEST_F(SummonTest, ItWalksInItsStateAndStrikesSoManyTimes) {
	SummonEntity &summon = Summon();
	const engine::Figure &figure = *summon.EntityObj->GetBelow<engine::Figure>();
	SummonAnimatorComponent &animator = summon.GetSummonAnimatorComponent();
	player.Wait(1);
	JXLite::JxStateMachine machine("test", &summon);
	SummonIdleState idle;
	SummonMoveState move;
	machine.AddState(idle);
	machine.AddState(move);
	machine.SwitchState(move);
	animator.SetAnimPlaySpeed(3);
	EXPECT_EQ(figure.Current(), "walk");
	machine.SwitchState(idle);
	// Leaving the walk puts the speed of 3 back to 1, so the next animation doesn't run too fast.
	EXPECT_EQ(animator.GetAnimPlaySpeed(), 1);

	animator.SetAttack(2);
	// After 1.3 lengths the second of two strikes is under way; after 2.6 both are over and the
	// figure is free.
	for (const bool strikes : {true, false}) {
		player.Wait(animator.GetAnimDuration("attack") * 1.3);
		EXPECT_EQ(figure.IsBusy(), strikes);
	}
	Summons().ShowMonsterEventFlag(true);
	const engine::Node &flag = summon.EntityObj->GetBelow<FlagEffect>()->GetNode();
	Summons().ReleaseAllSummon();
	EXPECT_TRUE(Summons().All().empty() && !flag.IsActive());
}

}
