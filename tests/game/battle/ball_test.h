#pragma once

#include <glm/geometric.hpp>

#include "battle/balls/base_ball_entity.h"
#include "battle/entities/monster/monster_entity.h"
#include "battle/systems/selected_system.h"
#include "data/tables/table_manager.h"
#include "framework/va_dozavu.h"
#include "tests/support/battle_test.h"

// An empty field without offers, on which the hero throws only when the test lets him.
class BallTest : public BattleTest {
protected:
	using Vec2 = engine::Vec2;
	using AttrType = DOvid::AttrType;
	static constexpr int Spark = 1001, Ember = 1011, Frost = 1012, Thorn = 1014, Icicle = 1016, Briar = 1024;
	static constexpr int Dummy = 9001; // a monster that stands still, with 10000 health

	void BeginEmpty(const std::vector<std::string> &levels = {"0^9999^1;1"}) {
		UseTable("FightLv", "ID^Exp^SkillTypeWeigh", levels);
		AddRows("XMonster", {"ID=9001 MonsterType=1 AttackType=1 MonsterModel=monster-sootling Scale=1 Area=0;0 "
							 "Attribute=3;10000|2;10000|7;0 SkillID=0"});
		Begin();
		Set(AttrType::ShootSpeed, 10000);
		Set(AttrType::CritRate, 0);
		Queue().Enabled = false;
		player.Wait(1); // for the curtain
		journeys::StopWaves(player);
		Queue().Enabled = true;
	}
	void TearDown() override { EXPECT_EQ(player.Errors(), std::vector<std::string>{}); }

	DOvid::BallComponent &Queue() { return Hero().GetBallComponent(); }
	DOvid::SelectedSystem &Held() { return Battle().GetSystem<DOvid::SelectedSystem>(); }
	std::vector<DOvid::BaseBallEntity *> Balls() { return Queue().GetAllBall(true); }
	void Set(AttrType id, float value) { Hero().AttrComponent.SetValue(id, {.Override = value}); }
	DOvid::MonsterEntity &Spawn(int column, int row) { return journeys::Spawn(player, Dummy, column, row); }
	static int Wounds(const DOvid::CombatEntity &fighter) {
		return fighter.GetAttValue(AttrType::MaxHP) - fighter.GetAttValue(AttrType::HP);
	}

	void Pick(int id, int times = 1) {
		Battle().SelectSkillBegin();
		while (times-- > 0)
			Held().AddBattleItemCfg(*JXLite::VadoZavu::TableMgr().GetTableData<Main::BattleItemsCfg>(id));
		Battle().SelectSkillEnd();
	}
	// The first in the queue, which is a picked ball if there is one.
	DOvid::BaseBallEntity &Throw(Vec2 direction, Vec2 from = DOvid::DOvidConfig::Player::HeroPos) {
		const auto flying = std::ranges::count_if(Balls(), &DOvid::Entity::IsActive);
		Queue().ShootBall(direction, from);
		return *Balls().at(flying);
	}
	void Steps(int count) {
		while (count-- > 0)
			Queue().OnFixedUpdate();
	}
	template <class Condition> bool PlayUntil(Condition holds, double seconds = 5) {
		while (seconds > 0 && !holds())
			seconds -= player.Frame();
		return holds();
	}
	bool PlayUntilHome(const DOvid::BaseBallEntity &ball) {
		return PlayUntil([&] { return ball.Status == DOvid::EBallStatus::Waiting; });
	}
};
