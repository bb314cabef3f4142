#pragma once

#include "data/records/data_block.h"
#include "data/records/db_name_config.h"

namespace Main {

enum class OrderStatus { Waiting = 0, Success = 1, Failure = 2, Pending = 3 };

// One purchase for real money, from the moment it is asked for.
struct Order {
	std::string OrderId;			  // ours
	std::string SDKOrderId, GOrderId; // the purchase kit's and the store's, once it has succeeded
	std::string MoneyCfgId;
	int64_t CreateTimestamp = 0, DealTimestamp = 0;
	double Price = 0; // as paid
	std::string Currency;
	double CfgPrice = 0; // as the table has it
	OrderStatus Status = OrderStatus::Waiting;
	std::string Goods; // an OrderExtData; empty in older orders
	// Once it is delivered, the record in which its goods lie has its id among its PaidOrders. If that record is lost
	// or comes from an older copy, goods and id go together, and the order is delivered again. False in older orders.
	bool HasReceipt = false;
};
BOOST_DESCRIBE_STRUCT(Order, (),
					  (OrderId, SDKOrderId, GOrderId, MoneyCfgId, CreateTimestamp, DealTimestamp, Price, Currency,
					   CfgPrice, Status, Goods, HasReceipt))

// The ledger of all orders ever made, and the pay level that follows from them.
class BillData : public DataBlock {
public:
	BillData() : DataBlock(DBNameConfig::BillDBName) {}

	Property<int> LevelId{*this, "LevelId"}; // a row of PlayerPayLevelCfg; 0 until the ledger sets it
	Property<int64_t> LevelChangeTime{*this, "LevelChangeTime"};
	Property<OrderedMap<std::string, Order>> Orders{*this, "Orders"}; // by OrderId
};

}
