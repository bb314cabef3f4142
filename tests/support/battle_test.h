#pragma once

#include "battle/entities/entity_manager.h"
#include "battle/entities/hero/hero_entity.h"
#include "battle/windows/x_upgrade_select_window.h"
#include "tests/journeys/runner/battle_steps.h"
#include "tests/support/own_tables.h"
#include "ui/ui_manager.h"

// The base of tests in a real battle. Rows of the test's own are given before Begin.
class BattleTest : public OwnTablesTest {
protected:
	void SetUp() override {}
	virtual void InTheHub() {} // just before the battle

	// The battle runs, and the hero has nothing but his sparks.
	void Begin(int level = 1) {
		BeginWithFirstPick(level);
		JXLite::VadoZavu::UIMgr().HideWindow<DOvid::XUpgradeSelectPresenter>();
		for (int frame = 0; frame < 5 && player.Engine().clock.timeScale == 0; ++frame)
			player.Frame();
	}
	void BeginWithFirstPick(int level = 1) {
		player.Start({{"IsOpenGuide", false}});
		journeys::AwaitHub(player);
		InTheHub();
		journeys::EnterBattle(player, level);
		player.Wait(0.1); // from the first level-up on time stands, and the offer comes when the gate is open
		const auto isOffered = [] { return JXLite::VadoZavu::UIMgr().GetWindow<DOvid::XUpgradeSelectPresenter>(); };
		for (int frame = 0; frame < 180 && player.Engine().clock.timeScale == 0 && !isOffered(); ++frame)
			player.Frame();
	}

	DOvid::MainBattle &Battle() { return journeys::BattleOf(player); }
	DOvid::HeroEntity &Hero() { return *Battle().Entities().FirstHero(); }
};
