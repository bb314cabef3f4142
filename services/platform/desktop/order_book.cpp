/*
 * Keeps the unconfirmed orders in one JSON file for each account. Enter and Strike read the whole
 * list, change it and hand it to Write, so no orders are held in memory between calls.
 */
#include "services/platform/desktop/order_book.h"

#include "data/records/record_json.h"
#include "engine/core/files.h"
#include "engine/core/log.h"
#include "services/platform/desktop/folder.h"

namespace JXLite {
BOOST_DESCRIBE_STRUCT(PaidOrder, (), (Price, Currency, SDKOrderId, CPOrderId, GOrderId, Environment, ExtData))
}

namespace JXLite::Desktop {

OrderBook::OrderBook(const std::string &account) : _file(Folder() / ("orders-" + account + ".json")) {}

// A book that can't be read is set aside, or the next order would be written over what was paid for.
std::vector<PaidOrder> OrderBook::Orders() const {
	std::vector<PaidOrder> orders;
	try {
		if (const std::optional<std::string> text = engine::ReadFile(_file))
			FromJson(Json::parse(*text), orders);
	} catch (const std::exception &error) {
		engine::LogError("{} can't be read: {}", _file.string(), error.what());
		engine::SetAsideAsDamaged(_file);
		// FromJson may have filled in some orders before it threw; half a list isn't passed on as
		// a whole one.
		orders.clear();
	}
	return orders;
}

bool OrderBook::Enter(const PaidOrder &order) {
	std::vector<PaidOrder> orders = Orders();
	orders.push_back(order);
	return Write(orders);
}

bool OrderBook::Strike(const std::string &orderId) {
	std::vector<PaidOrder> orders = Orders();
	// Without a match the && stops before Write, and the file is left as it was.
	return std::erase_if(orders, [&](const PaidOrder &order) { return order.CPOrderId == orderId; }) > 0 &&
		   Write(orders);
}

bool OrderBook::Write(const std::vector<PaidOrder> &orders) {
	return engine::WriteFileAtomically(_file, ToText(ToJson(orders)));
}

}
