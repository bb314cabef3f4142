// The one road of a paid order, whether its answer came at once or only after the next start: it is checked, granted
// once, saved together with its receipts, and only then confirmed to the store. Wherever the game ends on that road,
// the store hands the order over again, and the receipts say whether it was paid out.
#pragma once

#include "data/records/data_block.h"
#include "services/payments/order_ext_data.h"
#include "services/platform/kits.h"

namespace Main::ReplenishmentHandler {

void RegisterReplenishmentFunc(); // every price of the table gets the Delivery of its kind: see deliveries.cpp
using PaidOrders = Property<std::vector<std::string>> &(*)(); // of the record in which the goods lie
void Register(int moneyTemplateId, Delivery delivery, PaidOrders orders);
void Clear();
bool CanDeliver(int moneyTemplateId);

// True when the player has the goods, now or from before. After false nothing has changed, and the store keeps it.
bool Invoke(const JXLite::PaidOrder &order);

// Asleep: the game calls none of these.
void UnRegister(int moneyTemplateId);

}
