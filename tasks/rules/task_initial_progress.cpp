// Where a new task begins: from the tallies of a lifetime or, for one that counts from midnight, from what they have
// gained since.
#include "data/task_type.h"
#include "tasks/rules/task_tool.h"

#include "data/records/heroes/hero_system_data.h"
#include "data/records/heroes/technology_data.h"
#include "data/records/local_data_manager.h"
#include "data/records/modes/past_wars_data.h"
#include "data/records/progress/intraday_data.h"
#include "data/records/progress/level_data.h"
#include "data/tables/task_rows.h"
#include "framework/va_dozavu.h"
#include "heroes/display/hero_tool.h"
#include "player/heroes/hero_system_manager.h"
#include "player/items/sim_data_manager.h"
#include "player/profile/player_manager.h"
#include "player/time/time_tools.h"
#include "player/tools/number_tools.h"

using namespace JXLite;

namespace Main::TaskTool {
namespace {

// Adds up the counts whose key `isWanted` accepts; the sum stops at the limit of int instead of
// wrapping.
template <class Wanted> int Sum(const PlayerDB::Counts &counts, Wanted isWanted) {
	int sum = 0;
	for (const auto &[key, count] : counts)
		sum = SaturatingAdd(sum, isWanted(key) ? count : 0);
	return sum;
}

// Never below 1, also when no hero is unlocked.
int BestHeroLevel() {
	int best = 1;
	for (const HeroData *hero : HeroSystemManager::Ins().GetAllUnlockedHeros())
		best = std::max<int>(best, hero->Lv);
	return best;
}

int TalentsLearnt() {
	const TechnologyData &talents = VadoZavu::DBMgr().Load<TechnologyData>();
	return static_cast<int>(talents.UnLockNormalTechs->size() + talents.UnLockSpecialTechs->size());
}

// Counts the days from `firstDay` on whose amount reaches the need. A need of 0 is raised to 1, so
// a day without any payment never counts: for amounts of 0, 6 and 30 a need of 0 gives 2 days, and
// a need of 10 gives 1.
int DaysWithEnough(const PlayerDB::Counts &amounts, int firstDay, int needAmount) {
	return static_cast<int>(std::ranges::count_if(
		amounts, [&](const auto &day) { return day.first >= firstDay && day.second >= std::max(needAmount, 1); }));
}

}

// The count is not capped at the goal; CreateTask does that and decides from it whether the task
// begins completed. An empty answer leaves the new task open at zero.
std::optional<int> InitialCount(const TaskCfg &task) {
	const PlayerDB &ever = PlayerManager::Ins().PlayerData;
	const IntradayData &midnight = PlayerManager::Ins().IntradayData;
	const LevelData &campaign = SimDataManager::Ins().LevelDB();
	const int first = Parameter(task, 0), second = Parameter(task, 1);
	const bool isOfToday = task.RefreshType == static_cast<int>(SystemDefine::TaskDefine::TaskInitType::Intraday);

	// For a task of today the tally at midnight is taken off: 57 kills in all and 50 at midnight
	// give 7. Other tasks get the full 57.
	const auto since = [&](int now, int atMidnight) { return now - (isOfToday ? atMidnight : 0); };
	// Both tallies have to go through the same filter, or the difference would mix different
	// things.
	const auto sumSince = [&](const PlayerDB::Counts &now, const PlayerDB::Counts &atMidnight, auto isWanted) {
		return since(Sum(now, isWanted), Sum(atMidnight, isWanted));
	};
	const auto spent = [&](int item) {
		return sumSince(ever.CostItemsNum, midnight.CostItemsNum, [&](int id) { return id == item; });
	};
	// For the tallies that are kept by quality: the second parameter is the lowest quality that
	// counts.
	const auto fineEnough = [&](int quality) { return quality >= second; };

	using enum TaskType;
	// clang-format off
	switch (KindOf(task)) { // no default: the compiler names a kind that is forgotten here
		// A comparison becomes 1 or 0 here, as in the other goals that are simply met or not.
		case Level:               return campaign.CurrentLevel > first;
		// Being past the level is enough whatever the layer; on the level itself the best layer
		// decides. For level 5 and layer 10, level 6 counts at once, and level 5 from layer 10 on.
		case LevelLayer:          return campaign.CurrentLevel > first || (campaign.CurrentLevel == first && campaign.MaxLayer >= second);
		// Only a task for heroes of any camp starts from the best level reached. One for a single
		// camp starts at 1 and learns its level from the upgrade events.
		case HeroUpgrade:         return first == 0 ? BestHeroLevel() : 1;
		case GetItems:            return sumSince(ever.GetItmesNum, midnight.GetItemsNum, [&](int id) { return id == first; });
		case PowerUpgrade:        return since(TalentsLearnt(), midnight.TalentCount);
		case Challenge:           return since(ever.CompleteTimes, midnight.CompleteTimes);
		case BuyShopGoods:        return since(ever.BuyShopGoogdsTimes, midnight.BuyShopGoodsTimes);
		case OpenTreasureBox:     return sumSince(ever.OpenTreasureBoxTimes, midnight.OpenTreasureBoxTimes,
		                                          [&](int box) { return CountsBox(second, box); });
		case GoldCost:            return spent(GameConfig::Gold);
		case DiamondCost:         return spent(GameConfig::Diamond);
		case ConsumeTicket:       return spent(GameConfig::Ticket);
		case KillMonster:         return since(ever.KillMonsterNum, midnight.KillMonsterNum);
		case Login:               return since(ever.LoginDays, midnight.LoginDays);
		case WatchAdvertisement:  return since(ever.WatchAdvertisementTimes, midnight.WatchAdvertisementTimes);
		// The tally is kept by camp, and 0 as the second parameter takes them all.
		case HeroUpgradeTimes:    return sumSince(ever.HeroUpgradeTimes, midnight.HeroUpgradeTimes,
		                                          [&](int camp) { return second == 0 || camp == second; });
		case DailyChallenge:      return since(ever.DailyChallengeTimes, midnight.DailyChallengeTimes);
		case PastWars:            return VadoZavu::DBMgr().Load<PastWarsData>().GetWarIndex(first) >= second;
		case Recharge:            return since(ever.RechageAmount, midnight.Recharge);
		case AllPeriodTask:       return first == 1; // the day's log-in is done before this task exists
		// Looks from today on, so payments of earlier days don't help a new task.
		case CumulativeRechargeDays: return DaysWithEnough(ever.DailyRechage, TimeManager::Today(), first);
		case Patrol:              return since(ever.PatrolTimes, midnight.PatrolTimes);
		case CumulativeHeroLevel: return HeroTool::GetCumulativeHeroLevel(first);
		case FruitCompose:        return sumSince(ever.FruitComposeTimes, midnight.FruitComposeTimes, fineEnough);
		case HeroCompose:         return sumSince(ever.HeroComposeTimes, midnight.HeroComposeTimes, fineEnough);
		case HeroCombine:         return since(ever.HeroCombineTimes, midnight.HeroCombineTimes);
		case ActivateTree: case FruitAttach: return std::nullopt;
	}
	// clang-format on
	return std::nullopt; // a kind that this version doesn't know
}

// Answers the whole number of days since the unlock, not a gain. It works on a copy of the tally
// with `recharge` added to today, so the profile stays untouched; a recharge that is already in
// the profile would be counted twice.
int GetCumulativeRechargeDays(int needAmount, int recharge) {
	const PlayerDB &profile = PlayerManager::Ins().PlayerData;
	PlayerDB::Counts amounts = profile.DailyRechage;
	// The index creates today's entry at zero if nothing was paid yet.
	int &today = amounts[TimeManager::Today()];
	today = SaturatingAdd(today, recharge);
	// Without an unlock time the count begins today.
	const DateTime start = profile.SevenUnlockTime->empty() ? TimeManager::GetCurDateTime()
															: CommonTools::TimeList2Date(profile.SevenUnlockTime);
	// The division drops the hours, so the day of the unlock counts as a whole: with 86400 seconds
	// to a day, 1000000 seconds fall on day 11.
	return DaysWithEnough(amounts, static_cast<int>(start.time_since_epoch().count() / SecondsPerDay), needAmount);
}

}
