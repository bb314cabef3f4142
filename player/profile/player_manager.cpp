/*
 * Applies the player's everyday rules to the saved profile: start-up, the new day, the display
 * name, version rewards and the start of the seven-day activity. The constructor loads the profile
 * and the intraday record, and the methods work on those two directly. Several questions also
 * write, because a missing name, registration time, first version or activity start is filled in
 * when it is first needed.
 */
#include "player/profile/player_manager.h"

#include "data/event_ids.h"
#include "data/game_config.h"
#include "data/player_system_unlock.h"
#include "data/records/local_data_manager.h"
#include "data/records/progress/intraday_data.h"
#include "engine/app/engine.h"
#include "framework/game.h"
#include "hub/city/city_presenter.h"
#include "modes/challenge/daily_challenge_manager.h"
#include "player/data_manager.h"
#include "player/heroes/hero_role_manager.h"
#include "player/items/sim_data_manager.h"
#include "player/time/stored_moments.h"
#include "player/time/time_tools.h"
#include "player/tools/number_tools.h"
#include "player/unlock/system_unlock_manager.h"
#include "services/analytics/ta_sdk.h"
#include "tasks/rules/task_manager.h"

using namespace JXLite;

namespace Main {

PlayerManager::PlayerManager()
	: BaseManager(4), PlayerData(VadoZavu::DBMgr().Load<PlayerDB>()),
	  IntradayData(VadoZavu::DBMgr().Load<Main::IntradayData>()) {}

void PlayerManager::Init() {
	InitRegistTime();
	StoredMoments::SetRight(); // start-up has just set the clock
	VadoZavu::EventMgr().AddListener(EventConfig::GiftPackPushEvent::OnHeroUnlock, *this,
									 &PlayerManager::UpdateAvatorUnlockState);
}

// A time that is already there stays, so a repeated call changes nothing.
void PlayerManager::InitRegistTime() {
	if (PlayerData.RegistTime->empty())
		PlayerData.RegistTime = CommonTools::Date2TimeList(TimeManager::GetCurDateTime());
}

// Nothing here tests whether the day is new: each call adds a login day and clears the allowances
// again.
void PlayerManager::DailyChange() {
	PlayerData.LastLoginTime = TimeManager::Today();
	PlayerData.LoginDays += 1;
	PlayerData.BuyTicketWithDiamondTimes = 0;
	PlayerData.ShowAnnouncement = 1;
	ResetPlayerDataDaily();
	RefreshCityFirstRecharge();
	RefreshSettingBtn();
	DailyChallengeManager::Ins().ResetData();
	IntradayData.ResetData();
}

void PlayerManager::ResetPlayerDataDaily() {
	// The list holds pointers because the loop must write to the properties themselves; a list of
	// values would only reset copies.
	for (Property<int> *taken : {&PlayerData.AdDimondTimes, &PlayerData.FreeDimondTimes, &PlayerData.FreeGoldTimes,
								 &PlayerData.AdGoldTimes, &PlayerData.AdTicketTimes})
		*taken = 0;
}

void PlayerManager::ChangeAccount() {
	constexpr int anotherAccount = 1002;
	VadoZavu::DBMgr().CleanLocalData();
	VadoZavu::ExitApp(anotherAccount);
}

void PlayerManager::RefreshCityFirstRecharge() {
	CityPresenter::RefreshButton(SystemDefine::PlayerSystemUnlock::FirstRecharge);
}

void PlayerManager::RefreshSettingBtn() {
	CityPresenter::RefreshButton(SystemDefine::PlayerSystemUnlock::Setting);
}

// Facts

const std::string &PlayerManager::GetPlayerName() {
	constexpr size_t digits = 6;
	if (!PlayerData.NickName->empty())
		return PlayerData.NickName;
	std::string id = TASDK::Uid();
	// An id shorter than six characters is passed over for the second source, and a random number
	// serves only when that one is empty.
	if (id.size() < digits)
		id = VadoZavu::UID();
	if (id.empty()) {
		id = std::to_string(Game::Current().engine.random.Int(100000, 100000000));
		JXLiteLog::LogError("uid为空，使用随机数作为uid");
	}
	// Keeps the last six characters: "12345678" gives "Player345678". A shorter id is used whole,
	// since without min the unsigned subtraction would wrap and substr would throw. The name is
	// stored, so later calls return it at the top.
	return PlayerData.NickName = "Player" + id.substr(id.size() - std::min(id.size(), digits));
}

int PlayerManager::GetEXP() const {
	return SimDataManager::Ins().GetResItemNum(GlobalInt(GameConfig::GlobalConfig::PlayerExp));
}

int PlayerManager::GetHeroLvSum() const {
	int sum = 0;
	for (const auto &[location, hero] : HeroRoleManager::Ins().GetAllHeroWithLocation())
		sum += hero->Lv;
	return sum;
}

int PlayerManager::GetTickLimit() const {
	return GameConfig::TicketLimit;
}

int64_t PlayerManager::GetRegistTimestamp() {
	// Fills an empty list first, so that the conversion has a date to work on.
	InitRegistTime();
	return CommonTools::TimeList2Date(PlayerData.RegistTime).time_since_epoch().count();
}

bool PlayerManager::CanReceiveAnnouncementReward() {
	const std::string version = CommonTools::GetMajorMinor();
	const std::optional<std::string> &rewarded = PlayerData.AnnouncementRewardVersion;
	// A profile with neither version stored is taken to begin now. If that is "1.4", the
	// comparison below fails and the answer is false until the version changes. A profile with
	// only a rewarded version gets no first one; its empty optional differs from the version, so
	// IsNewVer decides alone.
	if (!*PlayerData.NewPlayerVersion && !rewarded)
		PlayerData.NewPlayerVersion = version;
	return *PlayerData.NewPlayerVersion != version && LocalDataManager::IsNewVer(rewarded.value_or(""), version);
}

bool PlayerManager::CanReceiveVersionPreviewReward() const {
	return LocalDataManager::IsNewVer(PlayerData.VersionPreviewRewardVersion->value_or(""),
									  CommonTools::GetMajorMinor());
}

// The seven evenings

std::chrono::seconds PlayerManager::GetSevenTime() {
	// Fills in the start at the first question after the unlock. It is the registration time, so a
	// player who unlocks the activity three days after registering gets three days as the answer,
	// not zero. While it is locked and has no start, the answer is zero.
	if (PlayerData.SevenUnlockTime->empty() &&
		SystemUnlockManager::Ins().CheckSystemUnlock(SystemDefine::PlayerSystemUnlock::Task7Day))
		SetSevenUnlockTime(false);
	const bool hasBegun = !PlayerData.SevenUnlockTime->empty();
	return hasBegun ? TimeManager::GetCurDateTime() - CommonTools::TimeList2Date(PlayerData.SevenUnlockTime)
					: std::chrono::seconds(0);
}

// With false it copies RegistTime, which Init has filled; an empty copy would still read as not
// begun in GetSevenTime.
void PlayerManager::SetSevenUnlockTime(bool isNow) {
	PlayerData.SevenUnlockTime =
		isNow ? CommonTools::Date2TimeList(TimeManager::GetCurDateTime()) : *PlayerData.RegistTime;
	TaskManager::Ins().InitSevenDayTimer();
}

void PlayerManager::ResetSevenActivityShowTime() {
	PlayerData.SevenActivityPopTime = CommonTools::Date2TimeList(TimeManager::GetCurDateTime());
}

}
