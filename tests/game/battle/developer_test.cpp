// What the developer's window can do to a battle, though none of its buttons does.
#include "account/developer/gm_tools.h"
#include "account/developer/gm_window.h"
#include "battle/game_manager.h"
#include "tests/support/battle_test.h"

using namespace JXLite;
using namespace Main;

namespace {

class DeveloperTest : public BattleTest {
protected:
	GMPresenter &Window() { return VadoZavu::UIMgr().ShowWindow<GMPresenter>(); }
};

}

TEST_F(DeveloperTest, TheSpeedSwitchHurriesABattleButNeverStartsOneThatStands) {
	Begin();
	GMPresenter &window = Window();
	// A reference, so both checks read the clock as it is then.
	const auto &timeScale = player.Engine().clock.timeScale;
	window.SetGMSpeed();
	EXPECT_EQ(timeScale, GMTools::GMSpeed);
	DOvid::GameManager::Ins()->RefreshTimeSpeed(DOvid::TimeSpeedState::Pause);
	window.SetGMSpeed();
	EXPECT_EQ(timeScale, 0);
}

TEST_F(DeveloperTest, TheMeterDividesDamageByTheSecondsOfBattle) {
	Begin();
	GMPresenter &window = Window();
	const auto meterAfter = [&](double seconds) {
		// The meter is refreshed after each frame of the wait, then the hook is taken off, as it
		// refers to this test's window.
		player.afterFrame = [&] { window.UpdateDps(); };
		player.Wait(seconds);
		player.afterFrame = nullptr;
		return player.Find("GMWin/text_dps").ShownText();
	};
	window.UpdateDmg(999);
	meterAfter(0.5);
	// Starts the count anew: the 999 from before is in neither figure below.
	window.SetWaveTime();
	window.UpdateDmg(25);
	window.UpdateOverFlowDmg(40);
	DOvid::GameManager::Ins()->PauseBattle();
	EXPECT_EQ(meterAfter(2), "");
	DOvid::GameManager::Ins()->UnPauseBattle();
	// The pause adds no time, and 2.1 seconds count as 2 whole ones: 25 / 2 = 12.50 and 40 / 2 =
	// 20.00.
	EXPECT_EQ(meterAfter(2.1), "非溢出DPS：12.50\n总DPS：20.00");
}
