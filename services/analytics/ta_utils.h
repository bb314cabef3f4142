// The analytics events along a purchase's way. `goodsId` is the id of its money template.
#pragma once

#include <string>

#include "services/platform/kits.h"

namespace JXLite::TAUtils {

void TrackRechargeGetCpOrderId(const std::string &orderId, int goodsId);
void TrackRecharge(const PaidOrder &order, int goodsId);
void TrackRechargeOrderShipped(const PaidOrder &order, int goodsId);
void TrackRechargePending(const std::string &orderId, int goodsId);
void TrackRechargeFail(const std::string &orderId, int goodsId, int errorCode, const std::string &error);

}
