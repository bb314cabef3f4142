#pragma once

#include "data/records/data_block.h"
#include "data/records/db_name_config.h"

namespace Main {

struct TreasureChest {
	static constexpr int Closed = 0, Opened = 1;

	int Star = 0;
	int State = Closed;
};
BOOST_DESCRIBE_STRUCT(TreasureChest, (), (Star, State))

// The chests that today's victories have won.
class TreasureChestData : public DataBlock {
public:
	TreasureChestData() : DataBlock(DBNameConfig::TreasureChestName) {}

	Property<OrderedMap<int, TreasureChest>> Chests{*this, "Chests"}; // numbered from 1 as they came
	Property<int> LastLoginTime{*this, "LastLoginTime"};			  // their day, in days since 1970; 0: none yet
};

}
