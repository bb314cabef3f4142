/*
 * Checks what the player hears and what the settings change: muting, language, share rewards and
 * the dot on the city's button. The sound cases start something through SoundManager, move time on
 * with player.Wait, then read from the engine's audio what plays on the Sound, Skill, Interface
 * and Music layers. The managers keep their state within a case, so the order of calls matters.
 * Where a case calls player.Start again, it tests what survives a new start.
 */
#include "data/enum_names.h"
#include "engine/ui/button.h"
#include "player/profile/player_manager.h"
#include "player/rewards/reward_tools.h"
#include "player/settings/setting_manager.h"
#include "player/sound/sound_manager.h"
#include "shop/showcase/show_senior_reward_tool.h"
#include "tests/journeys/runner/battle_steps.h"
#include "tests/support/game_test.h"
#include "ui/common/rewards/prosperity_upgrade_window.h"
#include "ui/common/rewards/reward_pop_window.h"

using namespace Main;
using engine::AudioLayer;
using Name = SystemDefine::SoundNameDefine;
using Locations = std::vector<std::string>;

namespace {

// SettingsTest is this same fixture under a second name, so both groups share its helpers.
struct SoundTest : GameTest {
	engine::Audio &Audio() { return player.Engine().audio; }
	// Runs the text as an expect step of a journey. An empty result means that the expectation
	// holds; a value says how the game differs, so EXPECT_TRUE on it claims that the expectation
	// fails.
	std::optional<std::string> Differs(const std::string &expectation) {
		return journeys::Differs(player, engine::ParseTextTree("expect " + expectation, "test").children.front());
	}
};
using SettingsTest = SoundTest;

}

TEST_F(SoundTest, EveryNameHasItsFile) {
	for (const std::string_view name : AllNames<Name>()) {
		// Without this, the sound of the previous name would still be playing and would hide a
		// name whose file is missing.
		SoundManager::Ins().StopEft();
		SoundManager::Ins().Play(name);
		EXPECT_EQ(Audio().Playing(AudioLayer::Sound).size(), 1u) << name;
	}
	EXPECT_EQ(player.Errors(), Locations());
}

TEST_F(SoundTest, OneEffectAtATimeAndNoneAgainWithinItsCoolDown) {
	SoundManager &sounds = SoundManager::Ins();
	player.Engine().clock.timeScale = 0; // cool-downs run on under a pause
	sounds.Play("foghorn");				 // half a second
	sounds.PlayEft(Name::ShopBuy);
	player.Wait(0.3);
	// Only 0.3 of the 0.5 seconds have passed, so the foghorn is refused and the shop bell that
	// replaced it plays on. The unknown name is logged and cuts nothing off either.
	sounds.Play("foghorn");
	sounds.Play("no such thing");
	EXPECT_EQ(Audio().Playing(AudioLayer::Sound), Locations{"Sound/shop-bell"});
	EXPECT_EQ(player.Log().back(), "未找到文件：no such thing");
	// A time scale of 0 leaves the pitch at 1, so sounds are still heard during a pause.
	EXPECT_EQ(Audio().Pitch(AudioLayer::Sound), 1);

	// Together with the 0.3 above this makes 0.55 seconds, just past the cool-down.
	player.Wait(0.25);
	player.Engine().clock.timeScale = 2;
	sounds.Play("foghorn");
	sounds.PlaySkill("burst");
	sounds.PlaySkill("hit-fire");
	EXPECT_EQ(Audio().Playing(AudioLayer::Sound), Locations{"Sound/foghorn"});
	// Skill sounds don't push each other out, unlike the effects on the Sound layer.
	EXPECT_EQ(Audio().Playing(AudioLayer::Skill).size(), 2u);
	// At double speed half the length is enough for the foghorn to finish; at normal speed it
	// would still be heard.
	player.Wait(Audio().Length("Sound/foghorn") / 2 + 0.05);
	EXPECT_TRUE(Differs("sound foghorn")) << "twice as fast";
}

