/*
 * Turns the trophies pending in CupAddNum into real ones while the player watches. Apply moves a
 * share from there to CupNum, so the profile stays consistent at any step and Finish can book the
 * rest at once. SetView waits for the hub, plays the gain or counts off the loss, then calls
 * Finish and closes. _rankBefore holds the rank at the opening and also tells that Finish is still
 * due.
 */
#include "modes/arena/q3_rank_trophy_anim_window.h"

#include "data/event_ids.h"
#include "data/event_messages.h"
#include "data/tables/mode_rows.h"
#include "hub/city/city_presenter.h"
#include "hub/guide/guide_manager.h"
#include "modes/arena/arena_tools.h"
#include "modes/arena/season_manager.h"
#include "modes/arena/trophy_flight.h"
#include "player/profile/player_manager.h"
#include "player/profile/rank_tool.h"
#include "player/profile/self_data_manager.h"
#include "ui/common/loading/loading_window.h"
#include "ui/common/switch_scene_window.h"
#include "ui/ui_manager.h"

using namespace JXLite;

namespace Main {
namespace {

constexpr int BeginnersCups = 40; // below so many, the hub waits for the trophies
constexpr int FirstRank = 1;
constexpr double LossMilliseconds = 100;

CityPresenter *City() {
	return VadoZavu::UIMgr().GetWindow<CityPresenter>();
}

// So many of the pending trophies become real.
void Apply(int share) {
	PlayerDB &profile = Profile();
	// A loss can't go below 0, but the pending count still runs out. With 2 trophies and -3
	// pending, three steps of -1 give 1, 0 and 0, and pending ends at 0.
	profile.CupNum = std::max(*profile.CupNum + share, 0);
	profile.MaxCupNum = std::max(*profile.MaxCupNum, *profile.CupNum);
	profile.CupAddNum = *profile.CupAddNum - share;
	if (CityPresenter *city = City()) {
		city->RefreshTrophyView();
		city->Transition("Com_Rank/bump").Play();
	}
}

}

void Q3RankTrophyAnimPresenter::OnOpened(const Args &) {
	SetVisible("mask", false);
	SetVisible("won", false);
	// Taken before any trophy moves, since Finish compares it with the rank at the end.
	_rankBefore = RankTool::GetMainRank(Profile().CupNum);
	StartWhileOpen(SetView(Profile().CupAddNum));
}

void Q3RankTrophyAnimPresenter::OnDestroyed() {
	// A window destroyed in mid-flight still books what is pending. After a normal end _rankBefore
	// is null, and nothing runs twice.
	if (_rankBefore)
		Finish();
}

engine::Task<> Q3RankTrophyAnimPresenter::SetView(int pending) {
	const auto isHubInSight = [] {
		return !VadoZavu::UIMgr().IsOnScreen<SwitchScenePresenter>() &&
			   !VadoZavu::UIMgr().IsOnScreen<LoadingPresenter>() && !SeasonManager::Ins().IsShowingResult();
	};
	if (pending != 0)
		co_await engine::Until(isHubInSight);
	const int before = Profile().CupNum, after = before + pending;
	// The result is worked out in advance, because the trophies are applied only later, one share
	// at a time.
	SetVisible("mask", after < BeginnersCups || ArenaTools::RankIdAt(after) > ArenaTools::RankIdAt(before));
	if (pending > 0)
		co_await PlayAnim(pending);
	// For a loss of 3 this runs three times, a trophy every 100 milliseconds. For a gain it
	// doesn't run.
	for (int lost = 0; lost > pending; --lost) {
		co_await engine::Milliseconds(LossMilliseconds);
		Apply(-1);
	}
	Finish();
	Close();
}

// Ten at most fly, and share the gain. What they can't share evenly goes to the first ones.
engine::Task<> Q3RankTrophyAnimPresenter::PlayAnim(int won) {
	SetText("text_gain", fmt::format("+{}", won));
	SetVisible("won", true);
	Transition("gain").Play();
	const int count = std::min(won, TrophyFlight::MostTrophies);
	// If 10 fly for a gain of 23, each is worth 2 and rest is 3: the first three bring 3 and the
	// other seven 2, which makes 23. The callback changes rest by reference, so this method must
	// wait until the flight is over.
	int rest = won % count;
	const std::function<void()> perTrophy = [&rest, each = won / count] { Apply(each + (rest-- > 0 ? 1 : 0)); };
	// Without the hub the trophies fly to the middle of this window.
	const engine::ui::Element &plate = City() ? City()->Child("Com_Rank") : Child("center");
	co_await TrophyFlight::PlayExplodeFlyAnim(Child<engine::ui::Component>("flight"), Child("center"), plate, count,
											  perTrophy);
}

void Q3RankTrophyAnimPresenter::Finish() {
	// After a full animation 0 is left, and the counts stay as they are.
	Apply(Profile().CupAddNum);
	SeasonManager::Ins().NoteTrophies();
	if (CityPresenter *city = City())
		city->RefreshBoxRedShow();
	// Cleared in the same step, so OnDestroyed won't finish again. A rank that stayed or fell ends
	// the method below.
	const ArenaRankCfg *before = std::exchange(_rankBefore, nullptr), *now = RankTool::GetMainRank(Profile().CupNum);
	if (!before || now->ID <= before->ID)
		return;
	if (before->ID == FirstRank)
		GuideManager::Ins().IsRankUpgrade = true;
	SelfDataManager::Ins().UpdateDressHeros();
	// A new rank within the same tier sends no message.
	if (ArenaTools::TierOf(*now) > ArenaTools::TierOf(*before)) {
		Struct::OnRankUpEventMsg message;
		message.BigRank = ArenaTools::TierOf(*now);
		VadoZavu::EventMgr().SendMessage(EventConfig::OnRankUp, message);
	}
}

}
