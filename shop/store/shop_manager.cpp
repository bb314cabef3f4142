#include "shop/store/shop_manager.h"

#include "data/records/local_data_manager.h"
#include "data/tables/shop_rows.h"
#include "data/tables/table_manager.h"
#include "framework/jxlite_log.h"
#include "framework/va_dozavu.h"
#include "player/items/sim_data_manager.h"
#include "player/profile/player_manager.h"
#include "player/profile/rank_tool.h"
#include "player/rewards/reward_tools.h"
#include "shop/store/daily_shop_show.h"

using namespace JXLite;

namespace Main {
namespace {

template <class Row> const Row *PickByProbability(const std::vector<const Row *> &rows) {
	if (rows.size() < 2)
		return rows.empty() ? nullptr : rows.front();
	std::vector<int> weights;
	for (const Row *row : rows)
		weights.push_back(row->Probability);
	return rows[CommonTools::WeightRandom(weights)];
}

int RollDiscount() {
	std::vector<const ShopDiscountCfg *> rows;
	for (const ShopDiscountCfg &row : VadoZavu::TableMgr().GetTable<ShopDiscountCfg>())
		rows.push_back(&row);
	const ShopDiscountCfg *picked = PickByProbability(rows);
	return picked ? picked->DiscountNum : DailyShopShow::FullPrice;
}

}

ShopManager::ShopManager() : BaseManager(6), ShopData(VadoZavu::DBMgr().Load<Main::ShopData>()) {
	RepairAdBoxTiming();
	UpdateBoxMultiLeastByCfg();
}

// A new player's first day, which no change of day announces.
void ShopManager::EnterScene(BaseScene *) {
	if (ShopData.DailyShopGoods->empty() && ShopData.DailyShopGifts->empty())
		ShopDataDailyReset();
}

void ShopManager::ShopDataDailyReset() {
	for (const EDailyShopType type : {EDailyShopType::DailyShop, EDailyShopType::DailyGift}) {
		std::vector<DailyShopItem> slots;
		for (const ShopDayCfg *row : GetShopTypes(type))
			slots.push_back(CreateDailyShopGoods(*row));
		ShopData.UpdateAllGoods(std::move(slots), type);
	}
	for (const ShopBoxCfg *box : ShopData::AllBoxes())
		ShopData.BoxTimes.Edit([&](auto &times) { times[box->BoxType] = box->BuyTimes; });
}

const std::vector<DailyShopItem> &ShopManager::GetDailyShopGoods(EDailyShopType type) const {
	return type == EDailyShopType::DailyShop ? *ShopData.DailyShopGoods : *ShopData.DailyShopGifts;
}

void ShopManager::BuyGoods(int index, EDailyShopType type) {
	if (const std::vector<DailyShopItem> &slots = GetDailyShopGoods(type); index >= 0 && index < std::ssize(slots)) {
		DailyShopItem slot = slots[index];
		++slot.Purchased;
		ShopData.UpdateGoods(index, std::move(slot), type);
	}
	PlayerManager::Ins().PlayerData.BuyShopGoogdsTimes += 1;
}

std::vector<const ShopDayCfg *> ShopManager::GetShopTypes(EDailyShopType category) {
	engine::OrderedMap<int, std::vector<const ShopDayCfg *>> variants; // of each slot, those of the highest level
	for (const ShopDayCfg &row : VadoZavu::TableMgr().GetTable<ShopDayCfg>()) {
		if (row.ShopCategory != static_cast<int>(category) || !GetShopLockType(row.ShopType))
			continue;
		std::vector<const ShopDayCfg *> &best = variants[row.ShopID];
		if (best.empty() || row.ShopLv > best.front()->ShopLv)
			best = {&row};
		else if (row.ShopLv == best.front()->ShopLv)
			best.push_back(&row);
	}
	std::vector<const ShopDayCfg *> chosen;
	for (const auto &[slot, rows] : variants)
		chosen.push_back(PickByProbability(rows));
	return chosen;
}

DailyShopItem ShopManager::CreateDailyShopGoods(const ShopDayCfg &row) {
	return {.ShopDayId = row.ID,
			.RewardShows = RewardTools::GetRewardsByBagIDNew(row.ShopGoods, "", 1, false, true),
			.Discount = row.Discount != 0 ? row.Discount : RollDiscount()};
}

bool ShopManager::GetShopLockType(int shopType) {
	return std::max(RankTool::GetRankPre(), 0) >= shopType;
}

std::vector<const ShopResourceCfg *> ShopManager::GetCfgByType(ShopResType type) {
	std::vector<const ShopResourceCfg *> rows;
	for (const ShopResourceCfg &row : VadoZavu::TableMgr().GetTable<ShopResourceCfg>())
		if (row.ShopType == static_cast<int>(type) && row.ResourceNum.size() >= 2)
			rows.push_back(&row);
	return rows;
}

int ShopManager::GetGoldShopNum() {
	for (const ShopResourceCfg *row : GetCfgByType(ShopResType::Gold))
		if (row->ResourceType == static_cast<int>(ShopPriceKind::Free))
			return row->ResourceNum[1];
	JXLiteLog::LogError("ShopResourceCfg == null");
	return 0;
}

bool ShopManager::IsShowShopRedDot() const {
	const PlayerDB &player = PlayerManager::Ins().PlayerData;
	const auto opensByKey = [this](const ShopBoxCfg &box) { return GetKeyOpenings(box) > 0; };
	return player.AdDimondTimes < DiamondAdverts || player.FreeDimondTimes < FreeClaims ||
		   player.FreeGoldTimes < FreeClaims || GetSecondsToAdvert(BoxType::Merge_Superior) < 0 ||
		   GetSecondsToAdvert(BoxType::Merge_Normal) < 0 ||
		   std::ranges::any_of(VadoZavu::TableMgr().GetTable<ShopBoxCfg>(), opensByKey);
}

}
