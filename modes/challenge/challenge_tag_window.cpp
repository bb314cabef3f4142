/*
 * Fills the two challenge cards with their state, remaining count and rewards, and leads from them
 * to the daily challenge or the past wars. Opening refreshes both cards and may go straight on to
 * the view named in its argument. Taps, tutorial hooks and that direct way end at the same two
 * buttons or their handlers, which check the unlock and then swap one window for the other.
 */
#include "modes/challenge/challenge_tag_window.h"

#include "data/event_ids.h"
#include "data/global_keys.h"
#include "data/player_system_unlock.h"
#include "data/tables/shared_rows.h"
#include "modes/challenge/daily_challenge_manager.h"
#include "modes/challenge/daily_challenge_window.h"
#include "modes/challenge/past_wars_manager.h"
#include "modes/challenge/past_wars_window.h"
#include "player/data_manager.h"
#include "player/language/language_manager.h"
#include "player/rewards/reward_display.h"
#include "player/time/time_tools.h"
#include "player/tools/number_tools.h"
#include "player/unlock/system_unlock_manager.h"
#include "ui/common/res_bar.h"
#include "ui/guide_hooks.h"
#include "ui/ui_manager.h"

using namespace JXLite;

namespace Main {
namespace {

using SystemDefine::BtnState;
using SystemDefine::ChallengeView;
using Feature = SystemDefine::PlayerSystemUnlock;

void SetState(Pane card, Feature feature, BtnState state) {
	// The enum's number is used as the page index, so the order of the pages has to match
	// BtnState.
	card.SetPage("state", static_cast<int>(state));
	card.SetPage("btn_enter/reddot", state == BtnState::ShowRedPonit);
	// The reason is filled in by the check itself, and the lock text is written only when the
	// feature is locked.
	if (SystemUnlockStruct reason; !SystemUnlockManager::Ins().CheckSystemUnlock(feature, &reason))
		card.SetText("text_lock", SystemUnlockManager::SystemUnlockHud(reason, false));
}

// `rewardsKey` names a global row of items and their counts.
void SetOffer(Pane card, std::string_view countKey, int count, std::string_view rewardsKey) {
	card.SetText("text_challengeTimes", Tr(countKey) + std::to_string(count));
	std::vector<RewardShow> rewards;
	// A missing key isn't an error: the list is still set, but empty. Each entry holds an id and a
	// count, so 7 and 20 would show item 7 with a count of 20. An entry with fewer than two
	// numbers would make at() throw.
	if (const auto row = DataManager::GlobalCfgs().find(rewardsKey); row != DataManager::GlobalCfgs().end())
		for (const std::vector<int> &reward : CommonTools::String2Int(row->second->Num))
			rewards.push_back(RewardTools::GetRewardShowById(reward.at(0), reward.at(1)));
	RewardTools::SetRewardList(card, "reward_list", std::move(rewards));
}

}

ChallengeTagPresenter::ChallengeTagPresenter() : Window("ChallengeTagWin", UILayer::BaseWin, CacheTime::Max) {
	// The hooks find the buttons by path, so renaming one means changing it here and in OnCreated.
	Offer("GetDailyBtnGuide", FindHook(*this, "com_challenge/btn_enter"));
	Offer("OnDailyBtnClickGuide", ClickHook(*this, "com_challenge/btn_enter"));
	Offer("GetPastWarBtnGuide", FindHook(*this, "com_pastwars/btn_enter"));
	Offer("OnPastWarBtnClickGuide", ClickHook(*this, "com_pastwars/btn_enter"));
}

void ChallengeTagPresenter::OnCreated() {
	ResourcesBar::Host(*this);
	OnClick("com_challenge/btn_enter", OnDailyChallengeBtnClick);
	OnClick("com_pastwars/btn_enter", OnPastWarsBtnClick);
	// Keeps locks and red dots current while the window is there; the counts and rewards are set
	// on opening alone.
	Listen(EventConfig::BattleActivityUpdate, [this] { RefreshTagBtnState(); });
}

void ChallengeTagPresenter::OnOpened(const Args &args) {
	RefreshTagBtnState();
	SetOffer(Inside("com_challenge"), "Common_LeftTime", DailyChallengeManager::Ins().DailyChallengeData.ChallengeTimes,
			 GameConfig::GlobalConfig::DailyFightReward);
	SetOffer(Inside("com_pastwars"), "FightPastChallenge_11", PastWarsManager::Ins().LevelsLeft(),
			 GameConfig::GlobalConfig::PastWarsReward);
	// Comes last, so the cards are complete before another window is brought up.
	InitTag(args.Get<ChallengeView>(0));
}

void ChallengeTagPresenter::InitTag(ChallengeView wanted) {
	// Going through the button handlers means a locked view is refused here as well. Other values
	// leave the player at the cards.
	if (wanted == ChallengeView::FightDay)
		OnDailyChallengeBtnClick();
	else if (wanted == ChallengeView::PastWars)
		OnPastWarsBtnClick();
}

void ChallengeTagPresenter::OnSecond() {
	// The time to the reset is worked out afresh each second instead of being counted down, so it
	// can't drift.
	SetText("text_time", CommonTools::TimeToResetText());
}

void ChallengeTagPresenter::RefreshTagBtnState() {
	SetState(Inside("com_challenge"), Feature::FightDay, DailyChallengeManager::Ins().CheckDailyChallengeState());
	SetState(Inside("com_pastwars"), Feature::FightPastChallenge, PastWarsManager::Ins().CheckCurState());
}

void ChallengeTagPresenter::OnDailyChallengeBtnClick() {
	// The check comes before the hiding, so a refused tap leaves the other window as it is.
	if (!SystemUnlockManager::Ins().CheckOrTellWhyNot(Feature::FightDay))
		return;
	VadoZavu::UIMgr().HideWindow<PastWarsPresenter>();
	VadoZavu::UIMgr().ShowWindow<DailyChallengePresenter>();
}

void ChallengeTagPresenter::OnPastWarsBtnClick() {
	if (!SystemUnlockManager::Ins().CheckOrTellWhyNot(Feature::FightPastChallenge))
		return;
	// The counterpart of the handler above: the daily window gives way before the past wars come
	// up, so the two don't lie over each other.
	VadoZavu::UIMgr().HideWindow<DailyChallengePresenter>();
	VadoZavu::UIMgr().ShowWindow<PastWarsPresenter>(Args(true));
}

}
