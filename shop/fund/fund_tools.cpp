#include "shop/fund/fund_tools.h"

#include "data/game_config.h"
#include "data/records/local_data_manager.h"
#include "data/records/progress/level_data.h"
#include "data/tables/shop_rows.h"
#include "data/tables/table_manager.h"
#include "framework/va_dozavu.h"
#include "player/profile/player_manager.h"
#include "services/payments/order_ext_data.h"
#include "shop/offers/offer_tools.h"

using JXLite::VadoZavu;
using Main::SystemDefine::FundLevel;

namespace Main::FundTools {

int GetCurPassLv() {
	return VadoZavu::DBMgr().Load<LevelData>().CurrentLevel - 1;
}

std::vector<const ActivityFundCfg *> GetFundConfig(int type) {
	std::vector<const ActivityFundCfg *> rows;
	for (const ActivityFundCfg &row : VadoZavu::TableMgr().GetTable<ActivityFundCfg>())
		if (row.Type == type)
			rows.push_back(&row);
	return rows;
}

std::vector<int> GetConfigType() {
	std::vector<int> types;
	for (const ActivityFundCfg &row : VadoZavu::TableMgr().GetTable<ActivityFundCfg>())
		if (std::ranges::count(types, row.Type) == 0)
			types.push_back(row.Type);
	return types;
}

std::vector<int> GetUnlockConfigType() {
	std::vector<int> types = GetConfigType();
	std::erase_if(
		types, [](int type) { return PlayerManager::Ins().CheckFundBtnState(type) == SystemDefine::BtnState::Lock; });
	return types;
}

bool IsFuncLock(int type, FundLevel level) {
	return level != FundLevel::FundFree && !PlayerManager::Ins().CheckFundBuy(type, level);
}

FundState GetState(const ActivityFundCfg &row, FundLevel level) {
	if (row.ID > GetCurPassLv() || IsFuncLock(row.Type, level))
		return FundState::Lock;
	const auto &taken = *PlayerManager::Ins().PlayerData.AllFundReceive;
	const bool isTaken = taken.contains(row.Type) && taken.at(row.Type).contains(row.ID) &&
						 std::ranges::count(taken.at(row.Type).at(row.ID), static_cast<int>(level)) > 0;
	return isTaken ? FundState::Received : FundState::CanReceive;
}

int GetFundPriceId(int type, FundLevel level) {
	return type * 1000 + static_cast<int>(level);
}

bool Delivery(const OrderExtData &good) {
	int priceId = good.Number().value_or(0);
	if (!good.Pays(priceId))
		return false;
	// Older versions sold the first fund under other numbers.
	if (priceId == GameConfig::Purchase::FundBaseMoneyId)
		priceId = GetFundPriceId(1, FundLevel::FundBase);
	if (priceId == GameConfig::Purchase::FundPremiumMoneyId)
		priceId = GetFundPriceId(1, FundLevel::FundPremium);

	for (const int type : GetConfigType())
		for (const FundLevel level : {FundLevel::FundBase, FundLevel::FundPremium})
			if (priceId == GetFundPriceId(type, level)) {
				PlayerManager::Ins().BuyFund(type, level);
				OfferTools::RefreshCityOffers();
				return true;
			}
	return false;
}

}
