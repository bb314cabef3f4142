// The records of the timed activities: which are open, and how far the player has come in them.
#pragma once

#include "data/records/data_block.h"
#include "data/records/db_name_config.h"
#include "data/tables/hub_enums.h"

namespace Main {

// What begins and ends with an activity: an edition that is taken up, and put aside. The id is the activity's row of
// ActiveCenterCfg.
class IOperationActivityLife {
public:
	virtual void OnActivityOpen(EActivityType type, int activeCfgId) = 0;
	virtual void OnActivityClose(EActivityType type, int activeCfgId) = 0;
	virtual int OpenEdition() const = 0; // its activeCfgId, or 0

protected:
	~IOperationActivityLife() = default;
};

struct ActivityData {
	int ActivityId = 0;	  // its row of ActiveCenterCfg
	int EndTimestamp = 0; // Unix seconds
};
BOOST_DESCRIBE_STRUCT(ActivityData, (), (ActivityId, EndTimestamp))

class OperationActivityData : public DataBlock {
public:
	OperationActivityData() : DataBlock(DBNameConfig::OperationActivityDBName) {}

	Property<OrderedMap<int, ActivityData>> ActivityDatas{*this, "ActivityDatas"}; // the open ones, by EActivityType
};

class ActiveSeasonPassData : public DataBlock, public IOperationActivityLife {
public:
	ActiveSeasonPassData() : DataBlock(DBNameConfig::ActiveSeasonPassDBName) {}

	Property<int> SeasonIdNew{*this, "SeasonIdNew", -1}; // only saves still have it
	Property<int> ActiveCenterId{*this, "ActiveCenterId"};
	Property<int> SeasonCurLv{*this, "SeasonCurLv", 1};
	Property<std::vector<int>> AllBuy{*this, "AllBuy"};										   // tiers
	Property<OrderedMap<int, std::vector<int>>> AllReceiveRewards{*this, "AllReceiveRewards"}; // tiers, by level
	Property<std::vector<std::string>> PaidOrders{*this, "PaidOrders"};						   // see Order::HasReceipt

	void OnActivityOpen(EActivityType type, int activeCfgId) override;
	void OnActivityClose(EActivityType type, int activeCfgId) override;
	int OpenEdition() const override;
};

// A chain of gift packs, of which each opens the next.
class EndlessGiftData : public DataBlock, public IOperationActivityLife {
public:
	EndlessGiftData() : DataBlock(DBNameConfig::EndlessGiftDBName) {}

	Property<int> ActiveCenterId{*this, "ActiveCenterId"};
	Property<int> Stall{*this, "Stall", 1}; // the link that the player has reached

	void OnActivityOpen(EActivityType type, int activeCfgId) override;
	void OnActivityClose(EActivityType type, int activeCfgId) override;
	int OpenEdition() const override;
};

}
