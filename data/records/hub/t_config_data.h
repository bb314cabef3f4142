#pragma once

#include "data/records/data_block.h"
#include "data/records/db_name_config.h"

namespace Main {

// A limit from the time when the city was built house by house. Saves still hold it; nothing reads it.
class TConfigData : public DataBlock {
public:
	TConfigData() : DataBlock(DBNameConfig::ConfigDBName) {}

	Property<int> BuildingMaxCnt{*this, "BuildingMaxCnt"};
};

}
