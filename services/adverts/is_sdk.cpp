/*
 * Shows rewarded adverts and passes what becomes of them to one receiver. The kit's callbacks only
 * post notices into an inbox; OnUpdate later takes them out, tells the receiver and then reports
 * to analytics. A valid month card or the developer's skip takes a shorter way through AdSuccess,
 * which calls the receiver directly. Init must come before a real advert can be shown, though the
 * shorter ways work without it.
 */
#include "services/adverts/is_sdk.h"

#include "account/developer/gm_tools.h"
#include "account/developer/gm_window.h"
#include "data/event_ids.h"
#include "framework/jxlite_log.h"
#include "framework/va_dozavu.h"
#include "player/profile/player_manager.h"
#include "services/analytics/campaign_events.h"
#include "services/analytics/ta_sdk.h"
#include "services/platform/inbox.h"
#include "services/platform/platform.h"
#include "shop/month_card/month_card_tool.h"
#include "ui/common/tip_hud_window.h"
#include "ui/ui_manager.h"

namespace JXLite::ISSDK {
namespace {

// What the kit says of an advert.
struct Notice {
	enum class Kind { Opened, Closed, Rewarded, ShowFailed, Clicked, AvailabilityChanged };

	Kind kind;
	// The kit's listener fills this for Rewarded and Clicked only.
	std::string placement;
	std::string text; // the reward's name, or the error
	int number = 0;	  // the reward's amount, the error's code, or whether adverts are available
};

// Holds one receiver and one inbox at a time; each new advert replaces both.
struct Showing : Singleton<Showing> {
	bool isInitialised = false;
	AdvertReceiver receiver;
	Inbox<Notice> notices;
};

// One notice of each kind waits for the frame, so a kit that says "rewarded" twice in a row rewards once.
IRewardedVideoListener ListenInto(const Inbox<Notice> &notices) {
	using enum Notice::Kind;
	using Text = const std::string &;
	// Captures a copy of the inbox, so the callbacks of an earlier advert go on posting into their
	// own box after Showing has been given a new one.
	const auto post = [notices](const Notice &notice) {
		notices.PostInPlaceOf([&](const Notice &waiting) { return waiting.kind == notice.kind; }, notice);
	};
	// Each callback copies its strings into the notice, which is read only at a later frame.
	// Availability travels in `number` as 1 or 0.
	return {.onOpened = [=] { post({Opened}); },
			.onClosed = [=] { post({Closed}); },
			.onRewarded = [=](Text placement, Text name, int amount) { post({Rewarded, placement, name, amount}); },
			.onClicked = [=](Text placement, Text name, int amount) { post({Clicked, placement, name, amount}); },
			.onShowFailed = [=](int code, Text error) { post({ShowFailed, "", error, code}); },
			.onAvailabilityChanged = [=](bool isAvailable) { post({AvailabilityChanged, "", "", isAvailable}); }};
}

// Does nothing once the receiver has died. `isVip` reaches the receiver only with Rewarded.
void Tell(const AdvertReceiver &weakReceiver, const Notice &notice, bool isVip) {
	IIsRewardedVideo *receiver = weakReceiver.Get();
	if (!receiver)
		return;
	switch (notice.kind) {
		using enum Notice::Kind;
		case Opened: return receiver->OnRewardedVideoAdOpened();
		case Closed: return receiver->OnRewardedVideoAdClosed();
		case Rewarded: return receiver->OnRewardedVideoAdRewarded(notice.placement, notice.text, notice.number, isVip);
		case ShowFailed: return receiver->OnRewardedVideoAdShowFailed(notice.number, notice.text);
		case Clicked: return receiver->OnRewardedVideoAdClicked(notice.placement, notice.text, notice.number);
		case AvailabilityChanged: return receiver->OnRewardedVideoAvailabilityChanged(notice.number != 0);
	}
}

void CountWatchedAdvert() {
	Main::PlayerManager::Ins().PlayerData.WatchAdvertisementTimes += 1;
	// Sent after the count is raised, so listeners read the new total.
	VadoZavu::EventMgr().SendMessage(Main::EventConfig::OnWatchAdvertisement);
}

// Runs even when the receiver is gone, so a watched advert is still counted. An impression is
// logged once per device, a click each time; Closed and ShowFailed are not reported.
void Report(const Notice &notice) {
	using enum Notice::Kind;
	if (notice.kind == Opened)
		FBSDK::LogEventOnce(FBEvent::AdImpression);
	else if (notice.kind == Rewarded)
		CountWatchedAdvert();
	else if (notice.kind == Clicked)
		FBSDK::LogEvent(FBEvent::AdClick);
	else if (notice.kind == AvailabilityChanged)
		TASDK::Track(TAEvents::AdGet, TAParams::AdGet{notice.number != 0}, true);
}

// True means that the developer window has taken over and the reward follows from its callback.
// False lets the caller go on to a real advert.
bool SkipForDeveloper(const std::string &placement, const AdvertReceiver &receiver) {
	if (Main::GMTools::Ins().GMSkipAdState != Main::GMSkipAdState::Open)
		return false;
	auto *window = VadoZavu::UIMgr().GetWindow<Main::GMPresenter>();
	if (!window) {
		JXLiteLog::LogError("GM未打开，无法打开GM免广告");
		return false;
	}
	// Captured by value, because the callback may run after this function has returned; the
	// receiver is still held weakly.
	window->OpenGMSkipAd([placement, receiver] {
		JXLiteLog::Log("GM免广告:播放成功");
		AdSuccess(placement, receiver, "GM免广告");
		Main::SimTools::ShowStringTipHud(Main::Tip{.Content = "GM:ad success"});
	});
	return true;
}

}

void Init(const std::string &appKey) {
	Platform::Ins().adverts->InitSDK(appKey);
	Showing::Ins().isInitialised = true;
}

bool ShowRewardedVideo(const std::string &placement, const AdvertReceiver &receiver) {
	// Asked first, so a card holder gets the reward even if the developer's skip is on or the kit
	// was never initialised.
	if (Main::MonthCardTool::IsMonthCardValid(Main::SystemDefine::MonthCardType::AD)) {
		JXLiteLog::Log("月卡免广告模式，广告直接播放成功");
		AdSuccess(placement, receiver, "月卡免广告");
		return true;
	}
	if (SkipForDeveloper(placement, receiver))
		return true;
	Showing &showing = Showing::Ins();
	if (!showing.isInitialised) {
		JXLiteLog::LogError("ISSDK未初始化");
		return false;
	}
	showing.receiver = receiver;
	showing.notices = {}; // a box of its own: what is still said of an earlier advert must not reward this receiver
	return Platform::Ins().adverts->ShowRewardedVideo(placement, ListenInto(showing.notices));
}

void AdSuccess(const std::string &placement, const AdvertReceiver &receiver, const std::string &rewardName) {
	using enum Notice::Kind;
	constexpr int amount = 100;
	// Keeps the order of a watched advert, so receivers need no special case. All three calls
	// happen before AdSuccess returns, without waiting for OnUpdate.
	for (const Notice::Kind kind : {Opened, Rewarded, Closed})
		Tell(receiver, {kind, placement, rewardName, amount}, true);
	// Report is bypassed here, so the count is raised directly and no impression is logged.
	CountWatchedAdvert();
}

bool IsRewardedVideoAvailable() {
	return Platform::Ins().adverts->IsRewardedVideoAvailable();
}

bool IsRewardFree() {
	return Main::MonthCardTool::IsMonthCardValid(Main::SystemDefine::MonthCardType::AD) ||
		   Platform::Ins().adverts->IsRewardFree();
}

void LaunchTestSuite() {
	Platform::Ins().adverts->LaunchTestSuite();
}

// Works on copies, since the receiver may ask for the next advert while it hears of this one.
void OnUpdate() {
	const AdvertReceiver receiver = Showing::Ins().receiver;
	const Inbox notices = Showing::Ins().notices;
	// If the receiver starts another advert on Rewarded, Showing changes at once, but a Closed
	// still waiting in this box goes to the old receiver.
	notices.ReadAll([&](const Notice &notice) {
		Tell(receiver, notice, false);
		Report(notice);
	});
}

}
