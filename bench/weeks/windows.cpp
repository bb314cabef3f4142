// What opens by itself, and the ways out of windows.
#include "bench/weeks/keeper.h"

#include "hub/greetings/func_push_manager.h"
#include "hub/guide/guide_manager.h"

using engine::Vec2;
using journeys::Surprise;

namespace weeks {
namespace {

// Bounds on the loops of Settle and GoHome, so that a window that won't close ends in a Surprise
// instead of a hang.
constexpr int MostTaps = 200, MostStepsBack = 30;
constexpr int AimingStep = 102;
constexpr double GlanceSeconds = 0.3;
constexpr Vec2 Anywhere{540, 300}, AimedAt{700, 1100};

// What only tells or asks something, and the button that goes on. Without one, a tap anywhere does.
struct Prompt {
	const char *shown, *button = nullptr;
};
// The first match wins, so the order counts: AnnouncementWin with a btn_receive must stand before
// plain AnnouncementWin, or it would be closed with its gift untaken.
constexpr Prompt Prompts[] = {{"SeniorRewardWin", "SeniorRewardWin/action"},
							  {"ADWin", "ADWin/btn_submit"},
							  {"AnnouncementWin/btn_receive", "AnnouncementWin/btn_receive"},
							  {"RewardPopWin"},
							  {"ProsperityUpgradeWin"},
							  {"AnnouncementWin", "AnnouncementWin/btn_close"},
							  {"X_OpenComicWin"},
							  {"X_ReliveWin", "X_ReliveWin/btn_close"},
							  {"StoryWin"},
							  {"ChapterInterludeWin"},
							  {"FuncUnlockWin"},
							  {"BoxRewardWin"},
							  {"TreasureChestDetailWin"},
							  {"SeasonSettlementWin", "SeasonSettlementWin/light"},
							  {"SeasonRankResetWin"},
							  {"PvPSeasonSettlementWin"},
							  {"ShopPopWin/com_OpenOnce"},
							  {"ShopPopWin/com_OpenTenth"}};

// These go by themselves.
constexpr const char *Passing[] = {"LoadingNewWin",		  "LoadingWin", "SwitchSceneWin", "WaittingWin",
								   "Q3RankTrophyAnimWin", "GuideBgWin", "FuncPushMaskWin"};

constexpr std::string_view WaysOut[] = {"btn_close", "btn_return", "button_return", "btn_ok"};

}

bool Keeper::AnswerGuide() {
	const int step = Main::GuideManager::Ins().CurGuideId;
	// Both must hold: a step may be set before its window shows, and Settle then waits for it.
	if (step == 0 || !_hands.Shown("GuideWin/step"))
		return false;
	_hands.Notice(fmt::format("guide-{}", step));
	// This step wants a drag instead of a tap: from (540, 1200) to (700, 1100).
	if (step == AimingStep)
		_hands.Drag(AimedAt - Vec2(160, -100), AimedAt);
	else if (const Element *hole = _hands.Shown("GuideWin/action_btn"))
		_hands.Tap(hole->RootArea().Center());
	else
		_hands.Tap(Anywhere);
	return true;
}

bool Keeper::AnswerPrompt() {
	const std::string front = _hands.Front();
	const auto *prompt = std::ranges::find_if(Prompts, [&](const Prompt &each) {
		// The window must be in front and the named part of it shown, so a prompt that lies
		// beneath another window waits its turn.
		return front == engine::Split(each.shown, '/').front() && _hands.Shown(each.shown);
	});
	if (prompt == std::end(Prompts))
		return false;
	_hands.Notice(front);
	// A button that can't be tapped yet gets a short wait. The answer is true all the same, and
	// the caller looks again.
	if (!prompt->button)
		_hands.Tap(Anywhere);
	else if (!_hands.Tap(prompt->button))
		_hands.Wait(GlanceSeconds);
	return true;
}

void Keeper::Settle() {
	// Taps and waits draw on the same 200 rounds; waits alone come to about 60 seconds. It returns
	// only when there is nothing to answer, no guide step is pending, no passing window is in
	// front and a scene is there.
	for (int tap = 0; tap < MostTaps; ++tap) {
		// Comes first, since AnswerGuide already asks a manager.
		if (!_player.HasManagers())
			_hands.Wait(GlanceSeconds);
		else if (AnswerGuide() || AnswerPrompt())
			continue;
		else if (Main::GuideManager::Ins().CurGuideId != 0 ||
				 std::ranges::find(Passing, _hands.Front()) != std::end(Passing) || !_player.HasScene())
			_hands.Wait(GlanceSeconds);
		else
			return;
	}
	throw Surprise(_hands.Front() + " doesn't go away");
}

bool Keeper::Do(const std::string &path) {
	_diary.Count();
	// The diary counts right before and right after the tap, which keeps it apart from whatever
	// Settle taps away. The result tells only whether the tap landed, not what it led to.
	const bool hasTapped = _hands.Tap(path);
	_diary.Count();
	Settle();
	return hasTapped;
}

// A level-up waits until the stars have landed, and may come as a finger is on its way: then it taps once more.
void Keeper::Walk(const std::vector<std::string> &paths) {
	for (const std::string &path : paths)
		if (!Do(path) && !Do(path))
			throw Surprise(fmt::format("{} is out of reach in {}", path, _hands.Front()));
}

void Keeper::Pay(const std::vector<std::string> &paths) {
	// Compared over the whole path, so spending at an earlier step would count too.
	const int64_t before = _diary.Spent();
	Walk(paths);
	if (_diary.Spent() == before)
		throw Surprise(paths.back() + " sells nothing");
}

bool Keeper::IsHome() const {
	const std::string front = _hands.Front();
	// CityWin in front isn't enough: the level page must be shown as well, and no announcement of
	// a new function may be running.
	return (front == "CityWin" || front == "MainLevelWin") && _hands.Shown("MainLevelWin") &&
		   !Main::FuncPushManager::Ins().IsRunning();
}

void Keeper::StepBack() {
	const auto ways = _hands.InReach(
		[](const Component &button) { return std::ranges::find(WaysOut, button.name) != std::end(WaysOut); });
	// From the surest way to the vaguest: a button that closes or returns, then a tab of the main
	// bar, then a tap anywhere.
	if (!ways.empty())
		_hands.Tap(*ways.front());
	else if (!_hands.Tap("MainTagWin/btn3"))
		_hands.Tap(Anywhere);
	Settle();
}

// Or into a battle, where the guide says so.
void Keeper::GoHome() {
	Settle();
	// A battle ends the search too, so callers can't take for granted that they are home;
	// PlayUntil looks for one at the start of each round. After 30 steps back it gives up.
	for (int step = 0; !IsHome() && !IsInBattle(); ++step) {
		if (step == MostStepsBack)
			throw Surprise("no way leads out of " + _hands.Front());
		StepBack();
	}
}

}
