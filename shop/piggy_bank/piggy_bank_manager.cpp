/*
 * Works out the state of a piggy bank round from its saved start, its purchase time and its pig,
 * compared with the clock. No state is stored, so a round expires without anyone ending it. A
 * shortage of diamonds permits a new round, and starting one uses that permission up.
 */
#include "shop/piggy_bank/piggy_bank_manager.h"

#include "data/event_ids.h"
#include "data/player_system_unlock.h"
#include "data/records/local_data_manager.h"
#include "data/tables/shop_rows.h"
#include "data/tables/table_manager.h"
#include "framework/events/event_manager.h"
#include "framework/va_dozavu.h"
#include "player/time/time_tools.h"
#include "player/unlock/system_unlock_manager.h"

using JXLite::VadoZavu;

namespace Main {
namespace {

constexpr int SmallestPig = 1, LargestPig = 3;

}

PiggyBankManager::PiggyBankManager() : BaseManager(23), Data(VadoZavu::DBMgr().Load<PiggyBankData>()) {}

void PiggyBankManager::Init() {
	VadoZavu::EventMgr().AddListener(EventConfig::PiggyBank::Check, *this, &PiggyBankManager::OnCheck);
}

PiggyBankManager::Round PiggyBankManager::CheckCurActivityState() const {
	if (Data.StartTime->empty())
		return {};
	const DateTime now = TimeManager::GetCurDateTime(), midnight = std::chrono::floor<std::chrono::days>(now);
	// A purchase ends the round at once, whatever hours it had left.
	if (!Data.BuyTime->empty())
		return {PiggyBankState::Expired, CommonTools::TimeList2Date(Data.BuyTime) > midnight};
	const PiggyBankCfg *pig = CurrentCfg();
	// Without a row the round lasts 0 hours, so it counts as expired.
	const DateTime end = CommonTools::TimeList2Date(Data.StartTime) + std::chrono::hours(pig ? pig->ActivityTime : 0);
	if (pig && now < end)
		return {PiggyBankState::Ing, true, (end - now).count()};
	return {PiggyBankState::Expired, end > midnight};
}

const PiggyBankCfg *PiggyBankManager::CurrentCfg() const {
	return VadoZavu::TableMgr().GetTable<PiggyBankCfg>().Find(Data.CId);
}

int PiggyBankManager::CheckNextActivityCId() const {
	// An unbought pig 1 leads to 2, and 2 to 3. After 3, after a purchase or from an ID out of
	// range it starts again at 1.
	const bool grows = Data.BuyTime->empty() && Data.CId >= SmallestPig && Data.CId < LargestPig;
	return grows ? Data.CId + 1 : SmallestPig;
}

void PiggyBankManager::StartActivity() {
	Data.StartTime = CommonTools::Date2TimeList(TimeManager::GetCurDateTime());
	// Has to come before BuyTime is cleared, or a bought pig would be followed by a larger one
	// instead of the smallest.
	Data.CId = CheckNextActivityCId();
	Data.Schedul = 0;
	Data.BuyTime = std::vector<int>();
	Data.IsSimShowPop = false;
	Data.CanStart = false;
}

void PiggyBankManager::AddActivitySchedul(int layer) {
	Data.Schedul = std::min(Data.Schedul + layer, Full);
}

void PiggyBankManager::BuyActivity() {
	Data.BuyTime = CommonTools::Date2TimeList(TimeManager::GetCurDateTime());
}

// The player has run short of diamonds.
void PiggyBankManager::OnCheck() {
	// One round per date: while today's exists, running or over, the permission isn't given.
	if (!Data.CanStart && SystemUnlockManager::Ins().CheckSystemUnlock(SystemUnlockManager::Feature::PiggyBank) &&
		!CheckCurActivityState().todayExist)
		Data.CanStart = true;
}

}
