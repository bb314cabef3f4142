/*
 * Passes events and properties on to the analytics kit of the platform. Apart from Init and Uid,
 * each call asks InitialisedKit for the kit and is dropped with an error in the log when it gets
 * null. Properties travel as small JSON objects made by OneJson, and payloads arrive already
 * turned into text by the templates in the header. The Session singleton holds what the calls
 * share: whether Init has run, and the uid of the last Login.
 */
#include "services/analytics/ta_sdk.h"

#include "data/records/progress/level_data.h"
#include "framework/jxlite_log.h"
#include "player/items/sim_data_manager.h"
#include "player/profile/player_manager.h"
#include "player/profile/self_data_manager.h"
#include "services/platform/online_time_count.h"
#include "services/platform/platform.h"
#include "services/platform/sdk_constant.h"
#include "services/server/hot_fix_manager.h"
#include "shop/month_card/month_card_tool.h"

namespace JXLite::TASDK {
namespace {

struct Session : Singleton<Session> {
	bool isInitialised = false;
	std::string uid;
};

TAKit *InitialisedKit() {
	// The flag decides, not the kit's presence: the kit is there before Init, which calls InitSDK
	// on it.
	if (Session::Ins().isInitialised)
		return Platform::Ins().analytics.get();
	JXLiteLog::LogError("TASDK未初始化");
	return nullptr;
}

void Pass(void (TAKit::*call)(const std::string &), const std::string &text) {
	if (TAKit *kit = InitialisedKit())
		(kit->*call)(text);
}

// A bool handed to OneJson would pick the int64_t overload and go out as 1 or 0, so the answer is
// turned into text here.
std::string HoldsCard(Main::SystemDefine::MonthCardType kind) {
	return Main::MonthCardTool::IsMonthCardValid(kind) ? "True" : "False";
}

// Before the managers run there is no player to describe.
void RefreshCommonProperties() {
	using namespace Main;
	const auto set = [](const char *key, const auto &value) { SetSuperProperties(OneJson(key, value)); };
	if (!SingletonStore::Current().Find(typeid(PlayerManager)))
		return set("online_time", OnlineTimeCount::Ins().UpdateOnlineTime());
	SimDataManager &items = SimDataManager::Ins();
	set("player_cup", int{PlayerManager::Ins().PlayerData.CupNum});
	set("gold", items.GetResItemNum(GameConfig::Gold));
	set("dia", items.GetResItemNum(GameConfig::Diamond));
	set("online_time", OnlineTimeCount::Ins().UpdateOnlineTime());
	set("is_vip", HoldsCard(SystemDefine::MonthCardType::Diamond));
	set("no_ad", HoldsCard(SystemDefine::MonthCardType::AD));
	set("cfg_v", HotFixManager::HotFixVersion());
	set("frid", SelfDataManager::Ins().FriendId.value_or(""));
	set("challenge_numb_all", int{items.LevelDB().MainChallengeCount});
}

}

void Init(const std::string &appId, const std::string &serverUrl, bool isDebug) {
	if (isDebug)
		JXLiteLog::LogWarning("*************TA打点DEBUG模式已开启，正式环境请关闭DEBUG模式**************");
	Platform::Ins().analytics->InitSDK(appId, serverUrl, isDebug);
	// Has to be set before the next line: SetSuperProperties goes through InitialisedKit, and
	// fpkid would be dropped.
	Session::Ins().isInitialised = true;
	SetSuperProperties(OneJson("fpkid", SDKConstant::PackageConfig::GetCPS_ID()));
}

void Login(const std::string &uid) {
	Session::Ins().uid = uid;
	Pass(&TAKit::Login, uid);
}

const std::string &Uid() {
	return Session::Ins().uid;
}

void TrackJson(const std::string &event, const std::string &payload, const std::string &firstCheckId, bool refresh) {
	// Asked first, so that a call before Init logs one error and not one more for each property of
	// the refresh.
	TAKit *kit = InitialisedKit();
	if (!kit)
		return;
	if (refresh)
		RefreshCommonProperties();
	kit->Track(event, payload, firstCheckId);
}

// Doubled braces are how fmt writes a single one: OneJson("player_cup", 5) gives {"player_cup"
// :5}.
std::string OneJson(const std::string &key, int64_t number) {
	return fmt::format("{{{} :{}}}", ToText(key), number);
}

std::string OneJson(const std::string &key, const std::string &text) {
	return fmt::format("{{{} :{}}}", ToText(key), ToText(text));
}

void UserSet(const std::string &json) {
	Pass(&TAKit::UserSet, json);
}
void UserSetOnce(const std::string &json) {
	Pass(&TAKit::UserSetOnce, json);
}
void UserAdd(const std::string &json) {
	Pass(&TAKit::UserAdd, json);
}
void SetSuperProperties(const std::string &json) {
	Pass(&TAKit::SetSuperProperties, json);
}
void TimeEvent(const std::string &event) {
	Pass(&TAKit::TimeEvent, event);
}

void Flush() {
	if (TAKit *kit = InitialisedKit())
		kit->Flush();
}

}
