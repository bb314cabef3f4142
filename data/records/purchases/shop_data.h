#pragma once

#include "data/records/data_block.h"
#include "data/records/db_name_config.h"
#include "data/records/reward_show.h"
#include "data/tables/hub_enums.h"

#include <chrono>
#include <optional>

namespace Main {

struct ShopBoxCfg;

// One slot of the day's goods or gifts.
struct DailyShopItem {
	int ShopDayId = 0; // its row of ShopDayCfg
	std::vector<RewardShow> RewardShows;
	int Discount = 0; // tenths of the price that are paid
	int Purchased = 0;
};
BOOST_DESCRIBE_STRUCT(DailyShopItem, (), (ShopDayId, RewardShows, Discount, Purchased))

// The shop's boxes, and what it offers today. The three maps go by SystemDefine::TreasureBoxType, and know only the
// types that the box table has.
class ShopData : public DataBlock {
public:
	ShopData();

	Property<OrderedMap<int, int>> BoxTimes{*this, "BoxTimes"}; // purchases left
	// Openings since each sure reward of ShopBoxCfg::BoxRewardLast
	Property<OrderedMap<int, std::vector<int>>> BoxMultiLeast{*this, "BoxMultiLeast"};
	Property<int> DayOfYear{*this, "DayOfYear", -1};						  // only saves still have it
	Property<OrderedMap<int, std::string>> AdBoxTiming{*this, "AdBoxTiming"}; // from when an advert opens it
	Property<std::vector<DailyShopItem>> DailyShopGoods{*this, "DailyShopGoods"};
	Property<std::vector<DailyShopItem>> DailyShopGifts{*this, "DailyShopGifts"};

	static const ShopBoxCfg *GetCfgByBoxType(SystemDefine::TreasureBoxType type);
	static std::vector<const ShopBoxCfg *> AllBoxes();
	static size_t SureRewardCount(const ShopBoxCfg &box);
	static std::optional<std::chrono::sys_seconds> ReadTime(const std::string &text);
	static std::string TimeText(std::chrono::sys_seconds time); // as AdBoxTiming has it: "12/20/2026 05:37:24"
	static std::string FirstAdTiming(const ShopBoxCfg &box);	// now, or ten years on when no advert opens it

	void AddBox(const ShopBoxCfg &box); // as for a new player
	void UpdateAllGoods(std::vector<DailyShopItem> goodsList, EDailyShopType type);
	const std::vector<DailyShopItem> &UpdateGoods(int index, DailyShopItem goods, EDailyShopType type);

	// Asleep: the game calls none of these.
	void AddGoods(DailyShopItem goods, EDailyShopType type);

private:
	Property<std::vector<DailyShopItem>> &Goods(EDailyShopType type);
};

}
