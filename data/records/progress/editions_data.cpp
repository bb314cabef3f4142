/*
 * Reads the held counts of given items into a map, and adds such a map back on top of whatever is
 * held by then; reading takes nothing away from the player.
 */
#include "data/records/progress/editions_data.h"

#include "data/records/local_data_manager.h"
#include "data/records/progress/items_data.h"
#include "framework/va_dozavu.h"

namespace Main {
namespace {

ItemsData &Items() {
	return JXLite::VadoZavu::DBMgr().Load<ItemsData>();
}

}

OrderedMap<int, int> EditionsData::FlamesHeld(const std::vector<int> &items) {
	OrderedMap<int, int> flames;
	for (const int item : items)
		flames[item] = Items().GetNumById(item);
	return flames;
}

// From the record itself: they aren't won a second time.
void EditionsData::GiveBack(const OrderedMap<int, int> &flames) {
	for (const auto &[item, count] : flames)
		Items().AddItem({item, count}, {});
}

}
