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

struct Registry : Singleton<Registry> {
	std::map<int, Delivery> deliveries; // by money template
};

bool Deliver(const PaidOrder &order) {
	std::optional<OrderExtData> good = OrderManager::Ins().GoodsOf(order.CPOrderId); // our own word counts
	if (!good)
		good = OrderExtData::FromText(order.ExtData);
	if (!good)
		return false;
	Debugger::Log(LogKey::DEV3, "调用Invoke方法 funcId : ", good->FuncId);
	if (!CanDeliver(good->FuncId))
		return false;
	Debugger::Log(LogKey::DEV3, "调用补单发货方法 funcId : ", good->FuncId);
	if (!Registry::Ins().deliveries.at(good->FuncId)(*good))
		return false;

	OrderManager::Ins().Adopt(order.CPOrderId, *good);
	OrderManager::Ins().OnOrderSuccess(order);
	TAUtils::TrackRechargeOrderShipped(order, good->FuncId);
	FBSDK::LogPurchase(order.Price, order.Currency, 1, good->FuncId);
	PayTool::BroadcastPayAmount(good->FuncId);
	return true;
}

}

void Register(int moneyTemplateId, Delivery delivery) {
	LogRoutine("注册 funcId : ", moneyTemplateId);
	if (!Registry::Ins().deliveries.emplace(moneyTemplateId, delivery).second)
		JXLiteLog::LogError("Goods ", moneyTemplateId, " have their delivery already");
}

void UnRegister(int moneyTemplateId) {
	Registry::Ins().deliveries.erase(moneyTemplateId);
}

void Clear() {
	Registry::Ins().deliveries.clear();
}

bool CanDeliver(int moneyTemplateId) {
	return Registry::Ins().deliveries.contains(moneyTemplateId);
}

bool Invoke(const PaidOrder &order) {
	if (!OrderManager::Ins().IsDelivered(order.CPOrderId) && !Deliver(order)) {
		JXLiteLog::LogError("Order ", order.CPOrderId, " can't be delivered: ", order.ExtData);
		return false;
	}
	if (VadoZavu::DBMgr().CheckSave() && VadoZavu::DBMgr().KeepCopy())
		JXGSDK::ConfirmOrder(order.CPOrderId);
	VadoZavu::ServerDBMgr().SaveImmediately();
	return true;
}

}
