/*
 * Drives the window manager of a running game with frames and taps, and checks when windows are
 * created, opened, closed and destroyed. NoteView writes its hooks into the shared string history,
 * while PuppetPresenter runs what a test puts into its hooks; comparing history with one expected
 * string checks the calls and their order together. A request to show creates the window at once
 * but opens it in a later frame, so tests can set hooks right after ShowWindow and then let time
 * pass through player.
 */
#include <SDL_image.h>

#include "data/event_ids.h"
#include "engine/ui/list.h"
#include "engine/ui/progress_bar.h"
#include "framework/events/app_events.h"
#include "framework/scene/scene_manager.h"
#include "spare/mix_tip_window.h"
#include "tests/support/game_test.h"
#include "ui/common/common_rules_window.h"
#include "ui/common/confirm_dialog.h"
#include "ui/common/loading/loading_bar.h"
#include "ui/common/network_prompt_window.h"
#include "ui/common/switch_scene_window.h"
#include "ui/common/tip_hud_window.h"
#include "ui/common/waitting_window.h"
#include "ui/ui_manager.h"

using namespace JXLite;
using namespace Main;

namespace {

std::string history; // of the window below

class NoteView : public BaseView {
public:
	void SetUIConfig() override { Use("CommonRulesWin", UILayer::PopWin, CacheTime::Once); }
	void OnCreated() override { history += "created "; }
	void OnOpened(const Args &args) override { history += "opened" + std::to_string(args.Get<int>(0)) + " "; }
	void OnClosed() override { history += "closed "; }
	void OnDestroyed() override { history += "destroyed "; }
};
class NotePresenter : public Window<NoteView> {};

// A test says what this one does in its hooks.
class PuppetPresenter : public Window<> {
public:
	// The settings go in through the constructor here, not through a view's SetUIConfig.
	// CacheTime::Max keeps the closed window for later showings, so its fields, hooks and click
	// handlers outlive a Close.
	PuppetPresenter() : Window("CommonRulesWin", UILayer::PopWin, CacheTime::Max) {
		Offer("Twice", &PuppetPresenter::Twice);
	}

	using Window::Listen;
	using Window::StartWhileOpen;

	void OnCreated() override {
		Listen(LifelongEvent, [] { history += "lifelong "; });
	}
	void OnOpened(const Args &args) override { opened(args); }
	// The count goes up before the hook runs, so an update whose hook throws is counted as well.
	void OnUpdate(float) override { ++updates, updated(); }
	void OnSecond() override { ++seconds; }
	int Twice(int number) { return 2 * number; }

	static constexpr int LifelongEvent = 77001;
	std::function<void(const Args &)> opened = [](const Args &) {};
	std::function<void()> updated = [] {};
	int updates = 0, seconds = 0;
};

class PlainScene : public BaseScene {
public:
	void ConfigScene() override {
		_name = "Plain";
		_path = "Scenes/Main";
	}
	void OnExit() override { history += "left "; }
};

class WindowsTest : public GameTest {
protected:
	// The comma operator makes the game start before UIMgr is asked for; as a member initialiser
	// this runs ahead of SetUp.
	UIManager &windows = (player.Start({{"IsOpenGM", true}}), VadoZavu::UIMgr());

	void SetUp() override {
		windows.CleanAll();
		history.clear();
	}
};

}

TEST_F(WindowsTest, OpensAFrameLaterWithTheLatestArguments) {
	windows.ShowWindow<NotePresenter>(Args(1));
	EXPECT_EQ(history, "created ");
	// The window is created but not yet opened, so this request only replaces the arguments:
	// OnOpened runs once, with 2.
	windows.ShowWindow<NotePresenter>(Args(2));
	player.Wait(0.1);
	EXPECT_EQ(history, "created opened2 ");
	windows.ShowWindow<NotePresenter>(Args(3)); // no hook runs for an open window
	player.Wait(0.1);
	windows.HideWindow<NotePresenter>();
	EXPECT_EQ(windows.GetWindow<NotePresenter>(), nullptr);
	player.Wait(2);
	EXPECT_EQ(history, "created opened2 closed destroyed ");
}

TEST_F(WindowsTest, ShowingCancelsAPendingClose) {
	NotePresenter &window = windows.ShowWindow<NotePresenter>(Args(1));
	player.Wait(0.1);
	window.Close();
	// No frame has run since Close, so the window simply stays open: neither closed nor opened2 is
	// written.
	windows.ShowWindow<NotePresenter>(Args(2));
	player.Wait(2);
	EXPECT_EQ(history, "created opened1 ");
	EXPECT_TRUE(window.GetView().Content().IsVisible());
}

