/*
 * Holds the record of the other camp's player and turns it into packed text.
 */
#pragma once

#include <string>

#include "battle/opponent/grid_data.h"

namespace DOvid {

// Who plays the other camp.
struct OpponentData {
	int InsID = 0, HP = 0;
	std::string BattleID;
	int Icon = 1107;
	std::string Username;
	int Frame = 2101, Rank = 0, CP = 0, Turn = 0;

	std::string ToJSON() const; // packed like a snapshot
};
// ToJSON works from this list, so a new field has to be named here to be written.
BOOST_DESCRIBE_STRUCT(OpponentData, (), (InsID, HP, BattleID, Icon, Username, Frame, Rank, CP, Turn))

inline std::string OpponentData::ToJSON() const {
	return GridSnapshot::Pack(JXLite::ToText(JXLite::ToJson(*this)));
}

}
