/*
 * Sets up the shop's boxes from their table and keeps the day's goods and gifts. A new record gets
 * an entry in each of the three box maps for every listed type that has a row. Advert times are
 * stored as text, so TimeText and ReadTime must agree on one layout.
 */
#include "data/records/purchases/shop_data.h"

#include "data/tables/shop_rows.h"
#include "data/tables/table_manager.h"
#include "framework/va_dozavu.h"
#include "player/time/time_tools.h"

#include <cstdio>

namespace Main {
namespace {

using SystemDefine::TreasureBoxType;
using enum TreasureBoxType;

// AllBoxes follows this order, not the table's, and a type left out here gets no entries in a new
// record.
constexpr TreasureBoxType AllBoxTypes[] = {Any,	  Normal, Superior, Pet,	 SuperiorPet,	 DEF,		  ATK, DEF_S,
										   ATK_S, DEF_N,  ATK_N,	Merge_S, Merge_Superior, Merge_Normal};
constexpr int NoAdvert = -1; // ShopBoxCfg::ADCD

std::chrono::sys_seconds TenYearsAfter(std::chrono::sys_seconds time) {
	using namespace std::chrono;
	// Splits off the time of day, so that the calendar step moves only the date. From 29 February
	// 2024 the year 2034 has no such day, so the last of that month, the 28th, is taken.
	const sys_days day = floor<days>(time);
	const year_month_day date = year_month_day(day) + years(10);
	return (date.ok() ? sys_days(date) : sys_days(date.year() / date.month() / last)) + (time - day);
}

}

ShopData::ShopData() : DataBlock(DBNameConfig::ShopDBName) {
	for (const ShopBoxCfg *box : AllBoxes())
		AddBox(*box);
}

// Boxes

void ShopData::AddBox(const ShopBoxCfg &box) {
	BoxTimes.Edit([&](auto &times) { times[box.BoxType] = box.BuyTimes; });
	AdBoxTiming.Edit([&](auto &timings) { timings[box.BoxType] = FirstAdTiming(box); });
	// Resizing gives a new entry zeros but keeps the counters of an existing one, whereas
	// purchases and advert time start over.
	BoxMultiLeast.Edit([&](auto &counters) { counters[box.BoxType].resize(SureRewardCount(box)); });
}

std::vector<const ShopBoxCfg *> ShopData::AllBoxes() {
	std::vector<const ShopBoxCfg *> boxes;
	for (const TreasureBoxType type : AllBoxTypes)
		if (const ShopBoxCfg *box = GetCfgByBoxType(type))
			boxes.push_back(box);
	return boxes;
}

size_t ShopData::SureRewardCount(const ShopBoxCfg &box) {
	// The first row decides for all: with fewer than two numbers in it no reward is counted;
	// otherwise each row counts, so three rows give three counters.
	return !box.BoxRewardLast.empty() && box.BoxRewardLast.front().size() >= 2 ? box.BoxRewardLast.size() : 0;
}

const ShopBoxCfg *ShopData::GetCfgByBoxType(TreasureBoxType type) {
	for (const ShopBoxCfg &box : JXLite::VadoZavu::TableMgr().GetTable<ShopBoxCfg>())
		if (box.BoxType == static_cast<int>(type))
			return &box;
	return nullptr;
}

std::string ShopData::TimeText(std::chrono::sys_seconds time) {
	const std::vector<int> parts = CommonTools::Date2TimeList(time); // the year first
	return fmt::format("{:02}/{:02}/{:04} {:02}:{:02}:{:02}", parts[1], parts[2], parts[0], parts[3], parts[4],
					   parts[5]);
}

std::optional<std::chrono::sys_seconds> ShopData::ReadTime(const std::string &text) {
	using namespace std::chrono;
	unsigned m = 0, d = 0, y = 0, h = 0, min = 0, s = 0;
	// All six numbers are required: a date without a time yields only three and is refused.
	if (std::sscanf(text.c_str(), "%2u/%2u/%4u %2u:%2u:%2u", &m, &d, &y, &h, &min, &s) != 6)
		return std::nullopt;
	// The pattern alone would let 02/30 through; the calendar check catches it.
	const year_month_day date(year(static_cast<int>(y)), month{m}, day{d});
	if (!date.ok() || h > 23 || min > 59 || s > 59)
		return std::nullopt;
	return sys_days(date) + hours(h) + minutes(min) + seconds(s);
}

std::string ShopData::FirstAdTiming(const ShopBoxCfg &box) {
	const DateTime now = TimeManager::GetCurDateTime();
	return TimeText(box.ADCD == NoAdvert ? TenYearsAfter(now) : now);
}

// The day's goods and gifts

Property<std::vector<DailyShopItem>> &ShopData::Goods(EDailyShopType type) {
	// Any type other than DailyGift lands in the goods.
	return type == EDailyShopType::DailyGift ? DailyShopGifts : DailyShopGoods;
}

void ShopData::UpdateAllGoods(std::vector<DailyShopItem> goodsList, EDailyShopType type) {
	Goods(type) = std::move(goodsList);
}

const std::vector<DailyShopItem> &ShopData::UpdateGoods(int index, DailyShopItem goods, EDailyShopType type) {
	// An index outside the list drops the new item, and the list comes back unchanged; it never
	// grows here.
	if (index >= 0 && index < std::ssize(*Goods(type)))
		Goods(type).Edit([&](auto &slots) { slots[index] = std::move(goods); });
	return Goods(type);
}

void ShopData::AddGoods(DailyShopItem goods, EDailyShopType type) {
	Goods(type).Edit([&](auto &slots) { slots.push_back(std::move(goods)); });
}

}
