#include "framework/scene/scene_manager.h"
#include "tests/support/game_test.h"
#include "ui/common/common_rules_window.h"
#include "ui/common/confirm_dialog.h"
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
	UIManager &windows = (player.Start({}), VadoZavu::UIMgr());

	void SetUp() override {
		windows.CleanAll();
		history.clear();
	}
};

}

TEST_F(WindowsTest, OpensAFrameLaterWithTheLatestArguments) {
	windows.ShowWindow<NotePresenter>(Args(1));
	EXPECT_EQ(history, "created ");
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
	windows.ShowWindow<NotePresenter>(Args(2));
	player.Wait(2);
	EXPECT_EQ(history, "created opened1 ");
	EXPECT_TRUE(window.GetView().Content().IsVisible());
}

TEST_F(WindowsTest, HigherLayersStayAboveLaterWindows) {
	auto &wait = windows.ShowWindow<WaittingPresenter>();
	auto &rules = windows.ShowWindow<CommonRulesPresenter>(Args(std::string("Rules")));
	auto &note = windows.ShowWindow<NotePresenter>(Args(1));
	const auto height = [&](BasePersenter &window) {
		return player.Engine().ui.Top().IndexOf(window.GetView().Content());
	};
	EXPECT_LT(height(note), height(rules));
	EXPECT_LT(height(rules), height(wait));
}

TEST_F(WindowsTest, QuestionsAreAskedOneAfterTheOther) {
	std::vector<bool> answers;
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

TEST_F(WindowsTest, LeavingASceneClosesAllWindowsAtOnceAndReleasesWhoeverWaits) {
	VadoZavu::SceneMgr().LoadScene<PlainScene>();
	player.Wait(1);
	bool isReleased = false;
	const auto wait = [&]() -> engine::Task<> {
		const engine::Completion<> closed = windows.ShowWindowAsync<NotePresenter>(Args(1));
		co_await closed;
		isReleased = true;
	};
	wait();
	player.Wait(0.1);
	VadoZavu::SceneMgr().LoadScene<PlainScene>();
	EXPECT_EQ(history, "created opened1 closed destroyed left ");
	EXPECT_EQ(VadoZavu::SceneMgr().CurScene(), nullptr);
	player.Wait(1);
	EXPECT_TRUE(isReleased);
	ASSERT_NE(VadoZavu::SceneMgr().CurScene(), nullptr);
	EXPECT_EQ(VadoZavu::SceneMgr().CurScene()->Name(), "Plain");
}
