/*
 * Makes sure that a paid order yields its goods, and that a repeated report doesn't yield them
 * twice. Money templates are registered with a delivery and a list of receipts; an order is
 * checked against that list, delivered if needed, saved and then confirmed to the store. Purchases
 * are counted once, even if lost goods are delivered again.
 */
#include "shop/purchases/replenishment_handler.h"

#include "data/records/local_data_manager.h"
#include "data/records/server_data_manager.h"
#include "framework/discreet_log.h"
#include "framework/va_dozavu.h"
#include "services/analytics/campaign_events.h"
#include "services/analytics/ta_utils.h"
#include "services/platform/jxg_sdk.h"
#include "shop/purchases/order_manager.h"
#include "shop/purchases/pay_tool.h"

#include <map>

using namespace JXLite;

namespace Main::ReplenishmentHandler {
namespace {

struct KindOfGoods {
	Delivery deliver;
	PaidOrders orders;
};

struct Registry : Singleton<Registry> {
	std::map<int, KindOfGoods> kinds; // by money template
};

std::optional<OrderExtData> GoodsOf(const PaidOrder &order) {
	const std::optional<OrderExtData> good = OrderManager::Ins().GoodsOf(order.CPOrderId); // our own word counts
	// The store's text serves orders that the ledger lacks or can't read.
	return good ? good : OrderExtData::FromText(order.ExtData);
}

// A receipt beside the goods settles it. If only the ledger knows of a receipt, the goods' record
// was lost and they are due again. Orders without any receipt go by their status in the ledger.
bool HasGoods(const PaidOrder &order, const std::optional<OrderExtData> &good) {
	const OrderManager &ledger = OrderManager::Ins();
	if (good && CanDeliver(good->FuncId)) {
		const std::vector<std::string> &receipts = Registry::Ins().kinds.at(good->FuncId).orders();
		if (std::ranges::count(receipts, order.CPOrderId) > 0)
			return true;
		if (ledger.HasReceipt(order.CPOrderId))
			return false;
	}
	return ledger.IsDelivered(order.CPOrderId);
}

bool Deliver(const PaidOrder &order, const OrderExtData &good) {
	Debugger::Log(LogKey::DEV3, "调用Invoke方法 funcId : ", good.FuncId);
	if (!CanDeliver(good.FuncId))
		return false;
	Debugger::Log(LogKey::DEV3, "调用补单发货方法 funcId : ", good.FuncId);
	const KindOfGoods &kind = Registry::Ins().kinds.at(good.FuncId);
	// Refused goods get no receipt, so a later report can try again.
	if (!kind.deliver(good))
		return false;

	kind.orders().Edit([&](auto &receipts) { receipts.push_back(order.CPOrderId); });
	// Has to be read before OnOrderSuccess, after which every order looks counted and no purchase
	// would be reported.
	const bool wasCounted = OrderManager::Ins().IsDelivered(order.CPOrderId);
	// OnOrderSuccess ignores unknown ids, so the order must be in the ledger first.
	OrderManager::Ins().Adopt(order.CPOrderId, good);
	OrderManager::Ins().OnOrderSuccess(order);
	TAUtils::TrackRechargeOrderShipped(order, good.FuncId);
	if (wasCounted) // the goods were lost, and have come again
		return true;
	FBSDK::LogPurchase(order.Price, order.Currency, 1, good.FuncId);
	PayTool::BroadcastPayAmount(good.FuncId);
	return true;
}

}

void Register(int moneyTemplateId, Delivery delivery, PaidOrders orders) {
	LogRoutine("注册 funcId : ", moneyTemplateId);
	// The first registration stays in force; emplace doesn't replace it.
	if (!Registry::Ins().kinds.emplace(moneyTemplateId, KindOfGoods{delivery, orders}).second)
		JXLiteLog::LogError("Goods ", moneyTemplateId, " have their delivery already");
}

void UnRegister(int moneyTemplateId) {
	Registry::Ins().kinds.erase(moneyTemplateId);
}

void Clear() {
	Registry::Ins().kinds.clear();
}

bool CanDeliver(int moneyTemplateId) {
	return Registry::Ins().kinds.contains(moneyTemplateId);
}

bool Invoke(const PaidOrder &order) {
	const std::optional<OrderExtData> good = GoodsOf(order);
	if (!HasGoods(order, good) && !(good && Deliver(order, *good))) {
		JXLiteLog::LogError("Order ", order.CPOrderId, " can't be delivered: ", order.ExtData);
		return false;
	}
	// Confirmed only once both the save and its copy have succeeded. Otherwise a repeated report
	// finds the goods present, skips the delivery and tries to confirm again.
	if (VadoZavu::DBMgr().CheckSave() && VadoZavu::DBMgr().KeepCopy())
		JXGSDK::ConfirmOrder(order.CPOrderId);
	VadoZavu::ServerDBMgr().SaveImmediately();
	return true;
}

}
