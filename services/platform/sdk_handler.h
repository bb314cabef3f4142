#pragma once

#include <cstdint>

#include "engine/async/task.h"
#include "engine/world/component.h"
#include "services/platform/inbox.h"
#include "services/platform/jxg_sdk.h"

namespace JXLite {

// The game's connection to its platform, on a node that outlives all scenes. It starts the kits and logs in, asking the
// player to try again for as long as either fails, and in every frame it hands over what the kits have answered.
class SDKHandler final : public engine::Component {
public:
	static constexpr const char *NAME = "SDKInitializer";

	// `onLoggedIn` runs on the main thread, before analytics hear of the log-in.
	static SDKHandler &Init(std::function<void()> onLoggedIn);
	void InitJXSDK();

	const std::string &UID() const { return _uid; }
	bool IsNewAccount() const { return _isNewAccount; } // made at this log-in

	void OnCreated() override;
	void OnFrame() override;

	// The game comes to the foreground, or leaves it.
	void OnResume();
	void OnPause();

private:
	void OnWSDKInit(SDKStatusCode status, const std::optional<SDKError> &error);
	void Login();
	void OnWSDKLogin(SDKStatusCode status, const std::string &uid, bool isNew, const std::optional<SDKError> &error);
	void OfferRetry(void (SDKHandler::*step)());
	engine::Task<> ProbeLatency();

	std::function<void()> _onLoggedIn;
	std::string _uid;
	bool _isNewAccount = false;
	std::optional<int64_t> _resumeTime; // by the device's clock
	Inbox<void (SDKHandler::*)()> _lifeNotices;
	Inbox<std::string> _appLinks;
};

}
