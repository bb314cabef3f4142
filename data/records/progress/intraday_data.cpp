#include "data/records/progress/intraday_data.h"

#include "data/records/heroes/technology_data.h"
#include "data/records/local_data_manager.h"
#include "framework/va_dozavu.h"
#include "heroes/display/hero_tool.h"
#include "player/heroes/hero_system_manager.h"
#include "player/profile/player_db.h"

#include <algorithm>

using namespace JXLite;

namespace Main {

void IntradayData::ResetData() {
	const PlayerDB &profile = VadoZavu::DBMgr().Load<PlayerDB>();
	const TechnologyData &technology = VadoZavu::DBMgr().Load<TechnologyData>();
	GetItemsNum = profile.GetItmesNum;
	TalentCount = static_cast<int>(technology.UnLockNormalTechs->size() + technology.UnLockSpecialTechs->size());
	CompleteTimes = profile.CompleteTimes;
	BuyShopGoodsTimes = profile.BuyShopGoogdsTimes;
	OpenTreasureBoxTimes = profile.OpenTreasureBoxTimes;
	KillMonsterNum = profile.KillMonsterNum;
	LoginDays = profile.LoginDays - 1; // today's log-in counts for today
	WatchAdvertisementTimes = profile.WatchAdvertisementTimes;
	HeroUpgradeTimes = profile.HeroUpgradeTimes;
	const std::vector<const HeroData *> heroes = HeroSystemManager::Ins().GetAllUnlockedHeros();
	NoHeroCouldRise =
		!heroes.empty() && std::ranges::none_of(heroes, [](auto *hero) { return HeroTool::NextStep(*hero); });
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
