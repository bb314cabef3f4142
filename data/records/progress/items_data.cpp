/*
 * Holds item counts as shifted numbers: what is written goes through Encrypt, what is read through
 * Decrypt. A new record is the exception, as its constructor enters plain counts, so
 * ConvertItemsDic has to run before the first read. Adding and taking both end in Change, which
 * also reports diamond changes that carry a reason.
 */
#include "data/records/progress/items_data.h"

#include "data/records/db_name_config.h"
#include "data/tables/shared_rows.h"
#include "data/tables/table_manager.h"
#include "framework/jxlite_log.h"
#include "framework/va_dozavu.h"
#include "player/items/sim_data_manager.h"

#include <algorithm>

using namespace JXLite;

namespace JXLite::EncryptUtils {

int64_t Encrypt(int64_t count) {
	// 5 is stored as 20. Clamping comes before the shift, so even the largest count, 536870911, is
	// stored as 2147483644 and still fits an int.
	return std::clamp<int64_t>(count, -MaxCount, MaxCount) << ScalingShift;
}

int Decrypt(int64_t stored) {
	return static_cast<int>(stored >> ScalingShift);
}

}

namespace Main {

using EncryptUtils::Decrypt;
using EncryptUtils::Encrypt;

ItemsData::ItemsData() : DataBlock(DBNameConfig::ItemsDBName) {
	ItemsDic.Edit([](auto &counts) {
		for (const ItemsCfg &item : VadoZavu::TableMgr().GetTable<ItemsCfg>())
			counts[item.ID] = 0;
		// Runs after the zeros, which would otherwise wipe out the starting stock.
		for (const auto [id, count] : GameConfig::WarehouseInitRes)
			counts[id] = count;
	});
}

void ItemsData::ConvertItemsDic() {
	// A second run would scale again, turning a stored 20 into 80.
	if (EncryptFlag == 1)
		return;
	OrderedMap<int, int64_t> scaled;
	for (const auto &[id, count] : *ItemsDic)
		scaled[id] = Encrypt(count);
	ItemsDic = std::move(scaled);
	EncryptFlag = 1;
}

int ItemsData::GetNumById(int id) {
	// The missing id is written to the record, which is why this method can't be const.
	if (!ItemsDic->contains(id))
		ResetItemNum(id, 0);
	return Decrypt(ItemsDic->at(id));
}

int ItemsData::AddItem(const ItemsStruct &item, std::string_view reason) {
	return Change(item.Id, item.Num, reason);
}

int ItemsData::SubItem(const ItemsStruct &item, std::string_view reason) {
	// Has to come before GetNumById, which would enter the unknown id and hide the mistake.
	if (!ItemsDic->contains(item.Id)) {
		JXLiteLog::LogError("无此道具，传入资源ID错误！ID:", item.Id);
		return 0;
	}
	const int held = GetNumById(item.Id);
	// With 3 held and 5 asked, the answer is 3 and nothing changes; with 5 held and 3 asked, it is
	// 2. Widening before the minus keeps the negation from overflowing.
	return held < item.Num ? held : Change(item.Id, -int64_t{item.Num}, reason);
}

void ItemsData::ResetItemNum(int id, int num) {
	ItemsDic.Edit([&](auto &counts) { counts[id] = Encrypt(num); });
}

int ItemsData::Change(int id, int64_t amount, std::string_view reason) {
	const int before = GetNumById(id);
	ItemsDic.Edit([&](auto &counts) { counts[id] = Encrypt(before + amount); });
	// Read back rather than computed, since Encrypt may have cut the sum.
	const int after = GetNumById(id);
	if (id == GameConfig::Diamond && !reason.empty())
		SimDataManager::DoDiamondChangeTA(before, after, reason);
	return after;
}

std::vector<ItemsStruct> ItemsData::GetAllItems() const {
	const Table<ItemsCfg> &rows = VadoZavu::TableMgr().GetTable<ItemsCfg>();
	std::vector<ItemsStruct> items;
	for (const auto &[id, stored] : *ItemsDic)
		if (const int count = Decrypt(stored); count != 0)
			items.push_back({id, count, rows.Find(id)});
	return items;
}

std::vector<ItemsStruct> ItemsData::GetSingleItemByType(GameConfig::ResourceType type) const {
	std::vector<ItemsStruct> items;
	for (const ItemsStruct &item : GetAllItems()) {
		// A negative count must not reach the insert below, which takes an unsigned number of
		// copies.
		if (!item.Config || item.Num < 0 || item.Config->Type != static_cast<int>(type))
			continue;
		if (item.Config->Overlay != 0)
			items.push_back(item);
		else
			items.insert(items.end(), item.Num, {item.Id, 1, item.Config});
	}
	return items;
}

const ItemsCfg *ItemsData::GetItemsByTypeAndTypeParAndQuality(GameConfig::ResourceType type, int typePar, int quality) {
	for (const ItemsCfg &item : VadoZavu::TableMgr().GetTable<ItemsCfg>())
		if (item.Type == static_cast<int>(type) && item.Quality == quality && !item.TypePar.empty() &&
			item.TypePar.front() == typePar)
			return &item;
	return nullptr;
}

}
