#include "shop/gift_packs/gift_pack_tool.h"

#include "data/records/progress/level_data.h"
#include "data/tables/shop_rows.h"
#include "data/tables/table_manager.h"
#include "framework/va_dozavu.h"
#include "player/items/sim_data_manager.h"
#include "player/profile/player_manager.h"

#include <algorithm>

namespace Main::GiftPackTool {
namespace {

constexpr int NeedsCampaign = 1;				   // UnlockConditonType
constexpr int AfterRefreshes = 1, AfterLevels = 2; // the first number of a pair of LoopUp

Rows RowsOf(int part) {
	Rows rows;
	for (const ShopGiftPackCfg &row : JXLite::VadoZavu::TableMgr().GetTable<ShopGiftPackCfg>())
		if (row.Part == part)
			rows.push_back(&row);
	return rows;
}

int PassedLevels() {
	return SimDataManager::Ins().LevelDB().CurrentLevel - 1;
}

bool IsLoopOpen(const ShopGiftPackCfg &row) {
	const int refreshes = PlayerManager::Ins().PlayerData.GetGiftPackRefreshCount(row.Part);
	return std::ranges::none_of(row.LoopUp, [&](const std::vector<int> &need) {
		return need.size() >= 2 && ((need[0] == AfterRefreshes && refreshes < need[1]) ||
									(need[0] == AfterLevels && PassedLevels() < need[1]));
	});
}

}

std::vector<GiftStruct> GetGiftCfg(int giftType, bool sortResidueNum, bool sortStall) {
	return GetGiftCfg(RowsOf(giftType), sortResidueNum, sortStall);
}

std::vector<GiftStruct> GetGiftCfg(const Rows &rows, bool sortResidueNum, bool sortStall) {
	std::vector<GiftStruct> gifts;
	for (const ShopGiftPackCfg *row : rows)
		gifts.push_back({.Id = row->ID,
						 .Config = row,
						 .ResidueNum = row->LimitNum - PlayerManager::Ins().GetGiftTimes(row->ID),
						 .RwdDic = RewardTools::CalDropByBagIDNew(row->Reward)});
	if (sortResidueNum)
		std::ranges::stable_partition(gifts, [](const GiftStruct &gift) { return gift.ResidueNum > 0; });
	if (sortStall)
		std::ranges::stable_sort(gifts, {}, [](const GiftStruct &gift) { return gift.Config->Stall; });
	return gifts;
}

std::vector<GiftStruct> GetEnableGiftsByType() {
	std::vector<GiftStruct> gifts = GetGiftCfg(static_cast<int>(CommonDefine::EGiftType::ChapterGift), true, true);
	std::erase_if(gifts, [](const GiftStruct &gift) { return gift.ResidueNum <= 0 || !CheckGiftLock(*gift.Config); });
	return gifts;
}

Rows GetGiftPackCfgs(int part, int loop) {
	Rows rows = RowsOf(part);
	std::erase_if(rows, [loop](const ShopGiftPackCfg *row) { return row->Loop != loop; });
	return rows;
}

void GiftTimesReset(int part, int loop) {
	for (const ShopGiftPackCfg *row : GetGiftPackCfgs(part, loop))
		PlayerManager::Ins().UpdateGiftTimes(row->ID, 0);
}

int GetShopGiftPackMaxLoop(int part) {
	int highest = 0;
	for (const ShopGiftPackCfg *row : RowsOf(part))
		if (IsLoopOpen(*row))
			highest = std::max(highest, row->Loop);
	return highest;
}

bool CheckGiftLock(const ShopGiftPackCfg &row) {
	return row.UnlockConditonType != NeedsCampaign || PassedLevels() >= row.ConditonPara;
}

}
