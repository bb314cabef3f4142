#pragma once

#include "data/game_config.h"
#include "data/items_struct.h"
#include "data/records/data_block.h"

#include <limits>

// Counts are kept scaled, so that a search of memory for the number on the screen finds nothing.
namespace JXLite::EncryptUtils {

constexpr int ScalingShift = 2; // bits; every save relies on it
constexpr int MaxCount = std::numeric_limits<int>::max() >> ScalingShift;

int64_t Encrypt(int64_t count); // stops at MaxCount, either way
int Decrypt(int64_t stored);

}

namespace Main {

// How many the player owns of every item. It only counts: features change and read counts through SimDataManager,
// which knows what else goes with a change.
class ItemsData : public DataBlock {
public:
	ItemsData();

	Property<OrderedMap<int, int64_t>> ItemsDic{*this, "ItemsDic"};
	Property<int> EncryptFlag{*this, "EncryptFlag"};					// 1 once the counts are scaled
	Property<std::vector<std::string>> PaidOrders{*this, "PaidOrders"}; // see Order::HasReceipt

	void ConvertItemsDic(); // scales plain counts, once; before anything else is asked of a record

	int GetNumById(int id); // an id never seen is entered with 0
	// Both answer the count afterwards. Taking more than is there takes nothing.
	int AddItem(const ItemsStruct &item, std::string_view reason);
	int SubItem(const ItemsStruct &item, std::string_view reason);
	void ResetItemNum(int id, int num);

	std::vector<ItemsStruct> GetAllItems() const; // whose count isn't 0
	// Items that don't stack come once a piece.
	std::vector<ItemsStruct> GetSingleItemByType(GameConfig::ResourceType type) const;

	// Asleep: the game calls none of these.
	static const ItemsCfg *GetItemsByTypeAndTypeParAndQuality(GameConfig::ResourceType type, int typePar, int quality);

private:
	int Change(int id, int64_t amount, std::string_view reason);
};

}
