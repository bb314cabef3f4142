#pragma once

#include "services/server/service_base.h"

namespace Main {

// A player at one wave of a duel.
struct OpponentMatchData {
	int icon = 0;
	std::string uname;
	int frame = 0, rank = 0;
	int cp = 0; // combat power
	int wave = 0;
	std::string attrs; // the field as it stood
};
BOOST_DESCRIBE_STRUCT(OpponentMatchData, (), (icon, uname, frame, rank, cp, wave, attrs))

// Finds opponents among what other players have uploaded. Failures reach the caller.
class CombatMatchService : public JXLite::ServiceBase {
public:
	// The opponent's combat power lies between `lower` and `upper` times `cp`.
	engine::Task<OpponentMatchData> Matching(std::string matchID, int rank, int cp, int wave, int failNum, float lower,
											 float upper);
	// `self` is what others will meet.
	engine::Task<> UploadWaveResult(std::string matchID, int winNum, int failNum, OpponentMatchData self);
};

}
