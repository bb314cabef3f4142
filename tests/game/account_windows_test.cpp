// The settings, the announcement and the developer's commands, where no finger reaches them.
#include "account/developer/gm_commands.h"
#include "account/settings/settings_window.h"
#include "data/records/progress/level_data.h"
#include "player/equipment/equip_system_manager.h"
#include "player/items/sim_data_manager.h"
#include "player/profile/player_manager.h"
#include "player/settings/setting_manager.h"
#include "services/adverts/is_sdk.h"
#include "tasks/announcement/announcement_window.h"
#include "tests/support/own_tables.h"
#include "ui/ui_manager.h"

using namespace JXLite;
using namespace Main;

namespace {

class AccountWindowsTest : public OwnTablesTest {
protected:
	// Sends the click straight to the element, without a pointer, so it reaches even what is
	// hidden or covered.
	void Click(const std::string &path) { player.Find(path).onClick.Send(); }
	static int Diamonds() { return SimDataManager::Ins().GetResItemNum(GameConfig::Diamond); }
	// Diamonds and gold together, so a test needn't know in which of them a reward is paid.
	static int Wealth() { return Diamonds() + SimDataManager::Ins().GetResItemNum(GameConfig::Gold); }
};

}

// Goes through the same day twice: no pay before the share, one payment after it, and none for
// sharing again. The second round passes only if DailyChange has made the reward available anew.
TEST_F(AccountWindowsTest, AShareEarnsOneRewardADay) {
	VadoZavu::UIMgr().ShowWindow<SettingsPresenter>();
	player.Wait(0.5);
	Click("SettingsWin/btn_share");
	EXPECT_TRUE(player.Find("SettingsWin/ShareFriend").IsShown());
	const auto pays = [&](const std::string &cell) {
		const int before = Wealth();
		Click("SettingsWin/" + cell);
		return Wealth() > before;
	};
	for (int day = 0; day < 2; ++day) {
		EXPECT_FALSE(pays("face_reward"));
		Click("SettingsWin/facebook_btn");
		EXPECT_TRUE(player.Engine().desktop.Clipboard().starts_with("https://"));
		// The other cell belongs to another share, so this one must not open it.
		EXPECT_FALSE(pays("dis_reward"));
		EXPECT_TRUE(pays("face_reward"));
		Click("SettingsWin/facebook_btn");
		EXPECT_FALSE(pays("face_reward"));
		SettingManager::Ins().DailyChange();
	}
	EXPECT_EQ(player.Errors(), std::vector<std::string>{});
}

TEST_F(AccountWindowsTest, WithoutAShareRewardItsCellIsEmptyAndGivesNothing) {
	// The table is left with one row, so no share reward is defined. The game is started again to
	// run with it.
	UseTable("Global", "ID^Key^Num", {"1^FacebookUrl^https://example.org"});
	player.Start({});
	VadoZavu::UIMgr().ShowWindow<SettingsPresenter>();
	player.Wait(0.5);
	Click("SettingsWin/facebook_btn");
	Click("SettingsWin/face_reward");
	EXPECT_EQ(player.Find("SettingsWin/face_reward/number").ShownText(), "");
	// The click must not use up the waiting reward, and a table without that row is a permitted
	// case that logs no error.
	EXPECT_EQ(SettingManager::Ins().GetShareFacebookState(), ShareState::RewardWaits);
	EXPECT_EQ(ErrorsWith("ShareReward"), 0);
}

TEST_F(AccountWindowsTest, TheAnnouncementPaysOnlyWhenReadAndOnlyOnce) {
	player.skipsAnnouncement = false;
	PlayerManager::Ins().PlayerData.NewPlayerVersion = std::string("0.9");
	VadoZavu::UIMgr().ShowWindow<AnnouncementPresenter>();
	player.Wait(0.5);
	// Before the text is scrolled, the button must give nothing.
	Click("AnnouncementWin/btn_receive");
	EXPECT_EQ(Diamonds(), 0);
	// The wheel is turned over the middle of the text, far enough to bring it to its end. The two
	// clicks that follow must give 50 in all, not 100.
	player.Engine().input.Feed(
		{engine::InputEvent::Kind::Wheel, player.Find("AnnouncementWin/com_text").RootArea().Center(), 0, -100});
	player.Wait(1);
	Click("AnnouncementWin/btn_receive");
	Click("AnnouncementWin/btn_receive");
	EXPECT_EQ(Diamonds(), 50);
}

TEST_F(AccountWindowsTest, DevelopersBadNumbersChangeNothing) {
	const int wealth = Wealth();
	// Each text breaks one rule: no number, a count that is absent, zero, negative or broken, a
	// part too many, or a number beyond the range of int. "3-1" and "1e1" catch a reader that
	// stops at the first odd letter, and 2147483647 is the largest int, where adding one would
	// overflow.
	const std::pair<std::string_view, std::vector<std::string_view>> cases[] = {
		{"item",
		 {"", "gold", "-100001", "100001-", "100001--5", "100001-0", "100001-1.5", "100001-7-7", "100001-9999999999",
		  "7"}},
		{"drop", {"7", "10101-0", "10101-2000000000"}},
		{"level", {"", "-1", "3-1", "1e1", "9999", "2147483647"}}};
	// The result of find isn't compared with the end, so the names here have to be those of real
	// commands.
	for (const auto &[name, texts] : cases)
		for (const std::string_view text : texts)
			EXPECT_FALSE(std::ranges::find(GMInputCommand::All(), name, &GMInputCommand::name)->Run(text)) << text;
	EXPECT_EQ(Wealth(), wealth);
	EXPECT_EQ(*SimDataManager::Ins().LevelDB().CurrentLevel, 1);
}

TEST_F(AccountWindowsTest, DevelopersGetFivePiecesOfEquipment) {
	player.Wait(1);
	const size_t before = EquipSystemManager::Ins().GetAllEquips().size();
	// Counted as a difference, because the player may own equipment already.
	std::ranges::find(GMCommand::All(), "equipment", &GMCommand::name)->Run();
	EXPECT_EQ(EquipSystemManager::Ins().GetAllEquips().size(), before + 5);
}

TEST_F(AccountWindowsTest, DevelopersSkipAdvertsUntilTheySwitchThatOff) {
	struct Viewer : engine::Living, IIsRewardedVideo {
		void OnRewardedVideoAdRewarded(const std::string &, const std::string &, int, bool) override { ++rewards; }
		int rewards = 0;
	};
	// An advert that is really shown is broken off and earns nothing. So the reward of the first
	// round can only come from skipping adverts, which is on at the start. The command then turns
	// it off, and the second round must leave the count at 1.
	player.Answer("advert", "skip");
	player.Start({{"IsOpenGM", true}});
	Viewer viewer;
	for (int round = 0; round < 2; ++round) {
		EXPECT_TRUE(ISSDK::ShowRewardedVideo("place", viewer));
		player.Wait(1);
		EXPECT_EQ(viewer.rewards, 1);
		std::ranges::find(GMCommand::All(), "skip-adverts", &GMCommand::name)->Run();
	}
}
