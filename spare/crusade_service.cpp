/*
 * Talks to the server about rankings within groups. Each call awaits its request inside a try
 * block and logs what goes wrong there, but what the caller then gets differs: no value, a record
 * filled as far as it was read, or, for the list, possibly the exception itself.
 */
#include "spare/crusade_service.h"

#include "services/server/read_answer.h"

using namespace JXLite;

namespace Main {

engine::Task<std::optional<CrusadeGroup>> CrusadeService::GetGroup(int64_t tag, int lv) {
	const Parameters pars = {{"tag", tag}, {"lv", lv}};
	try {
		const Json data = co_await Get("/dkRank/init_group", pars);
		co_return ReadAnswer<CrusadeGroup>(data);
	} catch (const std::exception &failure) {
		LogFailure(failure);
		co_return std::nullopt;
	}
}

// The strings are taken by value because the coroutine outlives the call: its frame keeps them
// while the request is under way.
engine::Task<OwnRank> CrusadeService::UpdGroup(std::string group, int64_t tag, std::string uname, int icon, int frame,
											   int64_t rankValue, int64_t checkTime) {
	const Parameters pars = {{"group", group},		   {"tag", tag},	 {"uname", uname},
							 {"icon", icon},		   {"frame", frame}, {"rank_value", rankValue},
							 {"check_time", checkTime}};
	// Stands outside the try block so that a failure keeps what was read before it: without a
	// readable "rank", rank_value is still returned.
	OwnRank own;
	try {
		const Json data = co_await Post("/dkRank/upd", pars);
		own.rank_value = ReadMember<int>(data, "rank_value");
		own.rank = ReadMember<int>(data, "rank");
	} catch (const std::exception &failure) {
		LogFailure(failure);
	}
	co_return own;
}

engine::Task<std::optional<CrusadeRankData>> CrusadeService::GetRankList(std::string group, int64_t tag) {
	const Parameters pars = {{"group", group}, {"tag", tag}};
	try {
		const Json data = co_await Get("/dkRank/list", pars);
		co_return ReadAnswer<CrusadeRankData>(data);
	} catch (const ServerException &) {
		// Handlers are tried in order, so this one has to stand before the general one.
		throw;
	} catch (const std::exception &failure) {
		LogFailure(failure);
		co_return std::nullopt;
	}
}

engine::Task<> CrusadeService::ClearUserData() {
	try {
		co_await Post("/dkRank/gm_clear_user_data");
	} catch (const std::exception &failure) {
		LogFailure(failure);
	}
}

}
