#pragma once

#include "battle/entities/entity_manager.h"
#include "battle/entities/hero/hero_entity.h"
#include "tests/journeys/runner/battle_steps.h"
#include "tests/support/own_tables.h"

// The base of tests in a real battle. Rows of the test's own are given before Begin.
class BattleTest : public OwnTablesTest {
protected:
	void SetUp() override {}

	void Begin(int level = 1) {
		player.Start({{"IsOpenGuide", false}});
		journeys::EnterBattle(player, level);
	}

	DOvid::MainBattle &Battle() { return journeys::BattleOf(player); }
	DOvid::HeroEntity &Hero() { return *Battle().Entities().FirstHero(); }
};
