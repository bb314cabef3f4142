#pragma once

#include <map>
#include <optional>
#include <string>
#include <vector>

#include "data/records/purchases/shop_data.h"
#include "data/tables/hub_enums.h"
#include "framework/base_manager.h"

namespace Main {

struct HeroCfg;
struct ShopDayCfg;
struct ShopResourceCfg;

enum class BoxPayment { Advert = 1, Key = 2 };

// What a box can give, of one quality.
struct BoxPoolShow {
	int Quality = 0;
	bool IsS = false;
	std::string Name, Title;
	std::vector<const HeroCfg *> ShowList;
};

// What the shop keeps from day to day: today's goods and gifts, and for each treasure box the openings left, the wait
// for its advert and the count towards its sure rewards. Whoever calls it has checked and taken the price.
class ShopManager : public BaseManager<ShopManager> {
public:
	using BoxType = SystemDefine::TreasureBoxType;

	// Allowances of a day
	static constexpr int FreeClaims = 1, DiamondAdverts = 2, GoldAdverts = 3;

	ShopManager(); // needs the open database

	Main::ShopData &ShopData;

	void EnterScene(JXLite::BaseScene *) override;
	void OnDailyChange() override { ShopDataDailyReset(); }

	// Today's shelves
	const std::vector<DailyShopItem> &GetDailyShopGoods(EDailyShopType type) const;
	void BuyGoods(int index, EDailyShopType type); // only counts it; a slot that isn't there stays unmarked
	static std::vector<const ShopDayCfg *> GetShopTypes(EDailyShopType category); // one row for each slot, by chance
	static DailyShopItem CreateDailyShopGoods(const ShopDayCfg &row);
	static bool GetShopLockType(int shopType); // true: the player's rank may see it

	static std::vector<const ShopResourceCfg *> GetCfgByType(ShopResType type);
	static int GetGoldShopNum(); // of the free gold
	bool IsShowShopRedDot() const;

	// Treasure boxes (boxes/box_draws.cpp)
	static const ShopBoxCfg *GetCfgByBoxType(BoxType type) { return ShopData::GetCfgByBoxType(type); }
	int GetBoxTimes(BoxType type) const;						// openings left today; adverts take it below 0
	int GetKeyOpenings(const ShopBoxCfg &box) const;			// as many as both the keys and the day allow
	int64_t GetSecondsToAdvert(BoxType type) const;				// 0 or less: it can be watched
	int GetOpensToSure(BoxType type, size_t tier) const;		// its threshold less the count; 0 without such a tier
	std::map<int, BoxPoolShow> GetBoxPools(BoxType type) const; // by quality, or 100 for what shines

	void OpenTreasureBoxOnceNew(BoxType type, BoxPayment payment) { OpenBoxes(type, 1, payment, Draws::Granted); }
	void OpenTreasureBoxTenthNew(BoxType type, BoxPayment payment) { OpenBoxes(type, 10, payment, Draws::Granted); }

	std::optional<RewardShow> OpenTreasureBox(BoxType type); // one draw, not granted; nothing from an empty bag
	int GetPool(BoxType type, bool ignoreLeast) const;		 // the bag of the next draw
	void UpdateLeast(BoxType type, int rewardId);

	// Asleep: the game calls none of these.

	// These two grant only the fixed rewards. No button uses them.
	void OpenTreasureBoxOnce(BoxType type, BoxPayment payment) { OpenBoxes(type, 1, payment, Draws::OnlyShown); }
	void OpenTreasureBoxTenth(BoxType type, BoxPayment payment) { OpenBoxes(type, 10, payment, Draws::OnlyShown); }

private:
	enum class Draws { Granted, OnlyShown };

	void ShopDataDailyReset();
	void RepairAdBoxTiming();
	void UpdateBoxMultiLeastByCfg();
	void OpenBoxes(BoxType type, int times, BoxPayment payment, Draws draws);
	void CountOpening(const ShopBoxCfg &box, int times, BoxPayment payment, const std::vector<RewardShow> &drawn);
};

}
