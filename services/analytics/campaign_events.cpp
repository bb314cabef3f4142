/*
 * Forwards milestones to the platform's campaign kit, which must exist before any of these calls.
 * LogEventOnce alone keeps state, in the device's preferences.
 */
#include "services/analytics/campaign_events.h"

#include "data/tables/shop_rows.h"
#include "data/tables/table_manager.h"
#include "engine/app/engine.h"
#include "framework/game.h"
#include "services/platform/platform.h"

namespace JXLite {
namespace {
CampaignKit &Kit() {
	return *Platform::Ins().campaigns;
}
}

void FBSDK::Init(TextListener onDeferredAppLinkDataFetched) {
	Kit().Init(std::move(onDeferredAppLinkDataFetched));
}

void FBSDK::LogEvent(const std::string &event) {
	Kit().LogEvent(event);
}

bool FBSDK::LogEventOnce(const std::string &event) {
	engine::Preferences &preferences = Game::Current().engine.preferences;
	if (preferences.GetInt(event) != 0)
		return false;
	// Stored before the event is sent, so it is sent at most once, even if the sending fails.
	preferences.SetInt(event, 1);
	LogEvent(event);
	return true;
}

void FBSDK::LogPurchase(double price, const std::string &currency, int count, int moneyTemplateId) {
	const auto *goods = VadoZavu::TableMgr().GetTableData<Main::MoneyTemplateCfg>(moneyTemplateId);
	// An unknown template ID still logs the purchase, with an empty product ID.
	Kit().LogPurchase(price, currency, count, goods ? goods->GoogleID : "");
}

void FirebaseSDK::LogLevelEnd(const std::string &level, bool isSuccess) {
	Kit().LogLevelEnd(level, isSuccess);
}

void FirebaseSDK::LogTutorialComplete() {
	Kit().LogTutorialComplete();
}

}