TEST_F(WindowsTest, HigherLayersStayAboveLaterWindows) {
	auto &wait = windows.ShowWindow<WaittingPresenter>();
	auto &rules = windows.ShowWindow<CommonRulesPresenter>(Args("Rules"));
	auto &note = windows.ShowWindow<NotePresenter>(Args(1));
	const auto height = [&](BasePersenter &window) {
		return player.Engine().ui.Top().IndexOf(window.GetView().Content());
	};
	EXPECT_LT(height(note), height(rules));
	EXPECT_LT(height(rules), height(wait));
}

TEST_F(WindowsTest, QuestionsAreAskedOneAfterTheOther) {
	std::vector<bool> answers;
	// The capture lives in ask itself, not in the coroutine, so ask must stay alive until both
	// answers are in. The title is taken by value and thus lives in the coroutine's frame.
	const auto ask = [&answers](std::string title) -> engine::Task<> {
		const ConfirmQuestion question{.title = std::move(title), .text = "?"};
		const ConfirmAnswer answer = co_await ShowConfirmDialog(question);
		answers.push_back(answer.isConfirmed);
	};
	ask("first");
	ask("second");
	const auto answer = [&](const char *title, const char *button) {
		player.Wait(0.5);
		EXPECT_EQ(player.Find("ConfirmDialogWin/title_top").ShownText(), title);
		player.Find(std::string("ConfirmDialogWin/") + button).onClick.Send();
	};
	answer("first", "btn_confirm");
	answer("second", "btn_cancel");
	player.Wait(0.1);
	EXPECT_EQ(answers, (std::vector{true, false}));
}

TEST_F(WindowsTest, LeavingASceneClosesAllWindowsAtOnceAndEndsTheChainsThatAwaitThem) {
	VadoZavu::SceneMgr().LoadScene<PlainScene>();
	player.Wait(1);
	const auto wait = [&]() -> engine::Task<> {
		try {
			co_await windows.ShowWindowAsync<NotePresenter>(Args(1));
		} catch (const SceneLeft &) {
			// A window asked for while the chain unwinds must not reach the next scene; rethrowing
			// then ends the chain.
			windows.ShowWindow<PuppetPresenter>();
			throw;
		}
		ADD_FAILURE() << "the next greeting would come in another scene";
	};
	const engine::Task<> chain = wait();
	player.Wait(0.1);
	VadoZavu::SceneMgr().LoadScene<PlainScene>();
	// All this has happened inside LoadScene, before another frame: windows close and are
	// destroyed first, then the scene is left. The new scene arrives later, so CurScene is null in
	// between.
	EXPECT_EQ(history, "created opened1 closed destroyed left ");
	EXPECT_EQ(VadoZavu::SceneMgr().CurScene(), nullptr);
	player.Wait(1);
	EXPECT_TRUE(chain.IsDone());
	EXPECT_FALSE(windows.IsOnScreen<PuppetPresenter>());
	ASSERT_NE(VadoZavu::SceneMgr().CurScene(), nullptr);
	EXPECT_EQ(VadoZavu::SceneMgr().CurScene()->Name(), "Plain");
}

TEST_F(WindowsTest, AQuestionThatNobodySawIsNotAnsweredByTheLastYes) {
	ShowConfirmDialog({.title = "seen"});
	player.Wait(0.5);
	player.Find("ConfirmDialogWin/btn_confirm").onClick.Send();
	player.Wait(0.1);
	const engine::Task<ConfirmAnswer> unseen = ShowConfirmDialog({.title = "unseen"});
	windows.CleanAll();
	ASSERT_TRUE(unseen.IsDone());
	// await_resume reads the result without suspending, which needs a finished task; hence the
	// assertion above.
	EXPECT_FALSE(unseen.operator co_await().await_resume().isConfirmed);
}

