/*
 * Reads and writes the profile's counters, which are maps from an id to a number. Apart from the
 * fruit and old-gift updates, the public methods just choose a map, an id and a value, and leave
 * the work to the helpers here or to PlayerDB. Set overwrites and AddTo accumulates, so the helper
 * chosen decides what an update means.
 */
#include "player/profile/player_manager.h"

#include "data/tables/hero_rows.h"
#include "data/tables/table_manager.h"
#include "framework/va_dozavu.h"
#include "player/time/time_manager.h"
#include "player/tools/number_tools.h"

namespace Main {
namespace {

using Tally = Property<PlayerDB::Counts>;

int Set(Tally &tally, int id, int value) {
	return tally.Edit([=](PlayerDB::Counts &entries) { return entries[id] = value; });
}

// Asking about an unknown id stores a 0 under it, so even a question can change the save.
int GetOrCreate(Tally &tally, int id) {
	return tally->contains(id) ? tally->at(id) : Set(tally, id, 0);
}

// Since 0 asks for the sum, an entry stored under id 0 can't be read alone. The sum is kept in 64
// bits because two counts of 2000000000 already exceed an int.
int SumOrEntry(Tally &tally, int id) {
	if (id != 0)
		return GetOrCreate(tally, id);
	int64_t sum = 0;
	for (const auto &[key, count] : *tally)
		sum += count;
	return SaturateToInt(sum);
}

}

int PlayerManager::GetAcquiredItemsNum(int id) {
	return GetOrCreate(PlayerData.GetItmesNum, id);
}
int PlayerManager::GetCostItemsNum(int id) {
	return GetOrCreate(PlayerData.CostItemsNum, id);
}
int PlayerManager::GetGiftTimes(int giftId) {
	return GetOrCreate(PlayerData.GiftTimes, giftId);
}
int PlayerManager::GetExchangeTimes(int exId) {
	return GetOrCreate(PlayerData.ExchangeTimes, exId);
}
int PlayerManager::GetPayAdTimes(int type) {
	return GetOrCreate(PlayerData.PayAdTimes, type);
}

int PlayerManager::GetCollectTimes(int id) {
	return SumOrEntry(PlayerData.CollectResTimes, id);
}
int PlayerManager::GetOpenTreasureBox(int id) {
	return SumOrEntry(PlayerData.OpenTreasureBoxTimes, id);
}
int PlayerManager::GetHeroUpgradeTimes(int id) {
	return SumOrEntry(PlayerData.HeroUpgradeTimes, id);
}

int PlayerManager::GetActivityStartTime(ECommonActivityType actType) const {
	// CountOf leaves the map as it is and answers 0 for an activity without an entry.
	return PlayerDB::CountOf(PlayerData.ActivitStartTime, static_cast<int>(actType));
}

int PlayerManager::UpdateDailyRechage(int amount) {
	// Each day has its own entry: 6 and then 30 on the same day make 36.
	return PlayerDB::AddTo(PlayerData.DailyRechage, TimeManager::Today(), amount);
}

void PlayerManager::UpdateFruitComposeTimes(const PlayerDB::Counts &fruits) {
	// Counts by quality, not by fruit: two of one fruit and three of another, both of quality 4,
	// add 5 to entry 4. Ids that the table lacks are skipped.
	for (const auto &[id, count] : fruits)
		if (const auto *fruit = JXLite::VadoZavu::TableMgr().GetTableData<DivineTreeFruitCfg>(id))
			PlayerDB::AddTo(PlayerData.FruitComposeTimes, fruit->Quality, count);
}

int PlayerManager::UpdateGiftTimes(int giftId, int num) {
	return Set(PlayerData.GiftTimes, giftId, num);
}
int PlayerManager::UpdatePayAdTimes(int type, int num) {
	return Set(PlayerData.PayAdTimes, type, num);
}
int PlayerManager::UpdateExchangeTimes(int exId, int num) {
	return Set(PlayerData.ExchangeTimes, exId, num);
}

int PlayerManager::SetActivityStartTime(ECommonActivityType actType, int time) {
	return Set(PlayerData.ActivitStartTime, static_cast<int>(actType),
			   time == -1 ? static_cast<int>(TimeManager::GetCurSeconds()) : time);
}

void PlayerManager::UpdateOldGift(int giftID) {
	if (std::ranges::count(*PlayerData.OldGift, giftID) == 0)
		PlayerData.OldGift.Edit([giftID](auto &ids) { ids.push_back(giftID); });
}

}
