/*
 * Brings the platform up in a chain: the bridge is initialised, then the log-in is asked for and
 * the other kits are started, and a successful log-in tells the game and the reporting kits who is
 * playing. Init only builds the node; the chain starts with InitJXSDK. A step that fails opens a
 * prompt whose retry runs that same step again. Pauses, resumes and app links may be announced on
 * any thread, so their listeners only post to inboxes, which OnFrame empties after it has let the
 * bridges hand over their answers.
 */
#include "services/platform/sdk_handler.h"

#include "engine/app/engine.h"
#include "framework/discreet_log.h"
#include "framework/game.h"
#include "services/adverts/is_sdk.h"
#include "services/analytics/account_events.h"
#include "services/analytics/campaign_events.h"
#include "services/analytics/ta_sdk.h"
#include "services/analytics/telemetry.h"
#include "services/platform/online_time_count.h"
#include "services/platform/platform.h"
#include "services/platform/sdk_constant.h"
#include "shop/purchases/replenishment_handler.h"
#include "ui/common/network_prompt_window.h"
#include "ui/ui_manager.h"

namespace JXLite {
namespace {
constexpr int ShortVisit = 120; // seconds in the foreground after which a pause is not yet a log-out
}

// The callback has to be callable, since a successful log-in invokes it unchecked.
SDKHandler &SDKHandler::Init(std::function<void()> onLoggedIn) {
	engine::Node &node = Game::Current().engine.world.Add(NAME);
	node.KeepAcrossScenes();
	SDKHandler &handler = node.Add<SDKHandler>();
	handler._onLoggedIn = std::move(onLoggedIn);
	return handler;
}

void SDKHandler::OnCreated() {
	OnlineTimeCount::Ins().Resume();
	// The listeners hold a copy of the inbox and not the handler, so a call from another thread
	// touches none of its members. What they post are pointers to members, which OnFrame invokes.
	Platform::Ins().device->Init({.onResume = [notices = _lifeNotices] { notices.Post(&SDKHandler::OnResume); },
								  .onPause = [notices = _lifeNotices] { notices.Post(&SDKHandler::OnPause); }});
}

// The bridge calls back from this handler's own frame, so never after its end.
void SDKHandler::InitJXSDK() {
	JXGSDK::Init("en", std::bind_front(&SDKHandler::OnWSDKInit, this));
}

void SDKHandler::OnWSDKInit(SDKStatusCode status, const std::optional<SDKError> &error) {
	if (status != SDKStatusCode::Success) {
		JXLiteLog::Log("WSDK初始化失败", error ? error->Error : "");
		return OfferRetry(&SDKHandler::InitJXSDK);
	}
	LogRoutine("WSDK初始化成功");
	const GameSettings &settings = VadoZavu::Settings();
	// A failed log-in retries Login alone, so it doesn't start the kits below a second time.
	Login();
	TASDK::Init(settings.TAAppId, ServiceConstant::IsRelease() ? settings.TAServerOversea : settings.TAServerMainland,
				settings.IsTADebug);
	FBSDK::Init([links = _appLinks](const std::string &link) { links.Post(link); });
	CSSDK::Init();
	PSSDK::Init();
	ISSDK::Init(settings.ISAppId);
	// An empty host in the settings switches the latency probe off.
	if (!settings.PSLatencyHost.empty())
		ProbeLatency().BoundTo(*this);
}

// The token is dropped here: nothing in the game needs it.
void SDKHandler::Login() {
	JXGSDK::Login([this](SDKStatusCode status, const std::string &uid, const std::string &, bool isNew,
						 const std::optional<SDKError> &error) { OnWSDKLogin(status, uid, isNew, error); });
}

void SDKHandler::OnWSDKLogin(SDKStatusCode status, const std::string &uid, bool isNew,
							 const std::optional<SDKError> &error) {
	if (status != SDKStatusCode::Success) {
		JXLiteLog::Log("WSDK登陆失败", error ? error->Error : "");
		return OfferRetry(&SDKHandler::Login);
	}
	JXLiteLog::Log("WSDK登陆成功 uid:", Veiled(uid));
	// Stored before the callback runs, so that whatever it starts can already read UID() and
	// IsNewAccount().
	_uid = uid;
	_isNewAccount = isNew;
	_onLoggedIn();
	TAUtils::TrackLogin(uid, isNew);
	PSSDK::SetUserId(uid);
	CSSDK::SetUserId(uid);
	TASDK::Track(TAEvents::StartGameLoadingStart, false);
	// Registration comes first, so the bridge has nothing to call for an undelivered order until
	// it is done.
	Main::ReplenishmentHandler::RegisterReplenishmentFunc();
	JXGSDK::SetReplenishmentOrderCallback(Main::ReplenishmentHandler::Invoke);
}

// Taking the step as a pointer to a member lets one prompt serve both InitJXSDK and Login. The
// retry holds a checked Ref because the window may outlive the handler; pressed after that, it
// does nothing.
void SDKHandler::OfferRetry(void (SDKHandler::*step)()) {
	JXLiteLog::Log("打开重连页面");
	const std::function<void()> retry = [handler = engine::Ref<SDKHandler>(this), step] {
		if (handler)
			std::invoke(step, *handler);
	};
	VadoZavu::UIMgr().ShowWindow<Main::NetworkPromptWinPresenter>(Args(retry));
}

// The host is resolved once, and the probes then go to that address. Without an address the task
// ends and no probe is made.
engine::Task<> SDKHandler::ProbeLatency() {
	const std::optional<std::string> address = co_await PSSDK::GetIp(VadoZavu::Settings().PSLatencyHost);
	if (address)
		co_await PSSDK::UpdateNTL(*address, SDKConstant::PSConfig::NTL_TIME);
}

// An exception from JXGSDK's update also skips ISSDK's for this frame, but the links and life
// notices below are read all the same.
void SDKHandler::OnFrame() {
	try {
		JXGSDK::OnUpdate();
		ISSDK::OnUpdate();
	} catch (const std::exception &error) { // what else was paid for is handed over in the next frame
		JXLiteLog::LogError("An answer of the platform could not be handled: ", error.what());
	}
	_appLinks.ReadAll(TAUtils::TrackAdTag);
	_lifeNotices.ReadAll([this](auto notice) { std::invoke(notice, this); });
}

void SDKHandler::OnResume() {
	OnlineTimeCount::Ins().Resume();
	_resumeTime = static_cast<int64_t>(GetEngine().clock.WallNow());
}

// Resumed at 1000, a pause at 1120 reports nothing and one at 1121 reports a log-out. Before the
// first resume there is no start to measure from, so a pause is silent too.
void SDKHandler::OnPause() {
	if (_resumeTime && static_cast<int64_t>(GetEngine().clock.WallNow()) - *_resumeTime > ShortVisit)
		TASDK::Track(TAEvents::AccLogout, true);
}

}
