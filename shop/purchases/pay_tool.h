// Buying for real money. The window only asks, and redraws afterwards; the goods come through their Delivery.
//
//	PayTool::Pay({.FuncId = row.PriceId, .Ext = std::to_string(row.ID)}, *this);
#pragma once

#include <string>

#include "engine/core/living.h"
#include "shop/purchases/order_ext_data.h"

namespace Main {

class IPayListener {
public:
	virtual void OnPaySuccess(const OrderExtData &good) = 0; // granted and saved by now
	virtual void OnPayFailure(int /* error code */, const std::string & /* error */) {}
	virtual void OnPayPending(const std::string & /* description */) {}

protected:
	~IPayListener() = default;
};

namespace PayTool {

// A buyer that is an IPayListener hears the outcome, if it still lives then. What nobody could deliver isn't charged,
// and nor is what is had once only and pending already.
void Pay(const OrderExtData &good, engine::Ref<engine::Living> buyer = nullptr);
void BroadcastPayAmount(int moneyTemplateId); // once for each delivered order

std::string PriceText(int moneyTemplateId, std::string_view sign = "$"); // "$4.99"; empty without such a row

}
}
