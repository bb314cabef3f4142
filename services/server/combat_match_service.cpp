/*
 * Asks the server for an opponent to meet at a wave, and uploads how the player's own wave went,
 * so that it can serve others as an opponent.
 */
#include "services/server/combat_match_service.h"

#include "services/server/read_answer.h"

using namespace JXLite;

namespace Main {

engine::Task<OpponentMatchData> CombatMatchService::Matching(std::string matchID, int rank, int cp, int wave,
															 int failNum, float lower, float upper) {
	// The server does the choosing; the bounds are factors of `cp`. With a `cp` of 1000, 0.9 and
	// 1.1 ask for 900 to 1100.
	const Parameters pars = {{"match_uid", matchID},   {"rank", rank},	 {"cp", cp},	  {"wave", wave},
							 {"fail_number", failNum}, {"lower", lower}, {"upper", upper}};
	const Json data = co_await Get("/battle/matching", pars);
	co_return ReadAnswer<OpponentMatchData>(data);
}

engine::Task<> CombatMatchService::UploadWaveResult(std::string matchID, int winNum, int failNum,
													OpponentMatchData self) {
	// The wave comes from `self`, while the wins and failures are passed separately because
	// OpponentMatchData has no fields for them.
	const Parameters pars = {{"match_uid", matchID},   {"wave", self.wave}, {"win", winNum},
							 {"fail_number", failNum}, {"icon", self.icon}, {"uname", self.uname},
							 {"frame", self.frame},	   {"rank", self.rank}, {"cp", self.cp},
							 {"attrs", self.attrs}};
	co_await Post("/battle/wave_result", pars);
}

}
