// All that the game asks of the platform that it runs on, kit by kit. A kit may answer at once or much later, and on
// any thread: listeners only leave a note, which the next frame reads.
#pragma once

#include <functional>
#include <string>

namespace JXLite {

using ErrorListener = std::function<void(int code, const std::string &error)>;
using TextListener = std::function<void(const std::string &)>;

struct SimpleListener {
	std::function<void()> onResponse;
	ErrorListener onError;
};

struct LoginListener {
	std::function<void(const std::string &uid, const std::string &token, bool isNew)> onResponse;
	ErrorListener onError;
};

// A payment that the store has charged.
struct PaidOrder {
	double Price = 0; // in the store's currency
	std::string Currency;
	std::string SDKOrderId; // the kit's
	std::string CPOrderId;	// the game's
	std::string GOrderId;	// the store's
	int Environment = 0;
	std::string ExtData; // what the game sent along
};

struct PayListener {
	std::function<void(const PaidOrder &)> onResponse;
	TextListener onPending; // accepted, but not charged yet
	ErrorListener onError;
};

using ReplenishmentOrderCallback = std::function<void(const PaidOrder &)>;

struct AccountCenterListener {
	TextListener onEvent;
	ErrorListener onError;
	std::function<void()> onClose;
};

// The player's account and the store.
class JXGKit {
public:
	virtual ~JXGKit() = default;
	virtual void InitSDK(const std::string &language, SimpleListener listener) = 0;
	virtual void SetLanguage(const std::string &language) = 0;
	virtual void Login(LoginListener listener) = 0;
	virtual void Pay(const std::string &orderId, const std::string &productId, const std::string &ext,
					 PayListener listener) = 0;
	virtual void ReplenishmentOrder() = 0; // calls back once for each order that is paid but not delivered
	virtual void SetReplenishmentOrderCallback(ReplenishmentOrderCallback callback) = 0;
	virtual void ConfirmOrder(const std::string & /* order id */) {} // its goods are saved: it needn't come again
	virtual void ShowAccountCenter(AccountCenterListener listener) = 0;
};

struct IActivityLife {
	std::function<void()> onResume, onPause;
};

// The machine, and the game's place on its screen.
class DeviceKit {
public:
	virtual ~DeviceKit() = default;
	virtual void GetDeviceId(TextListener listener) = 0;
	virtual void Init(IActivityLife listener) = 0;
	virtual void ShowUpdateDialog(const std::string &packageId) = 0;
};

struct IRewardedVideoListener {
	using Reward = std::function<void(const std::string &placement, const std::string &rewardName, int amount)>;

	std::function<void()> onOpened, onClosed;
	Reward onRewarded, onClicked;
	ErrorListener onShowFailed;
	std::function<void(bool isAvailable)> onAvailabilityChanged;
};

// Adverts that are watched for a reward.
class ISKit {
public:
	virtual ~ISKit() = default;
	virtual void InitSDK(const std::string &appKey) = 0;
	virtual bool ShowRewardedVideo(const std::string &placement,
								   IRewardedVideoListener listener) = 0; // false: none loaded
	virtual bool IsRewardedVideoAvailable() = 0;
	virtual bool IsRewardFree() = 0; // the player knows by now that no advert comes before it
	virtual void LaunchTestSuite() = 0;
};

// Analytics. Payloads and properties are JSON texts; an empty payload or first-check id is none.
class TAKit {
public:
	virtual ~TAKit() = default;
	virtual void InitSDK(const std::string &appId, const std::string &serverUrl, bool isDebug) = 0;
	virtual void Track(const std::string &event, const std::string &payload, const std::string &firstCheckId) = 0;
	virtual void Login(const std::string &uid) = 0;
	virtual void UserSet(const std::string &json) = 0;
	virtual void UserSetOnce(const std::string &json) = 0;
	virtual void UserAdd(const std::string &json) = 0;
	virtual void SetSuperProperties(const std::string &json) = 0;
	virtual void TimeEvent(const std::string &event) = 0;
	virtual void Flush() = 0;
};

// Tells the networks that advertise the game what became of the players they sent.
class CampaignKit {
public:
	virtual ~CampaignKit() = default;
	virtual void Init(TextListener onDeferredAppLinkDataFetched) = 0;
	virtual void LogEvent(const std::string &event) = 0;
	virtual void LogPurchase(double price, const std::string &currency, int count, const std::string &contentId) = 0;
	virtual void LogLevelEnd(const std::string &level, bool isSuccess) = 0;
	virtual void LogTutorialComplete() = 0;
};

class PerformanceKit {
public:
	virtual ~PerformanceKit() = default;
	virtual void InitContext(const std::string &appId) = 0;
	virtual void SetUserId(const std::string &uid) = 0;
	virtual void MarkLoadlevel(const std::string &scene, int quality) = 0;
	virtual void MarkLoadlevelCompleted() = 0;
	virtual void MarkLevelFin() = 0;
	virtual void PostNetworkLatency(int milliseconds, const std::string &address) = 0;
};

class CrashKit {
public:
	virtual ~CrashKit() = default;
	virtual void ConfigCrashServerUrl(const std::string &url) = 0;
	virtual void InitWithAppId(const std::string &appId) = 0;
	virtual void EnableExceptionHandler() = 0;
	virtual void SetUserId(const std::string &uid) = 0;
};

class NetworkKit {
public:
	virtual ~NetworkKit() = default;
	virtual void Resolve(const std::string &host, TextListener onAddress, TextListener onError) = 0;
	virtual void Ping(const std::string &address, std::function<void(int milliseconds)> onEcho) = 0; // may never answer
};

}
