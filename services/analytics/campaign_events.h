// The few milestones that the networks which advertise the game want to hear of.
#pragma once

#include <functional>
#include <string>

namespace JXLite {

namespace FBEvent {
constexpr const char *FbMobileLevelAchieved = "fb_mobile_level_achieved";
constexpr const char *FbMobileCompleteRegistration = "fb_mobile_complete_registration";
constexpr const char *FbMobileTutorialCompletion = "fb_mobile_tutorial_completion";
constexpr const char *FbMobileSpentCredits = "fb_mobile_spent_credits";
constexpr const char *AdImpression = "AdImpression";
constexpr const char *AdClick = "AdClick";
}

namespace FBSDK {
// The link through which the game was installed, if there is one, comes on the kit's thread.
void Init(std::function<void(const std::string &link)> onDeferredAppLinkDataFetched);
void LogEvent(const std::string &event);
// Once on a device, which a preference of the event's name remembers. True when this was the time.
bool LogEventOnce(const std::string &event);
void LogPurchase(double price, const std::string &currency, int count, int moneyTemplateId);
}

namespace FirebaseSDK {
void LogLevelEnd(const std::string &level, bool isSuccess);
void LogTutorialComplete();
}

}
