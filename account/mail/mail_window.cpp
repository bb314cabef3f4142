/*
 * Shows one mail and claims its rewards. The window works on the mail it was opened with;
 * ReceiveReward has MailManager make the claim, grants the items only if that succeeded, refreshes
 * the mailbox and then reports the outcome.
 */
#include "account/mail/mail_window.h"

#include "account/mail/mail_manager.h"
#include "account/mail/mail_text.h"
#include "account/sent_rewards.h"
#include "data/player_system_unlock.h"
#include "engine/ui/scroller.h"
#include "hub/city/city_presenter.h"
#include "player/rewards/reward_display.h"
#include "services/analytics/change_reasons.h"
#include "ui/common/rewards/reward_pop_window.h"
#include "ui/common/tip_hud_window.h"
#include "ui/common/waitting_window.h"
#include "ui/ui_manager.h"

using namespace JXLite;

namespace Main {

void MailPresenter::OnOpened(const Args &args) {
	const Mail &mail = args.Get<Mail>(0);
	const bool isReceived = mail.status == MailManager::ClaimedStatus;
	std::vector<RewardShow> rewards = RewardTools::CommonItemDict2RewardShowList(SentRewards::Known(mail.items));
	for (RewardShow &reward : rewards)
		reward.Selected = isReceived;

	SetText("title_top", MailText::Caption(mail));
	SetTitle("content", MailText::Body(mail));
	SetText("text_date", MailText::Date(mail));
	Inside("content").Content().MakeScroller().SetFraction(0);
	RewardTools::SetRewardList(*this, "list_reward", rewards, false);
	SetPage("ActMain/show_reward", !rewards.empty());
	SetPage("ActMain/button_state", rewards.empty() || isReceived);
	// The handler keeps a copy, since mail refers into args, which needn't outlive this call.
	OnClick("btn_receive", [mail] { ReceiveReward(mail); });
}

void MailPresenter::OnClosed() {
	CityPresenter::RefreshButton(SystemDefine::PlayerSystemUnlock::Mail);
}

// Not bound to the window: what the server has marked as claimed must reach the player, and at once.
engine::Task<> MailPresenter::ReceiveReward(Mail mail) {
	UIManager &windows = VadoZavu::UIMgr();
	// The waiting window doubles as a lock: a second press during a claim finds it open and does
	// nothing.
	if (windows.GetWindow<WaittingPresenter>())
		co_return;
	windows.ShowWindow<WaittingPresenter>();
	const std::optional<MailStatus> claim = co_await MailManager::Ins().AwardMail(mail.unique_id);
	std::vector<RewardShow> rewards;
	// Both a failed request and a refusal leave rewards empty, so nothing is granted for them.
	if (claim && claim->status)
		rewards = SentRewards::Grant(mail.items, TAEvents::NewResChangeReason::MailReceive);
	co_await MailManager::Ins().RefreshMailList();
	windows.HideWindow<WaittingPresenter>();

	// The waiting window is gone by now on every path. After a failure the mail stays open, and
	// the player can press again.
	if (!claim)
		co_return SimTools::ShowStringTipHud("NETWORK_PROMPT_NET_ERROR");
	if (!claim->status)
		co_return SimTools::ShowStringTipHud(Tip{.Content = fmt::format("SERVER ERROR: {}", claim->fail_reason)});
	windows.HideWindow<MailPresenter>();
	RewardPopPresenter::Show(std::move(rewards));
}

}
