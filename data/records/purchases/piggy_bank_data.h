#pragma once

#include "data/records/data_block.h"
#include "data/records/db_name_config.h"

namespace Main {

// The running round of the piggy bank. Its dates are year, month, day, hour, minute, second.
class PiggyBankData : public DataBlock {
public:
	PiggyBankData() : DataBlock(DBNameConfig::PiggyBankDBName) {}

	Property<bool> CanStart{*this, "CanStart"}; // a new round may begin
	Property<std::vector<int>> StartTime{*this, "StartTime"};
	Property<int> CId{*this, "CId"};					  // its row of PiggyBankCfg
	Property<std::vector<int>> BuyTime{*this, "BuyTime"}; // empty until it is bought
	Property<int> Schedul{*this, "Schedul"};			  // how full it is, in percent
	Property<bool> IsSimShowPop{*this, "IsSimShowPop"};	  // dormant
};

}
