/*
 * Plays banners one after another and closes the window when none is left. OnOpened turns the
 * arguments into a queued BannerItem and starts Do, which shows the item, holds it, plays its way
 * out and goes on to the next. The texts are put together from the current round, the tables and
 * the battle's camps at the moment of showing. A Wake banner is only timed here; its content has
 * to come through SetWakeBanner.
 */
#include "battle/rounds/x_banner_window.h"

#include "battle/opponent/two_camps.h"
#include "battle/systems/main_battle.h"
#include "battle/systems/turn_system.h"
#include "battle/windows/battle_window.h"
#include "data/game_config.h"
#include "data/tables/battle_rows.h"
#include "data/tables/table_manager.h"
#include "data/ui_paths.h"
#include "player/data_manager.h"
#include "player/language/language_manager.h"
#include "player/profile/player_manager.h"

using namespace JXLite;
using namespace Main;

namespace DOvid {
namespace {

// A round's banner takes 3000 + 1000 ms in all, a Wake banner 2000 + 1000 ms.
constexpr int HoldMilliseconds = 3000, WakeMilliseconds = 2000, LeaveMilliseconds = 1000;

// The index counts from zero and the banners count from one: index 0 is round 1.
int Round() {
	return BattleWindow::Battle().GetSystem<TurnSystem>().CurrentTurnIndex + 1;
}

// The last row holds for all later rounds.
int RoundSilver() {
	// Relies on row ids that run from 1 without gaps, so that the size is also the last id. With
	// 20 rows, round 7 finds row 7 and round 23 finds row 20. An id without a row gives 0 silver.
	const auto &rounds = VadoZavu::TableMgr().GetTable<HatchCfg>();
	const HatchCfg *row = rounds.Find(std::min(static_cast<int>(rounds.size()), Round()));
	return row ? row->HatchEndSliverReward : 0;
}

// Each text has the round's silver in it. PlayerFail and AllFail read the same, and the injury
// coin is named only if the player was hurt. A value outside the enum gives an empty text.
std::string RoundResult(ERoundDefensive defensive, bool isPlayerHurt) {
	switch (defensive) {
		case ERoundDefensive::OpponentFail: return Tr("Q3_WaveTips_EnemyLose", RoundSilver());
		case ERoundDefensive::PlayerFail:
		case ERoundDefensive::AllFail:
			return isPlayerHurt ? Tr("Q3_WaveTips_PlayerLose", RoundSilver(), TwoCamps::InjuryCoin())
								: Tr("Q3_WaveTips_PlayerLose2", RoundSilver());
		case ERoundDefensive::AllSuccess:
			// The setting is stored in parts of PERCENT_W. The division makes it a fraction, which
			// the format writes as a percentage with one decimal: 0.05 reads as 5.0 percent.
			const float growth =
				GlobalFloat(GameConfig::GlobalConfig::Q3DefenseSuccessHpGrowth) / GameConfig::PERCENT_W;
			return Tr("Q3_WaveTips_BothWin", RoundSilver(), engine::FormatText("{0:P1}", growth));
	}
	return {};
}

}

void XBannerPresenter::OnOpened(const Args &args) {
	// Drops what an earlier opening may have left in the queue, so that it is not played again.
	_bannerItems.clear();
	SetPage("type", "none");
	// A missing type becomes -1. That, like 3, matches no case: the queue stays empty and Do
	// closes the window at once.
	switch (const EBannerType type{args.Get(0, -1)}) {
		case EBannerType::Round:
			_bannerItems.push_back({type, ERoundDefensive{args.Get<int>(1)}, args.Get<bool>(2)});
			break;
		case EBannerType::Surrender: _bannerItems.push_back({.Type = type, .Camp = ECamp{args.Get<int>(1)}}); break;
		case EBannerType::Wake:
		case EBannerType::RoundStart: _bannerItems.push_back({type}); break;
	}
	// Comes last, because Do looks at the queue as soon as it runs.
	StartWhileOpen(Do());
}

engine::Task<> XBannerPresenter::Do() {
	while (!_bannerItems.empty()) {
		// A copy, because pop_front destroys the front item while its values are still needed
		// after the waits.
		const BannerItem banner = _bannerItems.front();
		_bannerItems.pop_front();
		const bool isRound = banner.Type == EBannerType::Round, isWake = banner.Type == EBannerType::Wake;
		if (isRound)
			ShowRoundBanner(banner.Defensive, banner.PlayerOnHurt);
		else if (banner.Type == EBannerType::RoundStart)
			ShowRoundStartBanner();
		else if (banner.Type == EBannerType::Surrender)
			ShowSurRenderBanner(banner.Camp);
		// No branch above draws a Wake banner; for that type this wait is simply the time in which
		// the opener's content is seen.
		co_await engine::Milliseconds(isWake ? WakeMilliseconds : HoldMilliseconds, engine::TimeKind::Unscaled);
		// RoundStart and Surrender share the wave page, so both leave by WaveDismiss. The wait
		// after it gives the transition time to play before the next banner or the close.
		Transition(isRound ? "RoundDismiss" : isWake ? "WakeDismiss" : "WaveDismiss").Play();
		co_await engine::Milliseconds(LeaveMilliseconds, engine::TimeKind::Unscaled);
	}
	Close();
}

void XBannerPresenter::ShowRoundBanner(ERoundDefensive defensive, bool isPlayerHurt) {
	SetPage("type", "round");
	SetText("round_title", Tr("Q3_WaveTips_WaveEnd"));
	SetText("round_sub_title", RoundResult(defensive, isPlayerHurt));
	Transition("RoundStart").Play();
}

void XBannerPresenter::ShowRoundStartBanner() {
	SetWaveBanner(Tr("Q3_WaveTips_Wave", Round()), Tr("Q3_WaveTips_Battle"));
}

// Every camp other than Player is named as the opponent, even None.
void XBannerPresenter::ShowSurRenderBanner(ECamp camp) {
	if (camp == ECamp::Player)
		SetWaveBanner(PlayerManager::Ins().GetPlayerName(), Tr("Q3_Surrender_Banner1"));
	else
		SetWaveBanner(TwoCamps::Of(BattleWindow::Battle()).OpponentName, Tr("Q3_Surrender_Banner2"));
}

void XBannerPresenter::SetWaveBanner(std::string_view title, std::string_view subTitle) {
	SetPage("type", "wave");
	SetText("wave_title", title);
	SetText("wave_sub_title", subTitle);
	Transition("WaveStart").Play();
}

// Call it after the window has opened: OnOpened sets the page to "none" and would hide what was
// filled before.
void XBannerPresenter::SetWakeBanner(std::string_view icon, std::string_view title1, std::string_view title2,
									 std::string_view desc1, std::string_view desc2) {
	SetPage("type", "wake");
	SetIcon("icon", fmt::format("{}{}", CommonDefine::PathDF::Common, icon));
	SetText("wake_title1", title1);
	SetText("wake_title2", title2);
	SetText("wake_desc1", desc1);
	SetText("wake_desc2", desc2);
	Transition("WakeStart").Play();
}

}
