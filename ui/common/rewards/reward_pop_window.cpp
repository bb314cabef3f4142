/*
 * Shows lists of rewards one at a time and tells the caller when each has gone. Show sorts a list,
 * puts it in the queue and opens the window; ShowNext moves the front of the queue into _shown and
 * fills the cells. CloseWin ends the list on the screen, runs its callback, and goes on with the
 * next or closes. Each request carries a completion, which is fulfilled when its list ends, is
 * hidden from outside, or is dropped with the window.
 */
#include "ui/common/rewards/reward_pop_window.h"

#include "engine/ui/graph.h"
#include "engine/ui/list.h"
#include "framework/jxlite_log.h"
#include "player/language/language_manager.h"
#include "player/rewards/reward_display.h"
#include "player/sound/sound_manager.h"
#include "player/tools/effect_tools.h"
#include "ui/common/pop_up_tools.h"
#include "ui/ui_manager.h"

using namespace JXLite;
using engine::ui::Graph;

namespace Main {
namespace {

constexpr int CellsPerRow = 5, MostRowsInView = 6;
constexpr float RowHeight = 180, RimsHeight = 200;
constexpr float ShineSecondsPerStep = 0.05f; // a gleam runs over the cells from the upper left

// Rounds up to whole rows: 12 cells make (12 + 4) / 5 = 3 rows and a height of 3 * 180 + 200 =
// 740. From 26 cells on it stays at six rows, 1280, and the rest is reached by scrolling.
float PanelHeight(size_t cells) {
	const int rows = (static_cast<int>(cells) + CellsPerRow - 1) / CellsPerRow;
	return static_cast<float>(std::min(rows, MostRowsInView)) * RowHeight + RimsHeight;
}

}

engine::Task<> RewardPopPresenter::Show(std::vector<RewardShow> rewards, std::function<void()> callback,
										std::string title) {
	const engine::Completion<> gone;
	RewardTools::RewardShowSortBySortId(rewards);
	auto &window = VadoZavu::UIMgr().ShowWindow<RewardPopPresenter>();
	window._waiting.push_back({std::move(rewards), std::move(callback), std::move(title), gone});
	// While the window still loads, OnOpened shows the list; while another is shown, CloseWin gets
	// to it.
	if (window.GetIsLoadDone() && !window._shown) // caught between two lists, or as it was closing
		window.ShowNext();
	return VadoZavu::UIMgr().WithinScene(gone);
}

RewardPopPresenter::RewardPopPresenter() : Window("RewardPopWin", UILayer::RewardWin, CacheTime::Max) {
	Offer("GetGuide", &RewardPopPresenter::GetGuide);
	Offer("OnGuideClick", &RewardPopPresenter::OnGuideClick);
}

void RewardPopPresenter::OnCreated() {
	OnClick("btn_mask", [this] { IsPoppingIn() ? SkipPopIn() : CloseWin(); });
	Child("list_reward1").hearsQuickTaps = true;
	CommonTools::CreatEffect(Child<Graph>("glitter"), "prize-glitter", 0, true);
	CommonTools::CreatEffect(Child<Graph>("burst"), "chest-burst", 0, true);
}

void RewardPopPresenter::OnOpened(const Args &) {
	if (_waiting.empty())
		Debugger::LogError(LogKey::DEV5, "RewardPopPresenter 参数格式错误: open it with RewardPopPresenter::Show");
	else
		ShowNext();
}

// Needs a waiting list, since it takes the front unasked. Both callers within the window test for
// one, and Show has just added its own.
void RewardPopPresenter::ShowNext() {
	_shown = std::move(_waiting.front());
	_waiting.pop_front();
	const std::string title = _shown->title.empty() ? Tr("reward_tips") : _shown->title;
	SetText("text_title", "[color=#cbcdff,#7a93ef]" + title + "[/color]");
	SetSumView(_shown->rewards);
	Transition("Open_Sum").Play();
	CommonTools::ReplayEffect(Child<Graph>("burst"));
	SoundManager::Ins().PlayBeside(SystemDefine::SoundNameDefine::RewardItem);
}

void RewardPopPresenter::SetSumView(const std::vector<RewardShow> &rewards) {
	Child("n4").SetHeight(PanelHeight(rewards.size()));
	auto &list = Child<engine::ui::List>("list_reward1");
	list.isSolid =
		rewards.size() > CellsPerRow * MostRowsInView; // a swipe between its cells scrolls, and doesn't close
	list.ReturnRows();
	for (const RewardShow &reward : rewards) {
		// The count before the row is added is the new cell's index. Cell 7 lies in column 2 of
		// row 1, so its gleam starts 3 steps late, after 0.15 seconds.
		const int place = list.Count(), stepsFromCorner = place % CellsPerRow + place / CellsPerRow;
		const Pane cell = list.AddRow();
		RewardTools::SetRewardLabel(cell, reward, false);
		cell.Transition("pop_in").Play();
		cell.SetVisible("gleam", true);
		cell.Transition("shine").Play(nullptr, 1, static_cast<float>(stepsFromCorner) * ShineSecondsPerStep);
		cell.Content().onClick.Set([this, id = reward.Id] {
			if (IsPoppingIn())
				return;
			// Who taps on to get rid of the list isn't asking what its items are.
			Content().GetRoot().GetQuickTaps().IsRepeated() ? CloseWin() : PopUpTools::ShowPopUp(id, 1);
		});
	}
	list.ScrollToRow(0);
}

bool RewardPopPresenter::IsPoppingIn() const {
	return Transition("Open_Sum").IsPlaying();
}

void RewardPopPresenter::SkipPopIn() {
	// IsPoppingIn asks this transition alone, so stopping it is what lets the next tap close the
	// list. The cells have transitions of their own, which are stopped one by one.
	Transition("Open_Sum").Stop();
	auto &list = Child<engine::ui::List>("list_reward1");
	for (int place = 0; place < list.Count(); ++place)
		list.FindRow(place)->GetTransition("pop_in").Stop();
}

// The callback may ask for another list, or leave the scene.
void RewardPopPresenter::CloseWin() {
	// Emptied before the callback runs, so that a Show within it finds nothing on the screen and
	// puts up its list at once. The test of _shown below then keeps that new list from being
	// closed or skipped.
	std::optional<Request> ended = std::exchange(_shown, std::nullopt);
	if (ended && ended->callback)
		ended->callback();
	if (!HasVanished() && !_shown)
		_waiting.empty() ? Close() : ShowNext();
	// Comes last, so whoever awaits this list goes on after its callback has run and the window
	// has moved on.
	if (ended)
		ended->gone.Complete();
}

void RewardPopPresenter::OnGuideClick() {
	// Without its callback the list still closes as usual, and its completion is still fulfilled.
	if (_shown)
		_shown->callback = nullptr;
	CloseWin();
}

// Somebody else may have hidden the window: then the lists that wait still get their turn.
void RewardPopPresenter::OnClosed() {
	if (!_waiting.empty())
		Start(Reopen());
	// After CloseWin nothing is left here. A list that was hidden from outside completes without
	// its callback, as the player hasn't tapped.
	if (std::optional<Request> ended = std::exchange(_shown, std::nullopt))
		ended->gone.Complete();
}

// Waits a frame, so that the window isn't shown again from within its own closing. OnOpened then
// takes the next list from the queue.
engine::Task<> RewardPopPresenter::Reopen() {
	co_await engine::NextFrame();
	VadoZavu::UIMgr().ShowWindow<RewardPopPresenter>();
}

// Lists that never had their turn still release whoever awaits them, again without their
// callbacks.
void RewardPopPresenter::OnDestroyed() {
	for (Request &request : std::exchange(_waiting, {}))
		request.gone.Complete();
}

}
