#pragma once

#include "data/records/data_block.h"
#include "data/records/db_name_config.h"

namespace Main {

// The player's part in the auto-chess season. All is 0 again when the season is settled.
class ChessData : public DataBlock {
public:
	ChessData() : DataBlock(DBNameConfig::ChessDBName) {}

	Property<int> JoinSeasonID{*this, "JoinSeasonID"}; // a row of AutoChessSeasonCfg
	Property<int> CurArenaId{*this, "CurArenaId"};	   // a row of AutoChessAreaCfg
	Property<int64_t> TotalPoint{*this, "TotalPoint"};
};

}
