/*
 * Keeps each order in the saved bill from its creation to its outcome, and moves the player
 * between pay levels. An order has to be in the bill, created or adopted, before an outcome can be
 * noted. A success also sets the pay level anew, and levels that have lasted too long are replaced
 * at the start and on entering a scene.
 */
#include "shop/purchases/order_manager.h"

#include "data/records/local_data_manager.h"
#include "data/tables/shop_rows.h"
#include "data/tables/table_manager.h"
#include "framework/jxlite_log.h"
#include "framework/va_dozavu.h"
#include "player/profile/player_manager.h"
#include "player/time/time_tools.h"

#include <random>

using namespace JXLite;

namespace Main {
namespace {

BillData &Bill() {
	return VadoZavu::DBMgr().Load<BillData>();
}

// Not from the game's own chance, which a seed repeats.
std::string NewOrderId() {
	std::random_device chance;
	std::string id = "xxxxxxxx-xxxx-4xxx-axxx-xxxxxxxxxxxx";
	// Only the x places are filled; the fixed 4 and a give the id the form of a random UUID.
	for (char &digit : id)
		if (digit == 'x')
			digit = "0123456789abcdef"[chance() % 16];
	return id;
}

// The first level whose range, from its first number up to but not including its second, holds the amount.
const PlayerPayLevelCfg *FindLevel(std::vector<int> PlayerPayLevelCfg::*column, double amount) {
	// With a range of 5 to 10, 9.99 fits and 10 goes on to a later row. Rows with fewer than two
	// numbers are passed over.
	for (const PlayerPayLevelCfg &level : VadoZavu::TableMgr().GetTable<PlayerPayLevelCfg>())
		if (const std::vector<int> &range = level.*column; range.size() >= 2 && range[0] <= amount && amount < range[1])
			return &level;
	return nullptr;
}

}

Order OrderManager::CreateOrder(const OrderExtData &good) {
	const std::string id = NewOrderId();
	Adopt(id, good);
	return Bill().Orders->at(id);
}

void OrderManager::Adopt(const std::string &orderId, const OrderExtData &good) {
	// A known order keeps its status and receipt, so adopting it again on redelivery changes
	// nothing.
	if (Bill().Orders->contains(orderId))
		return;
	const auto *money = VadoZavu::TableMgr().GetTableData<MoneyTemplateCfg>(good.FuncId);
	const Order order{.OrderId = orderId,
					  .MoneyCfgId = std::to_string(good.FuncId),
					  .CreateTimestamp = CommonTools::GetUtcTimeStamp(),
					  .CfgPrice = money ? money->Price : 0,
					  .Goods = good.ToText()};
	Bill().Orders.Edit([&](auto &orders) { orders[orderId] = order; });
}

std::optional<OrderExtData> OrderManager::GoodsOf(const std::string &orderId) const {
	const auto order = Bill().Orders->find(orderId);
	if (order == Bill().Orders->end())
		return std::nullopt;
	std::optional<OrderExtData> good = OrderExtData::FromText(order->second.Goods);
	if (good)
		good->isOurs = true;
	return good;
}

// Goods and receipt must be in their record by now, because HasReceipt is later taken as proof
// that they once were.
void OrderManager::OnOrderSuccess(const PaidOrder &paid) {
	BillData &bill = Bill();
	if (!bill.Orders->contains(paid.CPOrderId))
		return;
	bill.Orders.Edit([&](auto &orders) {
		Order &order = orders[paid.CPOrderId];
		order.SDKOrderId = paid.SDKOrderId;
		order.GOrderId = paid.GOrderId;
		order.Currency = paid.Currency;
		order.Price = paid.Price;
		order.DealTimestamp = CommonTools::GetUtcTimeStamp();
		order.Status = OrderStatus::Success;
		order.HasReceipt = true;
	});
	// The level follows the table's price, as the paid one may be in another currency. The smaller
	// ID wins: at level 3, a payment for level 5 leaves 3 and one for level 2 gives 2. Even an
	// unchanged level starts its time again.
	if (const auto *level = FindLevel(&PlayerPayLevelCfg::PayRequire, bill.Orders->at(paid.CPOrderId).CfgPrice))
		SetPayLevel(std::min<int>(level->ID, bill.LevelId));
	else
		JXLiteLog::LogError("没有找到玩家付费对应的档位，请确认PlayerPayLevelCfg表配置正确");
}

// A late report takes no order out of Success.
void OrderManager::SetStatus(const std::string &orderId, OrderStatus status) {
	if (Bill().Orders->contains(orderId) && !IsDelivered(orderId))
		Bill().Orders.Edit([&](auto &orders) { orders[orderId].Status = status; });
}

bool OrderManager::IsDelivered(const std::string &orderId) const {
	const auto order = Bill().Orders->find(orderId);
	return order != Bill().Orders->end() && order->second.Status == OrderStatus::Success;
}

bool OrderManager::HasReceipt(const std::string &orderId) const {
	const auto order = Bill().Orders->find(orderId);
	return order != Bill().Orders->end() && order->second.HasReceipt;
}

const PlayerPayLevelCfg *OrderManager::GetCurrentPayLevelCfg() const {
	return VadoZavu::TableMgr().GetTableData<PlayerPayLevelCfg>(Bill().LevelId);
}

void OrderManager::RefreshPayLevel() {
	// 0 means that no level was chosen yet; the first comes from the total paid so far, through a
	// column of its own.
	if (Bill().LevelId == 0) {
		if (const auto *first = FindLevel(&PlayerPayLevelCfg::InitLevel, PlayerManager::Ins().PlayerData.RechageAmount))
			SetPayLevel(first->ID);
		else
			JXLiteLog::LogError("没有找到玩家付费对应的初始档位，请确认PlayerPayLevelCfg表配置正确");
		return;
	}
	const PlayerPayLevelCfg *level = GetCurrentPayLevelCfg();
	// A LimitTime below 1 never runs out. With 7, the level changes once it is more than 7 days
	// old, by one step per call, and the new level starts its own time.
	if (level && level->LimitTime >= 1 &&
		Bill().LevelChangeTime + int64_t{level->LimitTime} * SecondsPerDay < CommonTools::GetUtcTimeStamp())
		SetPayLevel(level->LevelDown);
}

void OrderManager::SetPayLevel(int levelId) {
	Bill().LevelId = levelId;
	Bill().LevelChangeTime = CommonTools::GetUtcTimeStamp();
}

}
