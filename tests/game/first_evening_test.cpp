/*
 * Plays through what a newcomer meets on the first evening: greetings, dialogues, guide steps, the
 * showcase of rewards and the finds gathered while away. Evening drives the managers directly,
 * then lets frames pass and looks at which windows came up. Its greetings all run through Greet,
 * PopViews and CloseAll, so a result is the string of words in the order they were shown.
 * KilledInTheGuide plays the game by taps instead, stops it at a given guide step, starts it again
 * and expects the guide to be finished regardless.
 */
#include "account/developer/gm_commands.h"
#include "battle/battle_config.h"
#include "battle/x_scene.h"
#include "data/event_ids.h"
#include "data/records/hub/story_data.h"
#include "data/records/local_data_manager.h"
#include "data/records/progress/level_data.h"
#include "data/tables/table_manager.h"
#include "data/tables/task_rows.h"
#include "framework/events/event_controller.h"
#include "framework/scene/scene_manager.h"
#include "hub/campaign/main_level_reward_window.h"
#include "hub/greetings/func_push_manager.h"
#include "hub/guide/guide_manager.h"
#include "hub/guide/guide_window.h"
#include "hub/main_scene.h"
#include "hub/story/story_window.h"
#include "player/equipment/equip_system_manager.h"
#include "player/items/sim_data_manager.h"
#include "player/profile/player_manager.h"
#include "player/rewards/reward_tools.h"
#include "player/rewards/show_reward.h"
#include "player/time/time_manager.h"
#include "player/time/time_tools.h"
#include "shop/showcase/senior_reward_window.h"
#include "tasks/idle/afk_tool.h"
#include "tests/journeys/runner/auto_player.h"
#include "tests/support/game_test.h"

using namespace JXLite;
using namespace Main;

namespace {

using Kind = GameConfig::EnterGamePopView;

// Shows its argument, for want of anything else.
struct HelloPresenter : Window<> {
	HelloPresenter() : Window("GuideBgWin", UILayer::PopWin) {}
	void OnOpened(const Args &args) override { word = args.Get<std::string>(0); }
	std::string word;
};

// A test registers its greetings with Greet, lets them come with Run, and compares the words.
// CloseAll serves alone where something else than PopViews brings the greetings.
class Evening : public GameTest {
protected:
	// Set in the constructor, as GameTest::SetUp comes later and the flag has to be there by then.
	Evening() { player.isGreeted = true; }
	void SetUp() override {
		GameTest::SetUp();
		player.Wait(5);
	}

