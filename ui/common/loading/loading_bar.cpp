/*
 * Moves a shown value towards a target point by point and ends the loading at 100. ShowPanel
 * starts the loop in Climb, which feeds the boot panel and the loading window, whichever is there.
 * SetProgress changes only the numbers that the loop reads, and ChangeView puts the window in the
 * panel's place. After the loop, EndLoading waits for a due announcement, hides the window and
 * sends LoadingEnd.
 */
#include "ui/common/loading/loading_bar.h"

#include "account/settings/version_update_window.h"
#include "data/event_ids.h"
#include "engine/app/engine.h"
#include "engine/core/exceptions.h"
#include "engine/ui/progress_bar.h"
#include "framework/game.h"
#include "player/profile/player_manager.h"
#include "services/analytics/campaign_events.h"
#include "services/analytics/ta_sdk.h"
#include "services/server/hot_fix_manager.h"
#include "tasks/announcement/announcement_window.h"
#include "ui/common/loading/loading_window.h"
#include "ui/ui_manager.h"

using namespace JXLite;

namespace Main {
namespace {

constexpr int Whole = 100;
constexpr double PointMilliseconds = 20;

}

void LoadingWinTool::ShowPanel() {
	engine::ui::Root &root = Game::Current().engine.ui;
	engine::ui::Component &panel = root.Top().Add(root.GetLayouts().Create("LoadingWin", "Main"));
	panel.name = "LoadingWin";
	ShowTitle(panel);
	_panel = panel;
	Climb();
}

// The previous target counts as reached from now on.
void LoadingWinTool::SetProgress(int target) {
	// With the bar at 12 on its way to 30, SetProgress(60) jumps to 30, and the next step shows
	// 31.
	_updateValue = _newValue;
	_newValue = target;
}

engine::Task<> LoadingWinTool::Climb() {
	while (_updateValue < Whole) {
		// Unscaled, so that the bar climbs even while game time is slowed or stopped. Fifty points
		// take at least a second.
		co_await engine::Milliseconds(PointMilliseconds, engine::TimeKind::Unscaled);
		// At the target the loop idles and looks again after the next wait. It must not end here,
		// as nothing would start it again for the next target.
		if (_updateValue >= _newValue) {
			_updateValue = _newValue;
			continue;
		}
		++_updateValue;
		if (_panel)
			_panel->Child<engine::ui::ProgressBar>("bar").SetValue(static_cast<float>(_updateValue));
		if (LoadingPresenter *window = VadoZavu::UIMgr().GetWindow<LoadingPresenter>())
			window->SetProgress(_updateValue);
	}
	EndLoading();
}

void LoadingWinTool::ChangeView() {
	// LoadingPresenter runs this from OnOpened, so the panel stays until the window is there to
	// cover for it.
	const std::function<void()> removePanel = [this] { DestroyPanel(); };
	VadoZavu::UIMgr().ShowWindow<LoadingPresenter>(Args(removePanel)).SetProgress(_updateValue);
}

void LoadingWinTool::DestroyPanel() {
	if (_panel)
		_panel->Destroy();
}

engine::Task<> LoadingWinTool::EndLoading() {
	TASDK::Track(TAEvents::StartGameLoadingEnd, true); // the bar fills only once in a run
	FBSDK::LogEventOnce(FBEvent::FbMobileCompleteRegistration);
	try {
		co_await CheckAnnouncement();
	} catch (const std::exception &) { // the hub stands, and the full bar must not hide it for good
		engine::ReportException("the announcement");
	}
	VadoZavu::UIMgr().HideWindow<LoadingPresenter>();
	VadoZavu::EventMgr().SendMessage(EventConfig::LoadingEnd);
}

engine::Task<> LoadingWinTool::CheckNeedUpdate() {
	if (HotFixManager::Ins().IsNeedUpdate())
		co_await ShowUpdateWindow();
}

engine::Task<> LoadingWinTool::ShowUpdateWindow() {
	return VadoZavu::UIMgr().ShowWindowAsync<VersionUpdatePresenter>();
}

// Due for a new player and after each new day. Who quits without closing it is shown it again.
engine::Task<> LoadingWinTool::CheckAnnouncement() {
	if (HotFixManager::Ins().IsNeedSnrw() || PlayerManager::Ins().PlayerData.ShowAnnouncement != 1)
		co_return;
	co_await VadoZavu::UIMgr().ShowWindowAsync<AnnouncementPresenter>();
	PlayerManager::Ins().PlayerData.ShowAnnouncement = 0;
}

}
