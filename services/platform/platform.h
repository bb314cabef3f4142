#pragma once

#include <memory>

#include "framework/singleton.h"
#include "services/platform/kits.h"

namespace JXLite {

// The kits of the platform that the game runs on: those of the desktop. A port to a store puts its own in their place
// here. Features don't call kits; they go through JXGSDK, ISSDK, TASDK and their like.
class Platform : public Singleton<Platform> {
public:
	Platform();

	std::unique_ptr<JXGKit> game;
	std::unique_ptr<DeviceKit> device;
	std::unique_ptr<ISKit> adverts;
	std::unique_ptr<TAKit> analytics;
	std::unique_ptr<CampaignKit> campaigns;
	std::unique_ptr<PerformanceKit> performance;
	std::unique_ptr<CrashKit> crashes;
	std::unique_ptr<NetworkKit> network;
};

}
