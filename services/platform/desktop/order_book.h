#pragma once

#include <filesystem>
#include <string>
#include <vector>

#include "services/platform/kits.h"

namespace JXLite::Desktop {

// One account's orders that are paid but not yet confirmed by the game, oldest first. Every change is on disk at once.
class OrderBook {
public:
	explicit OrderBook(const std::string &account);

	std::vector<PaidOrder> Orders() const;
	bool Enter(const PaidOrder &order);		 // false when it can't be kept
	bool Strike(const std::string &orderId); // false when it wasn't there, or stays

private:
	bool Write(const std::vector<PaidOrder> &orders);

	std::filesystem::path _file;
};

}
