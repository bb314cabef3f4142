// Buying for real money. The window only asks, and redraws afterwards; the goods come through their Delivery.
//
//	PayTool::Pay({.FuncId = row.PriceId, .Ext = std::to_string(row.ID)}, *this);
#pragma once

#include <string>

#include "engine/core/living.h"
#include "services/payments/pay_listener.h"

namespace Main {

namespace PayTool {

// A buyer that is an IPayListener hears the outcome, if it still lives then. What nobody could deliver isn't charged,
// and nor is what is had once only and pending already.
void Pay(const OrderExtData &good, engine::Ref<engine::Living> buyer = nullptr);
void BroadcastPayAmount(int moneyTemplateId); // once for each delivered order

std::string PriceText(int moneyTemplateId, std::string_view sign = "$"); // "$4.99"; empty without such a row

}
}
