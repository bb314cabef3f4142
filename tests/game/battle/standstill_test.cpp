// The ways to stop a battle, or its rounds, that no window of the campaign takes.
#include "battle/battle_events.h"
#include "battle/buffs/buff_component.h"
#include "battle/game_manager.h"
#include "battle/summons/summon_entity.h"
#include "battle/summons/summon_registry.h"
#include "tests/game/battle/combat_test.h"

using namespace DOvid;
using enum AttrType;

namespace {

// The two buffs differ in how they end: ForASecond runs out after 1000 ms, ForARound has no
// lifetime and waits for the end of a round. They add 5 and 7 to DmgInc, so its value tells which
// of them a fighter still has.
class Standstill : public CombatTest {
protected:
	static constexpr int ForASecond = 1, ForARound = 2;

	void SetUp() override {
		AddRows("XBuff", {"ID=1 Rate=-1 BuffType=1 LifeTime=1000 RemoveTime=2 EffectParam=1;1;5 OverlayType=1",
						  "ID=2 Rate=-1 BuffType=1 LifeTime=-1 RemoveTime=20 EffectParam=1;1;7 OverlayType=1"});
		BeginOnEmptyField();
		Set(Hero(), {{BallSpeed, 5}});
	}
};

TEST_F(Standstill, NobodyMovesAndNoBuffRunsOutUntilItIsOver) {
	GameManager &game = Battle().Game();
	EntityManager &entities = Battle().Entities();
	MonsterEntity &monster = Dummy({{MaxHP, 99999}, {HP, 99999}});
	const SummonEntity &summon = *entities.Summons().CreateSummon(2001, {0, 0}, &Hero());
	// Both ways must pass the same checks: pausing the whole game, or switching off just the
	// entities.
	const std::function<void(bool)> ways[] = {[&](bool stands) { stands ? game.PauseBattle() : game.UnPauseBattle(); },
											  [&](bool stands) { entities.SetActive(!stands); }};
	for (const auto &stand : ways) {
		player.Wait(0.5);
		// Given anew on each pass, since the buff of the pass before has run out by its end.
		monster.GetBuffComponent().SetBuffs(std::array{ForASecond});
		BallComponent &balls = Hero().GetBallComponent();
		balls.ShootBall({0, 1}, Hero().Position());
		const BaseBallEntity &ball = *balls.GetAllBall(false).at(0);
		stand(true);
		const Vec2 place = ball.Position();
		// Twice the buff's lifetime: it would be gone if its clock ran during the standstill.
		player.Wait(2);
		EXPECT_EQ(ball.Position(), place);
		EXPECT_EQ(monster.GetAttValue(DmgInc), 5);
		stand(false);
		player.Wait(0.1);
		EXPECT_NE(ball.Position(), place);
		// With the 0.1 above this makes 1.2 seconds of running time, past the buff's one second.
		player.Wait(1.1);
		EXPECT_EQ(monster.GetAttValue(DmgInc), 0);
		EXPECT_TRUE(summon.IsActive() && Battle().InBattle());
	}
}

TEST_F(Standstill, ARoundsEndTakesOnlyTheBuffsOfARound) {
	const std::array<CombatEntity *, 2> fighters{&Hero(), &Dummy()};
	for (CombatEntity *fighter : fighters)
		fighter->GetBuffComponent().SetBuffs(std::array{ForASecond, ForARound});
	player.Wait(0.1);
	// 5 + 7, with both buffs in force. The end of the round then takes the 7 and leaves the 5.
	EXPECT_EQ(Hero().GetAttValue(DmgInc), 12);
	JXLite::VadoZavu::StrEventMgr().Notify(BattleEventType::BattleRoundEnd);
	for (const CombatEntity *fighter : fighters)
		EXPECT_EQ(fighter->GetAttValue(DmgInc), 5);
}

}
