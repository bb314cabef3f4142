#pragma once

#include <string>

#include "data/records/purchases/bill_data.h"
#include "framework/base_manager.h"
#include "services/payments/order_ext_data.h"
#include "services/platform/kits.h"

namespace Main {

struct PlayerPayLevelCfg;

// The ledger of everything ever ordered for real money, and the pay level that follows from it. An order's `Success`
// is saved together with its goods, so it says that they were handed over. Ids that the ledger lacks are ignored.
class OrderManager : public BaseManager<OrderManager> {
public:
	OrderManager() : BaseManager(5) {}

	void Init() override { RefreshPayLevel(); }
	void EnterScene(JXLite::BaseScene *) override { RefreshPayLevel(); }

	Order CreateOrder(const OrderExtData &good);
	void Adopt(const std::string &orderId, const OrderExtData &good); // made elsewhere, or before the saves were lost
	std::optional<OrderExtData> GoodsOf(const std::string &orderId) const; // unless older versions made it
	void OnOrderSuccess(const JXLite::PaidOrder &paid);
	void OnOrderFailure(const std::string &orderId) { SetStatus(orderId, OrderStatus::Failure); }
	void OnOrderPending(const std::string &orderId) { SetStatus(orderId, OrderStatus::Pending); }
	bool IsDelivered(const std::string &orderId) const; // though its goods may have been lost since
	bool HasReceipt(const std::string &orderId) const;

	const PlayerPayLevelCfg *GetCurrentPayLevelCfg() const;

private:
	void SetStatus(const std::string &orderId, OrderStatus status);
	void RefreshPayLevel();
	void SetPayLevel(int levelId);
};

}