TEST_F(WindowsTest, AClosingWindowTakesNoTapsUntilItIsShownAgain) {
	auto &puppet = windows.ShowWindow<PuppetPresenter>();
	int bought = 0;
	puppet.OnClick("btn_sure", [&] { ++bought, puppet.Close(); });
	player.Wait(0.5);
	const engine::Vec2 button = puppet.Child("btn_sure").RootArea().Center();
	using Kind = engine::InputEvent::Kind;
	for (const int showing : {1, 2}) {
		// Both taps are fed before a frame runs. The first closes the window, so the second must
		// find nothing to press: bought is 1 after the first round and 2 after the second.
		for (const Kind kind : {Kind::Press, Kind::Release, Kind::Press, Kind::Release})
			player.Engine().input.Feed({kind, button});
		player.Wait(0.1);
		EXPECT_EQ(bought, showing);
		windows.ShowWindow<PuppetPresenter>();
		player.Wait(0.5);
	}
	player.Press(button);
	player.Frame();
	puppet.Close();
	player.Release(button);
	player.Wait(0.1);
	EXPECT_EQ(bought, 2) << "nor one that began before";
}

TEST_F(WindowsTest, NothingLightsUpBetweenTwoDarkOnes) {
	player.Engine().screen.Resize(108, 234);
	const auto light = [&] { // at the screen's edge, beside the panels
		const std::filesystem::path file = folder.Path() / "seen.png";
		player.Engine().Draw();
		player.Engine().screen.SavePicture(file);
		const engine::Surface picture(IMG_Load(file.c_str()));
		// Row 117 is the middle of the 234 rows and pitch is a row's length in bytes, so this is
		// the leftmost pixel at half height.
		const auto *pixel = static_cast<const Uint8 *>(picture->pixels) + 117 * picture->pitch;
		return pixel[0] + pixel[1] + pixel[2];
	};
	const int lit = light();
	// With 0 or 1 frames between, the dark must hold by itself; with 6 the next window is
	// announced through ExpectAnother. The token is new in each round, so no announcement carries
	// over.
	for (const int framesBetween : {0, 1, 6}) {
		windows.ShowWindow<CommonRulesPresenter>(Args("Rules"));
		player.Wait(0.5);
		const int dark = light();
		ASSERT_LT(dark, lit - 50);
		windows.HideWindow<CommonRulesPresenter>();
		engine::Living next;
		if (framesBetween > 1)
			windows.ExpectAnother(next);
		for (int frame = 0; frame < 20; ++frame) {
			if (frame == framesBetween)
				windows.ShowWindow<NotePresenter>();
			player.Frame();
			EXPECT_LT(light(), dark + 10) << "frame " << frame << ", with " << framesBetween << " between them";
		}
		windows.CleanAll();
	}
}

TEST_F(WindowsTest, WhatOnlyStaysInThePictureTakesNoTouches) {
	engine::Living next;
	windows.ExpectAnother(next);
	auto &puppet = windows.ShowWindow<PuppetPresenter>();
	player.Wait(0.5);
	puppet.Close();
	player.Wait(0.1);
	EXPECT_TRUE(puppet.Content().lingers);
	player.Press(puppet.Child("btn_sure").RootArea().Center());
	player.Frame();
	EXPECT_FALSE(player.Engine().ui.IsPointerOverUi());
}

TEST_F(WindowsTest, OneThatFailsToOpenIsNeverSeenAndHoldsNobodyUp) {
	const engine::Task<> closed = windows.ShowWindowAsync<PuppetPresenter>();
	// The presenter exists before its opening, which leaves time to set a hook that throws in the
	// next frame.
	auto &puppet = *windows.GetWindow<PuppetPresenter>();
	puppet.opened = [](const Args &) { throw std::runtime_error("the row is missing"); };
	player.Frame();
	EXPECT_FALSE(puppet.Content().IsVisible());
	player.Wait(0.1);
	EXPECT_TRUE(closed.IsDone());
	EXPECT_EQ(player.Errors().size(), 1);
}

TEST_F(WindowsTest, OneThatIsHiddenBeforeItOpenedOpensAllTheSame) {
	// Close comes before the opening has run. The window still opens and then closes, so the two
	// hooks stay paired.
	windows.ShowWindow<NotePresenter>(Args(1)).Close();
	player.Wait(0.1);
	EXPECT_EQ(history, "created opened1 closed ");
	windows.ShowWindow<NotePresenter>(Args(2)).Close();
	// This showing overtakes the pending close, so one opening remains, with the last arguments.
	// No second created appears: the window kept from before is used again.
	NotePresenter &window = windows.ShowWindow<NotePresenter>(Args(3));
	player.Wait(2);
	EXPECT_EQ(history, "created opened1 closed opened3 ");
	EXPECT_TRUE(window.Content().IsVisible());
}

