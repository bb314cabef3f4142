// The player's account and the store, as the game sees them. Whichever thread the kit answers on, every callback given
// here runs on the main thread, in a later frame.
#pragma once

#include <functional>
#include <optional>
#include <string>

#include "services/platform/kits.h"

namespace JXLite {

enum class SDKStatusCode { Success = 0, Failure = 1, Close = 2 };

struct SDKError {
	static constexpr int Pending = -10001; // the store has accepted a payment but not charged it yet
	static constexpr int NotInitialised = -10002;

	int Code = 0;
	std::string Error;
};

// Of a payment that failed, only CPOrderId is known.
struct PayCallbackParams : PaidOrder {
	JXLite::SDKStatusCode SDKStatusCode = JXLite::SDKStatusCode::Failure;
	std::optional<SDKError> Error;
};

using ReplenishmentCallbackParams = PaidOrder;

namespace JXGSDK {

using InitCallback = std::function<void(SDKStatusCode, const std::optional<SDKError> &)>;
using LoginCallback = std::function<void(SDKStatusCode, const std::string &uid, const std::string &token, bool isNew,
										 const std::optional<SDKError> &)>;
using PayCallback = std::function<void(const PayCallbackParams &)>;
using ReplenishmentCallback = std::function<void(const ReplenishmentCallbackParams &)>;
using AccountCenterCallback =
	std::function<void(SDKStatusCode, const std::string &event, const std::optional<SDKError> &)>;

void Init(const std::string &language, InitCallback callback);
void SetLanguage(const std::string &language);
void Login(LoginCallback callback);

// The callback runs once. A second payment for an order that still waits for its answer is ignored.
void Pay(const std::string &orderId, const std::string &productId, const std::string &ext, PayCallback callback);

// Asks for the orders that were paid but never delivered. They come one a frame, to the callback set last.
void ReplenishmentOrder();
void SetReplenishmentOrderCallback(ReplenishmentCallback callback);
void ConfirmOrder(const std::string &orderId); // until then, every paid order counts as undelivered

void ShowAccountCenter(AccountCenterCallback callback);

// Once a frame: all finished payments, one order to deliver again, one event of the account centre.
void OnUpdate();

}
}
