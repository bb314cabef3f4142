// Adverts that the player watches for a reward. A window that offers one is its receiver, and grants the reward in
// OnRewardedVideoAdRewarded. Receivers are called on the main thread, and only while they live.
#pragma once

#include <concepts>
#include <string>

#include "engine/core/living.h"

namespace JXLite {

class IIsRewardedVideo {
public:
	virtual void OnRewardedVideoAdOpened() {}
	virtual void OnRewardedVideoAdClosed() {}
	// `isVip`: granted at once, without an advert.
	virtual void OnRewardedVideoAdRewarded(const std::string &placement, const std::string &rewardName, int amount,
										   bool isVip) = 0;
	virtual void OnRewardedVideoAdShowFailed(int /* code */, const std::string & /* message */) {}
	virtual void OnRewardedVideoAdClicked(const std::string & /* placement */, const std::string & /* rewardName */,
										  int /* amount */) {}
	virtual void OnRewardedVideoAvailabilityChanged(bool /* isAvailable */) {}

protected:
	~IIsRewardedVideo() = default;
};

// A receiver, held weakly: an advert may outlast the window that asked for it.
class AdvertReceiver {
public:
	AdvertReceiver() = default;
	template <std::derived_from<IIsRewardedVideo> T>
		requires std::derived_from<T, engine::Living>
	AdvertReceiver(T &receiver) : _life(receiver), _receiver(&receiver) {}

	IIsRewardedVideo *Get() const { return _life ? _receiver : nullptr; }

private:
	engine::Ref<engine::Living> _life;
	IIsRewardedVideo *_receiver = nullptr;
};

namespace ISSDK {

constexpr const char *DefaultPlacement = "DefaultRewardedVideo";

void Init(const std::string &appKey);

// True when an advert has begun, or the reward was granted without one. After false the receiver hears nothing.
bool ShowRewardedVideo(const std::string &placement, const AdvertReceiver &receiver);
// Grants the reward at once, as if an advert had been watched.
void AdSuccess(const std::string &placement, const AdvertReceiver &receiver, const std::string &rewardName);

bool IsRewardedVideoAvailable();
bool IsRewardFree(); // nobody needs to be asked before
void LaunchTestSuite();

// Once a frame: tells the receiver of the last advert what has become of it.
void OnUpdate();

}
}