	// The word serves twice: as the name given to Register and, through the arguments, as what the
	// window shows. The lambda copies it, because it is called long after the caller's string is
	// gone. The returned object lets a test replace the arguments or add a check.
	static FuncWindowObj &Greet(const std::string &word, Kind kind, EPushType type) {
		return FuncPushManager::Ins().Register<HelloPresenter>(kind, type, word).SetGetArgsFunc([word] {
			return Args(word);
		});
	}
	// Gives the greetings 120 frames to come up and closes each as soon as it has loaded, so that
	// the next can follow. The result is empty if none came.
	std::string CloseAll() {
		std::string words;
		for (int frame = 0; frame < 120; ++frame, player.Frame())
			if (auto *hello = VadoZavu::UIMgr().GetWindow<HelloPresenter>(); hello && hello->GetIsLoadDone())
				words += hello->word + " ", hello->Close();
		return words;
	}
	std::string Run() {
		FuncPushManager::Ins().PopViews();
		return CloseAll();
	}
	// Tells the story the end of a battle level without fighting it. The arguments go by position:
	// first the kind of trigger, then the level.
	static void Trigger(int level) {
		using namespace EventConfig::StoryTriggerEvent;
		VadoZavu::StrEventMgr().Notify(StoryTrigger, Args(StoryTriggerType::BATTLELVEND, level));
	}
	std::string Line() { return player.Find("StoryWin/text_dialog").ShownText(); }
	// Names the element rather than a point on the screen. Tests that care about what lies on top
	// use Press and Release instead.
	void Tap(const std::string &path) { player.Engine().ui.FireClick(player.Find(path)); }
};

// Registered in another order than expected, so that the order shown can come from the kind alone.
// The first run lacks "late", whose check says no; the second lacks "ever" and "daily", which have
// had their turn; after the change of day "daily" is due again.
TEST_F(Evening, GreetingsComeByKindAndAsOftenAsTheyMay) {
	bool isDue = false;
	Greet("daily", Kind::MonthCard, EPushType::OnceDay);
	Greet("failing", Kind::CheckIn, EPushType::OnceEver).SetGetArgsFunc([]() -> Args {
		throw std::runtime_error("no");
	});
	Greet("ever", Kind::FuncUnlock, EPushType::OnceEver);
	// Holds isDue by reference, so setting it later makes the greeting due without registering it
	// anew.
	Greet("late", Kind::WinBox, EPushType::OncePerLifetime).SetCheckFunc([&] { return isDue; });
	Greet("always", Kind::MonthCardReward, EPushType::Always);
	EXPECT_THROW(Greet("", Kind::CheckIn, EPushType::OnceDay), std::invalid_argument);
	EXPECT_EQ(Run(), "ever daily always ");
	isDue = true;
	EXPECT_EQ(Run(), "late always ");
	FuncPushManager::Ins().OnDailyChange();
	EXPECT_EQ(Run(), "daily always ");
	// One error from each of the three runs: a greeting whose arguments throw isn't counted as
	// shown, though it is OnceEver, and doesn't keep the others from coming.
	EXPECT_EQ(player.Errors().size(), 3u) << "the one that fails stays due";
}

// Both greetings may come once, so if the battle used up the turn of the first, it would be
// missing at the end.
TEST_F(Evening, GreetingsThatABattleCutsOffComeAfterIt) {
	Greet("first", Kind::FuncUnlock, EPushType::OnceEver);
	Greet("second", Kind::CheckIn, EPushType::OnceEver);
	FuncPushManager::Ins().PopViews();
	// Short enough that nobody has closed the first greeting when the battle scene takes over.
	player.Wait(0.2);
	VadoZavu::SceneMgr().LoadScene<DOvid::XScene>(Args(DOvid::CombatType::Main, 1));
	EXPECT_EQ(CloseAll(), "");
	VadoZavu::SceneMgr().LoadScene<MainScene>();
	// Two rounds, 240 frames in all, leave time for the hub to load before the greetings come.
	EXPECT_EQ(CloseAll() + CloseAll(), "first second ");
}

TEST_F(Evening, TheHubHearsTapsWhileTrophiesFlyUnlessSomethingFollows) {
	// Brings up the trophy animation, taps the reward box while it runs, and tells whether the
	// box's window opened. Each call loads the hub anew, so the cases below differ in what is due
	// after the animation.
	const auto isBoxOpenedInFlight = [&] {
		Profile().CupNum = 70;
		Profile().CupAddNum = 25;
		VadoZavu::SceneMgr().LoadScene<MainScene>();
		const auto isFlying = [&] {
			const auto *won = player.TryFind("Q3RankTrophyAnimWin/won");
			return won && won->IsShown();
		};
		// Bounded, so an animation that doesn't come fails the expectation below instead of
		// hanging the test.
		for (int frame = 0; frame < 300 && !isFlying(); ++frame)
			player.Frame();
		player.Wait(0.5);
		const engine::Vec2 boxes = player.Find("MainLevelWin/btn_box").RootArea().Center();
		// A press at a point goes to whatever lies on top there, which is what this test is about.
		// The frame before the release lets the game see the finger down first.
		player.Press(boxes);
		player.Frame();
		player.Release(boxes);
		player.Wait(0.2);
		// Without this a tap that came after the animation would pass for one during it.
		EXPECT_TRUE(isFlying());
		const bool isOpened = VadoZavu::UIMgr().GetWindow<MainLevelRewardPresenter>() != nullptr;
		// Asked before this wait, the answer belongs to the tap; the wait lets the animation end
		// and what follows it appear.
		player.Wait(2);
		return isOpened;
	};
	EXPECT_TRUE(isBoxOpenedInFlight());
	Greet("hello", Kind::CheckIn, EPushType::OnceEver);
	EXPECT_FALSE(isBoxOpenedInFlight()) << "a greeting would lie on it";
	// Clears the greeting away, which is OnceEver, so it can't be the reason in the cases below.
	EXPECT_EQ(CloseAll(), "hello ");
	player.Game().config.isGuide = true;
	EXPECT_FALSE(isBoxOpenedInFlight()) << "so would the chapter's card";
	player.Game().config.isGuide = false;
	player.Engine().preferences.SetInt(FuncPushManager::SkipPreference, 1);
	// The end of level 8 has a dialogue, as the next test shows with Trigger(8), and a campaign at
	// level 9 has just passed it.
	SimDataManager::Ins().LevelDB().CurrentLevel = 9;
	EXPECT_FALSE(isBoxOpenedInFlight()) << "and a dialogue";
}

// The second trigger comes while the first dialogue is open: it must neither replace the line on
// screen nor be lost, but start once the first is skipped.
TEST_F(Evening, DialoguesWaitTheirTurnAndArePlayedOnce) {
	Trigger(8);
	player.Wait(0.1);
	Tap("StoryWin/btn_mask");
	Trigger(16);
	EXPECT_EQ(Line(), "Good. The bakery needs a roof.");
	Tap("StoryWin/btn_skip");
	player.Wait(1);
	EXPECT_EQ(Line(), "It's cracked. It sounds like a pot.");
	// The second dialogue is on screen by now, and its record still reads 0.
	EXPECT_EQ(VadoZavu::DBMgr().Load<StoryData>().GetStoryIsShown(162), 0);
	Tap("StoryWin/btn_skip");
	player.Wait(1);
	// Both have been played to their end, so the same triggers open nothing.
	Trigger(8);
	Trigger(16);
	EXPECT_FALSE(VadoZavu::UIMgr().GetWindow<StoryPresenter>());

	int ends = 0;
	// The callback is what the caller goes on with. Two ways lead to it here, the missing line and
	// the tap, and running it twice would go on twice.
	StoryPresenter::Play(404, [&] { ++ends; });
	player.Wait(0.1);
	Tap("StoryWin/btn_mask");
	EXPECT_EQ(ends, 1) << "a missing line ends the dialogue, and no tap ends it again";
}

// Six days after registering is the seventh day, counting the first; seven days after is the
// eighth.
TEST_F(Evening, TheSevenEveningsAreAnnouncedOnlyWhileTheyLast) {
	SimDataManager::Ins().LevelDB().CurrentLevel = 3;
	const auto greetingsAfter = [](int days) {
		PlayerManager::Ins().PlayerData.RegistTime =
			CommonTools::Date2TimeList(TimeManager::GetCurDateTime() - std::chrono::days(days));
		return FuncPushManager::Ins().GetNeedPopViewCount();
	};
	// Compares two counts rather than fixing one, so other greetings that are due at this level
	// don't matter.
	EXPECT_EQ(greetingsAfter(6), greetingsAfter(7) + 1);
}

TEST_F(Evening, AHeroIsIntroducedOnceAndARareThingEachTime) {
	constexpr int marble = 505001, crownKey = 100202;
	// Clears all windows before returning, or the showcase of one call would be found by the next.
	const auto hasShowcase = [&](int id) {
		SimTools::ShowReward({.RewardDic = {{id, 1}}}, "", true);
		const bool isShown = VadoZavu::UIMgr().GetWindow<SeniorRewardPresenter>() != nullptr;
		VadoZavu::UIMgr().CleanAll();
		return isShown;
	};
	// Evaluated from left to right: the hero for the first time, then the same key twice. The
	// hero's second time follows below.
	EXPECT_TRUE(hasShowcase(marble) && hasShowcase(crownKey) && hasShowcase(crownKey));
	EXPECT_FALSE(hasShowcase(marble));
}

// In the hub neither step has its target. The guide must let go of both, leave no window behind
// and not go on to 108. The step on the field then counts as learnt, while the one in a window
// stays open for later.
TEST_F(Evening, AStepWithoutATargetGivesUp) {
	constexpr int onTheField = 105, inAWindow = 107; // the latter leads to 108
	for (const int step : {onTheField, inAWindow}) {
		GuideManager::Ins().DoGuide(step);
		player.Wait(4);
		EXPECT_EQ(PlayerManager::Ins().CheckGuideComplete(step), step == onTheField) << "unseen is unlearnt";
		EXPECT_EQ(GuideManager::Ins().CurGuideId, 0);
		EXPECT_TRUE(VadoZavu::UIMgr().IsOnlyCityView());
	}
}

// The tap ends one step and leads to the next, which has to find its own target first. The dark
// background must stay through that change, so every frame is looked at; a gap of a single one
// would be a flash.
TEST_F(Evening, NothingLightsUpBetweenTwoStepsThatDarkenTheRest) {
	constexpr int lampPole = 11001, wardrobeTab = 20006, piece = 20007;
	// The wardrobe needs a piece for the second step to point at.
	RewardTools::ReceiveCommonItem(lampPole, "Test", 1);
	GuideManager::Ins().DoGuide(wardrobeTab);
	player.Wait(1.5);
	auto &guide = *VadoZavu::UIMgr().GetWindow<GuidePresenter>();
	Tap("GuideWin/action_btn");
	for (int frame = 0; frame < 90; ++frame, player.Frame())
		EXPECT_TRUE((guide.Content().IsVisible() || guide.Content().lingers) && guide.Child("bg").IsVisible()) << frame;
	EXPECT_EQ(GuideManager::Ins().CurGuideId, piece);
	EXPECT_TRUE(guide.Child("step").IsShown());
}

// The table names windows and their hooks by text, which no compiler checks. A hook renamed in the
// code would otherwise show up when a player reaches that step.
TEST_F(Evening, EveryHookOfTheGuideIsOffered) {
	for (const GuideConfigCfg &step : VadoZavu::TableMgr().GetTable<GuideConfigCfg>()) {
		if (static_cast<GuideType>(step.Type) != GuideType::UI)
			continue;
		const WindowKind *kind = WindowKind::Named(step.GuideWin);
		// An assertion, since the next line uses the kind; the hooks are only expected, so one run
		// lists all that are missing.
		ASSERT_TRUE(kind) << step.ID;
		const auto window = kind->make();
		EXPECT_TRUE(window->Offers(step.GetGuideObjFun) && window->Offers(step.GuideCallback)) << step.ID;
	}
}

TEST_F(Evening, FindsGatherByWholeIntervalsUntilTheBagIsFull) {
	// Moves the start of the gathering back by so many seconds and reads the gold found since. No
	// entry for gold counts as 0.
	const auto goldAfter = [](int64_t seconds) {
		SimDataManager::Ins().LevelDB().UpdateAFKTiming(TimeManager::GetCurSeconds() - seconds);
		const std::vector<RewardShow> finds = AFKTool::GetAFkRewards();
		const auto gold = std::ranges::find(finds, GameConfig::Gold, &RewardShow::Id);
		return gold == finds.end() ? 0 : gold->Number;
	};
	const int interval = AFKTool::Interval(), roll = AFKTool::GetCurBaseReward().gold;
	EXPECT_EQ(goldAfter(interval - 1), 0);
	// Two and a half intervals pay for two; the half is not rounded up.
	EXPECT_EQ(goldAfter(interval * 5 / 2), 2 * roll);
	// Divides first, so a begun interval at the limit is dropped. With a limit of 1000, an
	// interval of 300 and a roll of 10 that is 3 * 10 = 30, not 33.
	EXPECT_EQ(goldAfter(AFKTool::AccumulatedLimit() * 2), AFKTool::AccumulatedLimit() / interval * roll);
	// Puts the start 500 seconds into the future, as a clock set back would.
	EXPECT_EQ(goldAfter(-500), 0);
	EXPECT_EQ(AFKTool::Elapsed(), 0) << "a clock that was set back begins anew";
}

// Finds of luck must be the same when shown and when collected; if collecting rolled again, the
// counts would soon differ. So each night adds what is shown to the count held, collects, and
// compares.
TEST_F(Evening, ANightPaysWhatItShowed) {
	constexpr int polish = 102101, kindling = 100127; // the finds of luck
	SimDataManager &items = SimDataManager::Ins();
	std::map<int, int> shown{{polish, items.GetResItemNum(polish)}, {kindling, items.GetResItemNum(kindling)}};
	int lucky = 0;
	for (int night = 0; night < 8; ++night) {
		items.LevelDB().UpdateAFKTiming(TimeManager::GetCurSeconds() - AFKTool::AccumulatedLimit());
		for (const RewardShow &find : AFKTool::GetAFkRewards())
			if (shown.contains(find.Id)) {
				shown[find.Id] += find.Number;
				++lucky;
			}
		AFKTool::CollectAFKRewards();
		for (const auto &[id, count] : shown)
			EXPECT_EQ(items.GetResItemNum(id), count) << id << " after night " << night;
		EXPECT_TRUE(AFKTool::GetAFkRewards().empty());
	}
	// Eight nights without any such find would have compared nothing.
	EXPECT_GT(lucky, 0);
}

// A newcomer who does as told, and otherwise fights and taps whatever leads on.
class KilledInTheGuide : public GameTest, public testing::WithParamInterface<int> {
protected:
	// Both are set before GameTest::SetUp, in contrast to Evening, which leaves the guide alone.
	KilledInTheGuide() { player.isGuided = player.isGreeted = true; }

