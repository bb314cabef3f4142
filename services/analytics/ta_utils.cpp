/*
 * Builds the payloads for the steps of a purchase and sends each with the common super properties
 * refreshed. AboutOrder fills in what follows from the order's id and the goods, and AboutPayment
 * adds the ids, price and currency of a PaidOrder. A failed payment gets its error code and text
 * on top of the AboutOrder part.
 */
#include "services/analytics/ta_utils.h"

#include "data/tables/shop_rows.h"
#include "data/tables/table_manager.h"
#include "framework/va_dozavu.h"
#include "services/analytics/ta_sdk.h"

namespace JXLite::TAUtils {
namespace {

// An order may be older than the tables. It is reported all the same, without the names of its goods.
template <class Payload> Payload AboutOrder(const std::string &orderId, int goodsId) {
	Payload payload;
	payload.cp_order_id = orderId;
	payload.goods_id = std::to_string(goodsId);
	if (const auto *goods = VadoZavu::TableMgr().GetTableData<Main::MoneyTemplateCfg>(goodsId)) {
		// goods_type carries the row's GoogleID, not a kind of goods.
		payload.goods_type = goods->GoogleID;
		// Decided at compile time for each payload type: Recharge and RechargeGetCpOrderId have a
		// goods_name, RechargeFail doesn't, and a plain if would not compile for it.
		if constexpr (requires { payload.goods_name; })
			payload.goods_name = goods->Name;
	}
	return payload;
}

TAParams::Recharge AboutPayment(const PaidOrder &order, int goodsId) {
	auto payload = AboutOrder<TAParams::Recharge>(order.CPOrderId, goodsId);
	payload.transaction_id = order.SDKOrderId;
	payload.receipt = order.GOrderId;
	payload.price = order.Price;
	payload.currency = order.Currency;
	payload.paychannel = "google";
	payload.environment = order.Environment;
	return payload;
}

}

void TrackRechargeGetCpOrderId(const std::string &orderId, int goodsId) {
	TASDK::Track(TAEvents::RechargeGetCpOrderId, AboutOrder<TAParams::RechargeGetCpOrderId>(orderId, goodsId), true);
}

void TrackRecharge(const PaidOrder &order, int goodsId) {
	TASDK::Track(TAEvents::Recharge, AboutPayment(order, goodsId), true);
}

void TrackRechargeOrderShipped(const PaidOrder &order, int goodsId) {
	TASDK::Track(TAEvents::RechargeOrderShipped, AboutPayment(order, goodsId), true);
}

void TrackRechargePending(const std::string &orderId, int goodsId) {
	TASDK::Track(TAEvents::RechargePending, AboutOrder<TAParams::RechargePending>(orderId, goodsId), true);
}

void TrackRechargeFail(const std::string &orderId, int goodsId, int errorCode, const std::string &error) {
	auto payload = AboutOrder<TAParams::RechargeFail>(orderId, goodsId);
	payload.recharge_fail_reason = errorCode;
	payload.recharge_fail_rea_str = error;
	TASDK::Track(TAEvents::RechargeFail, payload, true);
}

}