TEST_F(WindowsTest, UpdatesRunFromShowingToTheEndOfClosingWhateverOthersDo) {
	windows.ShowWindow<NotePresenter>();
	auto &puppet = windows.ShowWindow<PuppetPresenter>();
	puppet.updated = [&] { windows.ShowWindow<NotePresenter>(); }; // changes the order of the open windows
	player.Wait(2.5);
	// 2.5 seconds at 60 frames each give 150 updates. Three calls of OnSecond in that time mean
	// that the first doesn't wait for a whole second.
	EXPECT_EQ(puppet.updates, 150);
	EXPECT_EQ(puppet.seconds, 3);
	puppet.Close();
	player.Wait(1);
	EXPECT_EQ(puppet.updates, 151);
}

TEST_F(WindowsTest, AHookKeepsItsArgumentsAndMayChangeTheScene) {
	VadoZavu::SceneMgr().LoadScene<PlainScene>();
	player.Wait(1);
	// The hook is set before the opening runs. Inside it, the second request and the scene change
	// must leave args as they were: left is written within LoadScene, and only then is first read
	// from args.
	windows.ShowWindow<PuppetPresenter>(Args("first")).opened = [&](const Args &args) {
		windows.ShowWindow<PuppetPresenter>(Args("second"));
		VadoZavu::SceneMgr().LoadScene<PlainScene>();
		history += args.Get<std::string>(0);
	};
	player.Wait(1);
	EXPECT_EQ(history, "left first");
	EXPECT_EQ(windows.GetWindow<PuppetPresenter>(), nullptr);
}

TEST_F(WindowsTest, ListenersAndFlowsEndWithTheShowingOrWithTheWindow) {
	constexpr int event = PuppetPresenter::LifelongEvent;
	const auto heard = [&] {
		history.clear();
		VadoZavu::EventMgr().SendMessage(event);
		return history;
	};
	const auto late = []() -> engine::Task<> {
		co_await engine::Milliseconds(500);
		ADD_FAILURE() << "the window has closed";
	};
	auto &puppet = windows.ShowWindow<PuppetPresenter>();
	// Each opening listens and starts its flow anew. Had the first round's listener survived, the
	// second round would write open twice; a surviving flow would fail the test after 500
	// milliseconds, well within the 2 seconds waited.
	puppet.opened = [&](const Args &) {
		puppet.Listen(event, [](const ExitAppEvent *) { history += "open "; });
		puppet.StartWhileOpen(late());
	};
	for (int showing = 0; showing < 2; ++showing) {
		windows.ShowWindow<PuppetPresenter>();
		player.Wait(0.1);
		EXPECT_EQ(heard(), "open lifelong ");
		puppet.Close();
		player.Wait(2);
		EXPECT_EQ(heard(), "lifelong ");
	}
	windows.CleanAll();
	EXPECT_EQ(heard(), "");
}

TEST_F(WindowsTest, AreShownFoundAndCalledByName) {
	EXPECT_EQ(windows.ShowWindowWithName("Nobody"), nullptr);
	EXPECT_EQ(windows.GetWindowWithName("Puppet"), nullptr);
	BasePersenter *puppet = windows.ShowWindowWithName("Puppet");
	ASSERT_NE(puppet, nullptr);
	EXPECT_EQ(windows.GetWindowWithName("Puppet"), puppet);
	// Twice can be called by name because the constructor offers it: 21 goes in and 42 comes back
	// as std::any, from which any_cast takes exactly an int. A name that wasn't offered gives an
	// empty value.
	EXPECT_EQ(std::any_cast<int>(puppet->GetView().Call("Twice", Args(21))), 42);
	EXPECT_FALSE(puppet->Call("Thrice").has_value());
}

TEST_F(WindowsTest, AnAwaitedWindowTellsOfItsEndASecondTime) {
	engine::Living owner;
	VadoZavu::EventMgr().AddListener(JXLiteEventConfig::UIEvent::CloseWindow, owner, [](const UIEventMsg *message) {
		if (message->Presenter.Name() == "NotePresenter")
			history += "told ";
	});
	const engine::Task<> closed = windows.ShowWindowAsync<NotePresenter>(Args(1));
	player.Wait(0.1);
	// The message goes out for the request to hide and again after the closed hook. The task ends
	// only with the real close, so it is still open here.
	windows.HideWindow(*windows.GetWindow<NotePresenter>());
	EXPECT_FALSE(closed.IsDone());
	player.Wait(0.1);
	EXPECT_TRUE(closed.IsDone());
	EXPECT_EQ(history, "created opened1 told closed told ");
}

