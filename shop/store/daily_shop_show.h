#pragma once

#include "data/game_config.h"
#include "data/items_struct.h"
#include "data/records/reward_show.h"

namespace Main {

// Something on a shelf, as its cell and the question before buying show it.
struct DailyShopShow {
	static constexpr int FullPrice = 10;
	static constexpr int Free = 0, ForGold = 1, ForDiamonds = 2;

	Main::RewardShow RewardShow;
	int Discount = FullPrice; // tenths of the price that are paid
	int CurrencyType = ForDiamonds;
	int Price = 0; // of a daily gift: its row of MoneyTemplateCfg
	int ResiduesTimes = 0, LimitTimes = 0;
	int Index = 0; // in today's list

	ItemsStruct Cost() const {
		return {CurrencyType == ForGold ? GameConfig::Gold : GameConfig::Diamond, Price * Discount / FullPrice};
	}
};

}
