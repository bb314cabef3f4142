/*
 * Turns questions about the auto-chess area and its rankings into requests to the server, and
 * reads the members of the JSON answer into typed results. Each method awaits a single request and
 * catches nothing, so a failed request or an unreadable answer throws in the caller that awaits
 * it.
 */
#include "services/server/chess_service.h"

#include "services/server/read_answer.h"

using namespace JXLite;

namespace Main {

engine::Task<int> ChessService::GetArea() {
	const Json data = co_await Get("/auto_chess/get_area");
	co_return ReadMember<int>(data, "area");
}

engine::Task<> ChessService::SetArea(int area) {
	const Parameters pars = {{"area", area}};
	co_await Post("/auto_chess/set_area", pars);
}

engine::Task<OwnRank> ChessService::UpdGroup(int64_t tag, int rankValue, int64_t checkTime) {
	const Parameters pars = {{"tag", tag}, {"rank_value", rankValue}, {"check_time", checkTime}};
	const Json data = co_await Post("/auto_chess/upd", pars);
	co_return OwnRank{ReadMember<int>(data, "rank_value"), ReadMember<int>(data, "rank")};
}

engine::Task<ChessRanking> ChessService::GetRankList(int64_t tag) {
	const Parameters pars = {{"tag", tag}};
	const Json data = co_await Get("/auto_chess/list", pars);
	// The braces fill the first two fields, the player's own score and place, by their order in
	// the struct; the lists follow by name.
	ChessRanking ranking{ReadMember<int64_t>(data, "rank_value"), ReadMember<int>(data, "rank")};
	ranking.rank_list = ReadMember<std::vector<ChessRankItem>>(data, "rank_list");
	ranking.area_rank_list = ReadMember<std::vector<ChessAreaRankItem>>(data, "area_rank_list");
	co_return ranking;
}

}