TEST_F(WindowsTest, AQuestionThatNobodyWaitsForAnyMoreMakesWay) {
	const engine::CancelToken token = engine::CancelToken::Make();
	ShowConfirmDialog({.title = "on the screen"}).With(token);
	ShowConfirmDialog({.title = "in the queue"}).With(token);
	ShowConfirmDialog({.title = "wanted"});
	player.Wait(0.2);
	// One cancel takes away both the open dialog and the one queued behind it; the third was given
	// no token and stays.
	token.Cancel();
	player.Wait(0.2);
	EXPECT_EQ(player.Find("ConfirmDialogWin/title_top").ShownText(), "wanted");
	EXPECT_TRUE(player.Find("ConfirmDialogWin").IsVisible());
}

TEST_F(WindowsTest, TheWaitOverlayComesBackWholeWhenItWasFading) {
	auto &wait = windows.ShowWindow<WaittingPresenter>();
	player.Wait(1);
	wait.Close();
	player.Wait(0.1);
	windows.ShowWindow<WaittingPresenter>();
	player.Wait(1);
	EXPECT_TRUE(wait.Content().IsVisible());
	EXPECT_EQ(wait.Child("veil").motion.alpha, 1);
}

TEST_F(WindowsTest, TheWaitOverlayIsNotSeenAtAllForAQuickAnswer) {
	auto &wait = windows.ShowWindow<WaittingPresenter>();
	const engine::ui::Element &veil = wait.Child("veil");
	player.Wait(0.25);
	// What is seen is the product of both alphas, so one of them at 0 is enough. It is checked in
	// each frame until the overlay has gone.
	for (wait.Close(); wait.IsOnScreen(); player.Frame())
		ASSERT_EQ(veil.alpha * veil.motion.alpha, 0);
	windows.ShowWindow<WaittingPresenter>();
	player.Wait(1);
	EXPECT_EQ(veil.alpha * veil.motion.alpha, 1);
}

TEST_F(WindowsTest, ARetryThatFailsAtOnceOpensThePromptAgain) {
	int tries = 0;
	// The function names itself, so it is a std::function captured by reference. The first press
	// makes tries 1 and opens the prompt again; the second makes it 2 and stops.
	std::function<void()> retry = [&] {
		if (++tries < 2)
			windows.ShowWindow<NetworkPromptWinPresenter>(Args(retry));
	};
	windows.ShowWindow<NetworkPromptWinPresenter>(Args(retry));
	for (int press = 0; press < 2; ++press) {
		player.Wait(0.5);
		EXPECT_TRUE(player.Find("NetworkPromptWin").IsVisible());
		player.Find("NetworkPromptWin/btn_submit").onClick.Send();
		EXPECT_EQ(tries, press) << "only once the prompt is gone";
	}
	player.Wait(0.5);
	EXPECT_EQ(tries, 2);
	EXPECT_FALSE(windows.IsOnScreen<NetworkPromptWinPresenter>());
}

TEST_F(WindowsTest, TheCurtainCoversAllAndOpensEvenInAPause) {
	const std::function<void()> closed = [] { history += "closed "; }, opened = [] { history += "opened "; };
	player.Engine().screen.Resize(540, 1260);
	auto &curtain = windows.ShowWindow<SwitchScenePresenter>(Args(closed, opened));
	player.Wait(0.2);
	EXPECT_EQ(curtain.Child("left").X(), 0);
	// 2520 is twice the screen's 1260 pixels, as lengths here are in layout units. The check after
	// it allows no gap between the two halves.
	EXPECT_EQ(curtain.Child<engine::ui::Component>("left").Children().front()->Height(), 2520) << "its planks too";
	EXPECT_LE(curtain.Child("right").X(), curtain.Child("left").Width());
	player.Engine().clock.timeScale = 0;
	curtain.CloseView();
	player.Wait(0.3);
	EXPECT_EQ(history, "closed opened ");
	EXPECT_FALSE(curtain.IsOnScreen());
}

TEST_F(WindowsTest, ToastsEndOnTimeInAPauseAndSilentlyWithTheirScene) {
	player.Engine().clock.timeScale = 0;
	auto &toasts = windows.ShowWindow<TipHudPresenter>();
	toasts.AddShowContent({.Content = "usual", .Callback = [] { history += "usual "; }});
	toasts.AddShowContent({.Content = "long", .Time = 3.5f, .Callback = [] { history += "long "; }});
	// The first toast is silent at 1.9 seconds and has called back by 2.1, so the long one and the
	// later one make the 2 children. At the end 5.1 seconds have passed, more than the 3.5 of the
	// long one, whose callback CleanAll has silenced.
	player.Wait(1.9);
	EXPECT_EQ(history, "");
	player.Wait(0.2);
	toasts.AddShowContent({.Content = "later"});
	EXPECT_EQ(toasts.Content().Children().size(), 2);
	EXPECT_EQ(toasts.Content().Children().back()->ShownText(), "later");
	windows.CleanAll();
	player.Wait(3);
	EXPECT_EQ(history, "usual ");
}