	// An element whose window isn't open counts as not shown, so paths can be asked for at any
	// time.
	bool IsShown(const std::string &path) {
		const engine::ui::Element *element = player.TryFind(path);
		return element && element->IsShown();
	}
	// Taps the first of these that is shown, and no more than one in a call. The order is the
	// priority: what lies over the game comes before the button that starts the next battle.
	void TapWhatLeadsOn() {
		for (const char *path :
			 {"X_OpenComicWin/mask", "ChapterInterludeWin/loader_mask", "GuideWin/action_btn", "GuideWin/speak_group",
			  "RewardPopWin/guide", "ProsperityUpgradeWin/btn_mask", "FuncUnlockWin/mask", "CheckInWin/btn_close",
			  "X_SettlementWin/btn_exit", "MainLevelWin/btn_challenge"}) {
			if (!IsShown(path))
				continue;
			player.Press(player.Find(path).RootArea().Center());
			return player.Release(player.Find(path).RootArea().Center());
		}
	}
	// The id alone isn't enough, as it may be set before the step can be seen.
	bool IsAt(int step) { return GuideManager::Ins().CurGuideId == step && IsShown("GuideWin/step"); }
	// The first battle is too short for two balls at the top level.
	void HandOutAPair(bool thatGrows) {
		const auto command = std::ranges::find(GMInputCommand::All(), "battle-item", &GMInputCommand::name);
		EXPECT_TRUE(command->Run("1013-3") && command->Run(thatGrows ? "1011-3" : "1014-3"));
	}
	// Runs for at most 36000 frames, ten minutes at 60 a second. Every 50th frame taps what leads
	// on, and the others let the auto player fight. The condition is asked once more at the end,
	// so running out of frames returns false.
	bool PlayUntil(const std::function<bool()> &isThere) {
		journeys::AutoPlayer keeper({});
		for (int frame = 0; frame < 60 * 600 && !isThere(); ++frame, player.Frame())
			frame % 50 == 0 ? TapWhatLeadsOn() : keeper.Step(player);
		return isThere();
	}
};

TEST_P(KilledInTheGuide, TheNextStartLeadsOnToTheSecondLevel) {
	// These steps need two balls that go together. They are handed out at step 105, before the
	// guide gets there, and from 111 on it is the pair that grows.
	if (GetParam() >= 107 && GetParam() <= 112) {
		ASSERT_TRUE(PlayUntil([&] { return IsAt(105); }));
		HandOutAPair(GetParam() >= 111);
	}
	ASSERT_TRUE(PlayUntil([&] { return IsAt(GetParam()); }));
	player.Wait(1.5);
	player.Kill();
	player.Start({});
	EXPECT_TRUE(PlayUntil(
		[&] { return VadoZavu::DBMgr().Load<LevelData>().CurrentLevel == 2 && IsShown("X_UpgradeSelectWin"); }));
	// Whatever step the game was killed at, these must be learnt by the second level, either
	// before the kill or after it.
	for (const int taught : {102, 104, 20001, 20005})
		EXPECT_TRUE(PlayerManager::Ins().CheckGuideComplete(taught)) << taught;
	EXPECT_FALSE(EquipSystemManager::Ins().GetDressedEquip().empty());
	EXPECT_EQ(player.Errors(), std::vector<std::string>());
}

// One test for each step, named by its number, so a failure tells where the game was killed. A
// step that is added to the guide isn't covered until it is listed here.
INSTANTIATE_TEST_SUITE_P(Step, KilledInTheGuide,
						 testing::Values(100, 101, 102, 103, 104, 105, 106, 107, 108, 109, 110, 111, 112, 20001, 20002,
										 20003, 20004, 20005, 20006, 20007, 20008, 20009, 20010),
						 testing::PrintToStringParamName());

}
