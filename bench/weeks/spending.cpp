// What the keeper buys.
#include "bench/weeks/keeper.h"

#include "bench/weeks/prices.h"
#include "data/player_system_unlock.h"
#include "data/records/heroes/equip_system_data.h"
#include "data/records/heroes/technology_data.h"
#include "data/records/local_data_manager.h"
#include "data/records/purchases/shop_data.h"
#include "data/tables/hero_rows.h"
#include "data/tables/shop_rows.h"
#include "data/tables/table_manager.h"
#include "data/task_type.h"
#include "framework/va_dozavu.h"
#include "heroes/display/hero_tool.h"
#include "player/equipment/equip_costs.h"
#include "player/equipment/equip_role_manager.h"
#include "player/equipment/equip_system_manager.h"
#include "player/heroes/hero_system_manager.h"
#include "player/unlock/system_unlock_manager.h"
#include "shop/store/daily_shop_show.h"
#include "shop/store/shop_manager.h"
#include "tasks/rules/task_tool.h"

using namespace JXLite;
using namespace Main;

namespace weeks {
namespace {

// Shares of the measure of prices which a thing may cost.
constexpr double ForTheWeapon = 0.6, ForOtherPieces = 0.15, ForGoods = 0.4;
// The first is a reserve that neither goods nor chests may touch, so that tickets can still be
// paid for.
constexpr int DiamondsForTickets = 150, ChestPrice = 120;
constexpr int PacksInStock = 5; // who has so much of a thing buys no more

bool WouldRaise(const EquipData &piece) {
	// Asked before the price is looked up, since at() throws for a level that has no entry.
	if (!EquipTool::CheckEquipCanUpgrade(piece))
		return false;
	const bool isWeapon = piece.DressedIndex == static_cast<int>(Part::Weapon);
	// With a measure of 1000 the weapon may cost 600 and any other piece 150, or more if enough
	// gold is left over.
	return IsWorth(CountIn(EquipTool::GetUpgradeCost(*piece.Config()).at(piece.Lv), GameConfig::Gold),
				   isWeapon ? ForTheWeapon : ForOtherPieces);
}

// The place in the grid of a piece that is finer than the one that is worn.
std::optional<int> FinerPiece() {
	const auto worn = EquipRoleManager::Ins().GetAllEquipWithLocation();
	const auto spare = EquipSystemManager::Ins().GetAllEquips(true);
	// An empty part takes any piece, a worn one only a higher quality. Equal quality doesn't
	// count, or Equip would swap two pieces back and forth forever.
	const auto finer = std::ranges::find_if(spare, [&](const EquipData *piece) {
		const auto part = static_cast<Part>(piece->Config()->Body_part);
		return !worn.contains(part) || worn.at(part)->Config()->Quality < piece->Config()->Quality;
	});
	// Equip uses this as the row to tap in EquipWin/list, so GetAllEquips(true) must keep the
	// order of that list.
	return finer == spare.end() ? std::nullopt : std::optional<int>(finer - spare.begin());
}

bool HasPlenty(const RewardShow &pack) {
	// A pack may be named by a hero's id; then full progress decides instead of the number held.
	if (HeroSystemManager::Ins().GetHeroByCid(pack.Id))
		return HeroTool::GetHeroProgress(pack.Id).IsFull();
	// For a pack of 10 of a thing, 50 held are plenty.
	return Held(pack.Id) >= PacksInStock * pack.Number;
}

bool WouldBuy(const DailyShopItem &good) {
	const ShopDayCfg &row = *VadoZavu::TableMgr().GetTableData<ShopDayCfg>(good.ShopDayId);
	const int price = row.Price * good.Discount / DailyShopShow::FullPrice;
	// Free goods are left out because Pay throws when nothing was spent.
	if (good.Purchased >= row.ShopTimes || row.CurrencyType == DailyShopShow::Free)
		return false;
	// While the day's task of buying goods is open, even a thing held in plenty will do.
	if (HasPlenty(good.RewardShows.front()) && !OpenTask(TaskType::BuyShopGoods))
		return false;
	// Gold is judged by the measure, diamonds by the reserve alone: with 200 held, a price of 50
	// is the highest.
	return row.CurrencyType == DailyShopShow::ForGold ? IsWorth(price, ForGoods)
													  : Held(GameConfig::Diamond) - price >= DiamondsForTickets;
}

}

bool Keeper::Shop() {
	// False also when the tab can't be tapped; PlayUntil then comes back in its next round.
	if (!SystemUnlockManager::Ins().CheckSystemUnlock(SystemUnlockManager::Feature::Shop) || !Do("MainTagWin/btn1"))
		return false;
	const std::vector<DailyShopItem> &goods = ShopManager::Ins().GetDailyShopGoods(EDailyShopType::DailyShop);
	// The place in the data is the row in the window. WouldBuy is asked anew after each purchase,
	// as the stock and the purse have changed, and Pay throws if a tap cost nothing, so the loop
	// can't spin idly.
	for (size_t place = 0; place < goods.size(); ++place)
		while (WouldBuy(goods[place]))
			Pay({fmt::format("ShopWin/list_daily_goods/{}", place), "ShopPopWin/com_firm/btn_confirm"});
	// From 400 diamonds two chests are bought, which leaves 160; with 269 none is.
	while (Held(GameConfig::Diamond) - ChestPrice >= DiamondsForTickets)
		Pay({"ShopWin/chest_list/0", "ShopPopWin/com_box_pop/btn_confirm"});
	GoHome();
	return true;
}

void Keeper::BuyTickets() {
	Walk({"CityWin/Btn_Tickets"});
	// When the first button is grey the second is tried. Whether it worked isn't checked here:
	// HasTickets counts again.
	Do(_player.Find("GetTicketWin/btn_buy").IsGrey() ? "GetTicketWin/btn_buy2" : "GetTicketWin/btn_buy");
	GoHome();
}

void Keeper::Equip() {
	constexpr const char *slots[] = {"weapon", "top", "trouser", "shoe", "belt", "head"}; // by Part, from 1
	const auto isDue = [](const EquipData *piece) { return WouldRaise(*piece); };
	if (!_habits.knowsWardrobe && EquipSystemManager::Ins().GetDressedEquip().empty())
		return; // the guide's lesson ends with a piece that is worn
	// Without a finer piece or a due upgrade the window isn't opened at all.
	if (!FinerPiece() && std::ranges::none_of(EquipSystemManager::Ins().GetDressedEquip(), isDue))
		return;
	Walk({"MainTagWin/btn2"});
	// Looked up again after each change, because putting a piece on can shift the places in the
	// grid.
	while (const std::optional<int> place = FinerPiece())
		Walk({fmt::format("EquipWin/list/{}", *place), "EquipInfoWin/btn_equip"});
	// Read only after the swaps, so that gold goes into the pieces that stay on.
	for (const auto &[part, piece] : EquipRoleManager::Ins().GetAllEquipWithLocation()) {
		if (!WouldRaise(*piece))
			continue;
		Walk({fmt::format("EquipWin/lab_{}", slots[static_cast<int>(part) - 1])});
		// Each level changes both the price and the gold held, so the question is put before every
		// payment.
		while (WouldRaise(*piece))
			Pay({"EquipInfoWin/btn_upgrade"});
		// Closes the piece's window, so that the next slot can be reached.
		StepBack();
	}
	GoHome();
}

bool Keeper::CanLearn() const {
	const TechnologyData &talents = VadoZavu::DBMgr().Load<TechnologyData>();
	return SystemUnlockManager::Ins().CheckSystemUnlock(SystemUnlockManager::Feature::Power) &&
		   (talents.HasCanUnLockNormalTech() || talents.HasCanUnlockSpecialTech());
}

// The next big one may lie below the rows in view.
void Keeper::LearnTalents() {
	constexpr engine::Vec2 low{540, 1300}, high{540, 900};
	constexpr int mostDrags = 3;
	// Only drags are counted, not purchases: it may buy as long as something is lit, but gives up
	// after three drags.
	for (int drags = 0; CanLearn() && drags < mostDrags;) {
		const auto lit = _hands.InReach([](const Component &button) {
			return button.name.starts_with("btn_") && Hands::PageOf(&button, "reddot") == "on";
		});
		// A lit button whose tap fails counts as none, so it uses up a drag and can't hold the
		// loop. The first drag goes one way, the second and third the other, to bring up rows on
		// both sides.
		if (lit.empty() || !_hands.Tap(*lit.front()))
			++drags == 1 ? _hands.Drag(high, low) : _hands.Drag(low, high);
		else
			Pay({"TechnologyPopWin/btn_update"});
	}
	GoHome();
}

}