TEST_F(WindowsTest, ToastsNeverCoverEachOtherHoweverFastTheyCome) {
	auto &toasts = windows.ShowWindow<TipHudPresenter>();
	for (int frame = 0; frame < 600; ++frame) {
		// Three toasts come in the first frame and then one in every fifteenth, as the comparison
		// counts as 1 or 0.
		for (int asked = frame == 0 ? 3 : frame % 15 == 0; asked > 0; --asked)
			toasts.AddShowContent({.Content = "toast"});
		player.Frame();
		// The lower edge of the toast above: the next visible one may not begin before it, and the
		// last must end on the screen.
		float free = 0;
		for (const auto &toast : toasts.Content().Children())
			if (toast->IsVisible()) {
				ASSERT_GE(toast->RootArea().y, free) << "frame " << frame;
				free = toast->RootArea().Bottom();
			}
		ASSERT_LE(free, player.Engine().screen.RootSize().y) << "frame " << frame;
	}
}

TEST_F(WindowsTest, TheMixedTipGrowsWithItsIds) {
	constexpr float gap = 16;
	// A row is 221 high and holds four. 8 ids make two rows and one gap, 458; 9 make three rows
	// and two gaps, 695. 17 would need five rows, but the height stops at four and a half rows and
	// four gaps, 1058.5.
	const std::tuple<size_t, const char *, int, float> cases[] = {
		{8, "Hero", 8, gap + 442}, {9, "Pet", 0, 2 * (gap + 221) + 221}, {17, "Hero", 17, 4 * gap + 994.5f}};
	for (const auto &[ids, kind, cells, height] : cases) {
		auto &tip = windows.ShowWindow<MixTipPresenter>(Args(std::vector<std::string>(ids), kind));
		player.Wait(0.1);
		EXPECT_EQ(tip.Child<engine::ui::List>("list").Count(), cells);
		EXPECT_NEAR(tip.Child("list").Height(), height, 0.5);
		tip.Close();
		player.Wait(0.1);
	}
}

TEST_F(WindowsTest, AFailingHookIsAnErrorAndTheGameGoesOn) {
	auto &puppet = windows.ShowWindow<PuppetPresenter>();
	puppet.updated = [&] {
		if (puppet.updates == 1)
			throw std::runtime_error("the string has snapped");
	};
	puppet.OnClick("btn_sure", [] { throw std::runtime_error("the button has come off"); });
	player.Wait(0.5);
	const engine::Vec2 button = puppet.Child("btn_sure").RootArea().Center();
	// The window that reports the first error is hidden so that the press can reach the puppet's
	// button.
	player.Find("ExceptionWin").SetVisible(false);
	player.Press(button);
	player.Release(button);
	player.Wait(0.1);
	ASSERT_EQ(player.Errors().size(), 2);
	EXPECT_TRUE(player.Errors()[0].ends_with("in PuppetPresenter"));
	// 0.5 and 0.1 seconds make 30 and 6 frames: the update that threw counts too, and the later
	// ones went on.
	EXPECT_EQ(puppet.updates, 36);
}

using LoadingBarTest = GameTest;

TEST_F(LoadingBarTest, ClimbsToItsEndAndThenMakesWay) {
	engine::Living owner;
	int ends = 0;
	VadoZavu::EventMgr().AddListener(EventConfig::LoadingEnd, owner, [&ends] { ++ends; });
	// Progress is full from the first, yet the bar climbs over time: after 0.3 seconds it is still
	// between 55 and 100, and the end is told once.
	LoadingWinTool::Ins().SetProgress(100);
	player.Wait(0.3);
	EXPECT_EQ(player.TryFind("LoadingWin"), nullptr) << "the window has taken the boot panel's place";
	const float shown = dynamic_cast<engine::ui::ProgressBar &>(player.Find("LoadingNewWin/bar")).Value();
	EXPECT_TRUE(shown > 55 && shown < 100) << shown;
	player.Wait(4);
	EXPECT_EQ(ends, 1);
	EXPECT_EQ(VadoZavu::UIMgr().GetWindowWithName("Loading"), nullptr);
}
