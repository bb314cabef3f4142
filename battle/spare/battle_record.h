#pragma once

#include "data/records/data_block.h"
#include "data/records/db_name_config.h"

namespace DOvid {

// Where a battle stood. None is ever taken up again, so nothing loads it.
class BattleRecord : public Main::DataBlock {
public:
	BattleRecord() : DataBlock(Main::DBNameConfig::BattleRecordDNname) {}

	Main::Property<int> BattleType{*this, "BattleType"};
	Main::Property<int> CurrentWaveIndex{*this, "CurrentWaveIndex"};
	Main::Property<int> BattleState{*this, "BattleState"};
};

}