TEST_F(SoundTest, MusicLoopsOrCallsBackAtItsEnd) {
	SoundManager::Ins().PlayBgm(Name::BackgroundMusic, true);
	// Long enough to show that the music starts over and doesn't run out.
	player.Engine().Step(1000);
	EXPECT_EQ(Differs("music city"), std::nullopt);

	bool hasEnded = false;
	SoundManager::Ins().PlayBgm(Name::BattleVictory, [&] { hasEnded = true; });
	EXPECT_EQ(Audio().Playing(AudioLayer::Music), Locations{"Sound/victory"});
	// The end is only pinned down to about a second. A tune of 3.4 seconds would be checked at
	// 2.9, when the callback must not have come, and again at 4.0, when it must have.
	const double wholeSeconds = std::trunc(Audio().Length("Sound/victory"));
	player.Wait(wholeSeconds - 0.1);
	EXPECT_FALSE(hasEnded);
	player.Wait(1.1);
	EXPECT_TRUE(hasEnded);
	EXPECT_EQ(Differs("music none"), std::nullopt);
}

TEST_F(SoundTest, AButtonClicksOnceAndCutsNothingOff) {
	engine::ui::Button button(player.Engine().ui);
	SoundManager::Ins().PlayEft(Name::RewardItem);
	// The click already makes its own sound. The PlayEft after it asks for the same one again, as
	// a click handler might, and must not add a second.
	player.Engine().ui.FireClick(button, true);
	SoundManager::Ins().PlayEft(Name::ClickTheButton);
	EXPECT_EQ(Audio().Playing(AudioLayer::Interface), Locations{"Sound/button"});
	EXPECT_EQ(Audio().Playing(AudioLayer::Sound), Locations{"Sound/reward"});
}

TEST_F(SoundTest, TheFanfaresOfALevelAndAHeroAreHeardWithTheChimeOfTheirReward) {
	constexpr int diamonds = 100002, hero = 511001;
	journeys::AwaitHub(player);
	ProsperityUpgradePresenter::Show(2);
	player.Wait(0.1); // it would wait for the others
	ShowSeniorRewardTool::ShowSeniorReward(hero, SeniorRewardShowType::Always);
	RewardPopPresenter::Show({RewardTools::GetRewardShowById(diamonds, 50)});
	player.Wait(0.3);
	// A click on top of the three sounds must not silence them. They are heard together, although
	// plain effects replace one another.
	SoundManager::Ins().PlayEft(Name::ClickTheButton);
	for (const std::string sound : {"player-level-up", "summon", "reward"})
		EXPECT_EQ(Differs("sound " + sound), std::nullopt);
}

TEST_F(SettingsTest, SwitchesMuteTheirOwnSoundsAndAreKept) {
	SettingManager::Ins().SetEftActive(false);
	// The new start shows that the switch was saved and is applied again.
	player.Start({});
	EXPECT_EQ(Differs("muted sound"), std::nullopt);
	EXPECT_EQ(Differs("heard music"), std::nullopt);
	// The effects switch also covers the button clicks and the skill sounds, but not the music.
	EXPECT_TRUE(Audio().IsMuted(AudioLayer::Interface));
	SoundManager::Ins().PlaySkill("burst");
	EXPECT_EQ(Differs("sound none"), std::nullopt);

	SettingManager::Ins().SetEftActive(true);
	SettingManager::Ins().SetBgmActive(false);
	EXPECT_EQ(Differs("heard sound"), std::nullopt);
	EXPECT_EQ(Differs("muted music"), std::nullopt);
}

TEST(Settings, AFirstStartSpeaksTheMachinesLanguageAndLaterOnesKeepIt) {
	const std::pair<engine::Desktop::Locale, const char *> cases[] = {
		{{"zh", "CN"}, "通知"}, {{"zh", ""}, "通知"}, {{"zh", "TW"}, "Notice"}, {{"de", "DE"}, "Notice"}};
	for (const auto &[locale, text] : cases) {
		// The folder is declared before the player, so it is removed only after the player is
		// gone. A new one for each case makes the first start a real first start.
		const TemporaryFolder folder;
		journeys::Player player(folder.Path());
		player.locale = locale;
		player.Start({});
		EXPECT_EQ(Tr("Notice_tips"), text) << locale.country;
		// A different locale on the second start: the text must come from the saved choice and not
		// from the machine.
		player.locale = {"zh", "SG"};
		player.Start({});
		EXPECT_EQ(Tr("Notice_tips"), text) << locale.country;
	}
}

