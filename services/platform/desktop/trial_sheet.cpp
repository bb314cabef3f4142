#include "services/platform/desktop/trial_sheet.h"

#include "engine/core/log.h"

namespace JXLite::Desktop {

engine::Task<std::string> AskForPayment(std::string, double) {
	engine::LogWarning("The trial sheet for payments isn't built yet");
	co_return "fail";
}

engine::Task<std::string> AskForAdvert() {
	engine::LogWarning("The trial sheet for adverts isn't built yet");
	co_return "fail";
}

engine::Task<> ShowAccount(std::string) {
	engine::LogWarning("The account sheet isn't built yet");
	co_return;
}

engine::Task<> ShowUpdateNotice() {
	engine::LogWarning("The update dialog isn't built yet");
	co_return;
}

}
