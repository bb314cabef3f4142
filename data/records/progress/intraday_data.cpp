/*
 * Copies the profile's running totals into this record in one pass, so they all belong to the same
 * moment. Where no total exists the value is worked out on the spot: technologies are counted from
 * their two lists, and a flag records whether any unlocked hero could be raised.
 */
#include "data/records/progress/intraday_data.h"

#include "data/game_config.h"
#include "data/global_keys.h"
#include "data/records/heroes/technology_data.h"
#include "data/records/local_data_manager.h"
#include "data/tables/hero_rows.h"
#include "framework/va_dozavu.h"
#include "heroes/display/hero_tool.h"
#include "player/data_manager.h"
#include "player/equipment/equip_costs.h"
#include "player/heroes/hero_system_manager.h"
#include "player/items/sim_data_manager.h"
#include "player/profile/player_db.h"

#include <algorithm>

using namespace JXLite;

namespace Main {
namespace {

// With the cards and things that are there, and a day's gold.
bool CanRiseToday(const HeroData &hero) {
	// Without a next step the answer is false, whatever the player holds.
	const EquipLvCfg *step = HeroTool::NextStep(hero);
	return step && hero.CardNum >= step->UpUseCard &&
		   std::ranges::all_of(EquipTool::ItemsOf(*step), [](const ItemsStruct &cost) {
			   // Only gold gets the day's allowance: with 300 held and 500 a day, a cost of 800
			   // passes. Anything else must already be there in full.
			   const int gain = cost.Id == GameConfig::Gold ? GlobalInt(GameConfig::GlobalConfig::DayGold) : 0;
			   return SimDataManager::Ins().GetResItemNum(cost.Id) + gain >= cost.Num;
		   });
}

}

void IntradayData::ResetData() {
	const PlayerDB &profile = VadoZavu::DBMgr().Load<PlayerDB>();
	const TechnologyData &technology = VadoZavu::DBMgr().Load<TechnologyData>();
	GetItemsNum = profile.GetItmesNum;
	TalentCount = static_cast<int>(technology.UnLockNormalTechs->size() + technology.UnLockSpecialTechs->size());
	CompleteTimes = profile.CompleteTimes;
	BuyShopGoodsTimes = profile.BuyShopGoogdsTimes;
	OpenTreasureBoxTimes = profile.OpenTreasureBoxTimes;
	KillMonsterNum = profile.KillMonsterNum;
	// If the profile shows 8, 7 is kept, and the day starts with a difference of 1.
	LoginDays = profile.LoginDays - 1; // today's log-in counts for today
	WatchAdvertisementTimes = profile.WatchAdvertisementTimes;
	HeroUpgradeTimes = profile.HeroUpgradeTimes;
	const std::vector<const HeroData *> heroes = HeroSystemManager::Ins().GetAllUnlockedHeros();
	// none_of is true for an empty list, so a player without heroes needs the extra check to get
	// false.
	NoHeroCouldRise = !heroes.empty() && std::ranges::none_of(heroes, [](auto *hero) { return CanRiseToday(*hero); });
	GetMainLevelBoxTimes = 0;
	DailyChallengeTimes = profile.DailyChallengeTimes;
	PatrolTimes = profile.PatrolTimes;
	HeroCombineTimes = profile.HeroCombineTimes;
	CostItemsNum = profile.CostItemsNum;
	Recharge = profile.RechageAmount;
	FruitComposeTimes = profile.FruitComposeTimes;
	HeroComposeTimes = profile.HeroComposeTimes;
}

}