TEST_F(SettingsTest, AChosenLanguageComesWithTheNextSceneAndTheBootSettingWins) {
	EXPECT_TRUE(SettingManager::Ins().SetLanguageType(LanguageEnum::Chinese));
	// False means that nothing changed, as Chinese was already chosen. Texts stay as they were
	// until EnterScene.
	EXPECT_FALSE(SettingManager::Ins().SetLanguageType(LanguageEnum::Chinese));
	EXPECT_EQ(Tr("Notice_tips"), "Notice");
	LanguageManager::Ins().EnterScene(nullptr);
	EXPECT_EQ(Tr("Notice_tips"), "通知");

	// An unknown language number is reported, and the saved choice stays in force.
	player.Start({{"IsUseInitLanguage", true}, {"Language", 7}});
	EXPECT_EQ(player.Errors(), Locations{"无语言类型为：7 的语言配置！"});
	EXPECT_EQ(Tr("Notice_tips"), "通知");
	player.Start({{"IsUseInitLanguage", true}, {"Language", 0}});
	// A start without boot settings shows that language 0 was saved over the Chinese chosen
	// before.
	player.Start({});
	EXPECT_EQ(Tr("Notice_tips"), "Notice");
}

TEST_F(SettingsTest, AShareIsRewardedOnceADay) {
	SettingManager &settings = SettingManager::Ins();
	// A share date alone means that the reward waits. The flag set below marks it as taken, and
	// the Facebook share keeps its own state throughout.
	settings.GetSettingData()->FirstShareDiscardData = {2026, 1, 5, 12, 0, 0};
	EXPECT_EQ(settings.GetShareDiscardState(), ShareState::RewardWaits);
	settings.GetSettingData()->IsGetShareDiscardReward = true;
	EXPECT_EQ(settings.GetShareDiscardState(), ShareState::RewardTaken);
	EXPECT_EQ(settings.GetShareFacebookState(), ShareState::NotShared);
	// The change of day clears both the date and the flag, so the next share counts anew.
	JXLite::VadoZavu::StrEventMgr().Notify("MainEvent_Time_DailyChange");
	EXPECT_EQ(settings.GetShareDiscardState(), ShareState::NotShared);
}

TEST_F(SettingsTest, TheCitysButtonHasADotWhileSomethingInTheSettingsWaits) {
	SettingManager &settings = SettingManager::Ins();
	EXPECT_FALSE(settings.CheckSettingBtnState()) << "without a server neither gift codes nor feedback are of use";
	PlayerManager::Ins().PlayerData.NewPlayerVersion = "1.0";
	EXPECT_TRUE(settings.CheckSettingBtnState()) << "the announcement pays";
}

TEST_F(SoundTest, PausedMusicWaitsAndADelayedEffectComesInItsTime) {
	SoundManager &sounds = SoundManager::Ins();
	sounds.PlayBgm(Name::BattleVictory, false);
	sounds.PauseBgm();
	// Longer than the whole tune, which doesn't loop. Had it run on under the pause, nothing would
	// be left to hear afterwards.
	player.Wait(Audio().Length("Sound/victory") + 1);
	sounds.UnPauseBgm();
	EXPECT_EQ(Audio().Playing(AudioLayer::Music), Locations{"Sound/victory"});

	// The delay is in milliseconds: silent at 0.4 seconds, heard at 0.55.
	sounds.PlayEftDely(Name::ShopBuy, 500);
	player.Wait(0.4);
	EXPECT_TRUE(Differs("sound shop-bell"));
	player.Wait(0.15);
	EXPECT_EQ(Differs("sound shop-bell"), std::nullopt);
}
