/*
 * Runs an HTTP server inside the test's process: worker threads answer the game while the test's
 * own thread changes the answers and reads what came in. Host::Handle notes a request, takes salt
 * and key by the first part of its path, and lets AnswerTo choose between a refusal, an answer
 * that the test set and the usual one. Saves are kept by user, so what was uploaded can be loaded
 * again. One mutex guards the state that both sides touch, and a silent request waits on a
 * condition until the server closes.
 */
#include "tests/support/game_server.h"

#include <condition_variable>
#include <mutex>

#include "data/build_keys.h"
#include "engine/storage/cipher.h"
#include "tests/support/http_server.h"

using JXLite::Json;
using Answer = GameServer::Answer;

namespace {

// The "data" of the usual answers to signed requests.
constexpr std::string_view UsualData = R"({
	"/api/config/sys_init": {"need_upd": false, "hot_fix": null, "user_data_status": 0, "snrw": false},
	"/api/mail/get": {"mail_list": [{"mail_id": "7", "unique_id": "7-1", "cap": "Welcome", "txt": "For the road.",
		"items": [{"item_id": 100001, "item_num": 500}], "can_del": true, "ts": 1767225600, "valid_ts": 0, "status": 0,
		"forever": true}]},
	"/api/mail/award": {"mail_status": []},
	"/api/mail/del": {"mail_status": []},
	"/api/mail/send_local_mail": {},
	"/api/battle/matching": {"icon": 1, "uname": "Moth", "frame": 1, "rank": 1, "cp": 1200, "wave": 1, "attrs": ""},
	"/api/battle/wave_result": {},
	"/api/auto_chess/get_area": {"area": 3},
	"/api/auto_chess/set_area": {},
	"/api/auto_chess/upd": {"rank_value": 900, "rank": 2},
	"/api/auto_chess/list": {"rank_value": 900, "rank": 2,
		"rank_list": [{"rank_value": 5000000000, "rank": 1, "name": "Moth", "icon": 1, "frame": 1, "frid": "m", "v": "1"}],
		"area_rank_list": [{"rank_value": 7000, "rank": 1, "area": 3}]},
	"/api/Feedback/report": {},
	"/api/giftCode/verify": {"items": [{"item_id": 100002, "item_num": 50}]},
	"/api/dkRank/init_group": {"group": "g1", "group_level": 2},
	"/api/dkRank/upd": {"rank_value": 900, "rank": 2},
	"/api/dkRank/list": {"on_rank": true, "rank_value": 900, "rank": 2, "uname": "Me", "icon": 1, "frame": 1,
		"rank_list": [{"rank_value": 1000, "rank": 1, "name": "Moth", "icon": 1, "frame": 1, "frid": "m"}], "group_level": 2},
	"/api/dkRank/gm_clear_user_data": {}
})";

struct Environment {
	std::string_view salt, dataKey;
};

// Worked out here once more, so that the game's own signing is held to something.
bool IsWellSigned(const httplib::Request &request, std::string_view salt) {
	// Parameters b=2, a=1 and a sign give "a=1&b=2" here. The sign can't be part of what it signs.
	std::string joined;
	for (const auto &[key, value] : request.params) // which are sorted
		if (key != "sign")
			joined += (joined.empty() ? "" : "&") + key + "=" + value;
	// The salt comes in only at the second digest, behind the 32 hex digits of the first. A
	// request without a sign compares as empty and so is refused.
	return request.get_param_value("sign") == engine::Md5Hex(engine::Md5Hex(joined) + std::string(salt));
}

// The /api/data paths tell their outcome by a number, 0 where all went well, and not by the status
// word that Success and Fail write.
Answer Coded(int code, Json data = "") {
	return {.body = Json{{"code", code}, {"message", ""}, {"data", std::move(data)}}.dump()};
}

}

class GameServer::Host {
public:
	explicit Host(std::string currentVersion) : _version(std::move(currentVersion)) {
		constexpr size_t threads = 32; // each silent request keeps one
		const auto handle = [this](const httplib::Request &request, httplib::Response &response) {
			Handle(request, response);
		};
		httplib::Server &routes = http.Routes();
		// A silent request blocks its worker inside Handle, so once 32 of them wait nothing else
		// is answered. httplib owns the pool and deletes it.
		routes.new_task_queue = [] { return new httplib::ThreadPool(threads); };
		// httplib keeps a worker on a connection while it is open. With one request for each, the
		// worker is free again right after the answer.
		routes.set_keep_alive_max_count(1).set_tcp_nodelay(true);
		// "/qa/api/mail/get" matches as "qa" and "/api/mail/get". Handle relies on these two
		// groups and their order.
		routes.Get("/(qa|release)(/.*)", handle).Post("/(qa|release)(/.*)", handle);
		http.Start();
	}
	// Wakes the silent handlers. The lock is released at the end of this body, before the members
	// go, so that the handlers can return; otherwise the join in ~HttpServer would wait for ever.
	~Host() {
		const std::lock_guard lock(mutex);
		_isClosing = true;
		_closing.notify_all();
	}

	std::mutex mutex; // for all that the server knows
	std::map<std::string, Answer> chosen;
	std::map<std::string, std::vector<Request>> received;
	std::vector<Json> batches;
	size_t silenced = 0;
	double time = 0;
	bool isOff = false;

private:
	void Handle(const httplib::Request &request, httplib::Response &response) {
		std::unique_lock lock(mutex);
		if (isOff) {
			// Promises one byte and then refuses to supply it, so httplib gives the response up
			// and closes the connection. This comes before the request is noted, which keeps it
			// out of Received.
			response.set_content_provider(1, "text/plain", [](size_t, size_t, httplib::DataSink &) { return false; });
			return;
		}
		const std::string path = request.matches[2];
		// For "/qa/api/data/loadData?uid=5" the text kept is "uid=5", still encoded as it was
		// sent. Without a question mark it is the body.
		const size_t mark = request.target.find('?');
		received[path].push_back(
			{request.method, mark == std::string::npos ? request.body : request.target.substr(mark + 1)});

		const BuildKeys &keys = GetBuildKeys();
		// A copy, made under the lock: the test may replace the chosen answer as soon as the wait
		// below lets go of the mutex.
		const Answer answer = AnswerTo(path, request,
									   request.matches[1] == "qa" ? Environment{keys.qaApp, keys.qaData}
																  : Environment{keys.releaseApp, keys.releaseData});
		if (answer.isSilent) {
			++silenced;
			// Waiting releases the mutex, so other workers and the test go on. The count is raised
			// before, which lets a test see that the request has arrived.
			_closing.wait(lock, [this] { return _isClosing; });
		}
		response.status = answer.status;
		response.set_content(answer.body, "text/plain");
	}

	Answer AnswerTo(const std::string &path, const httplib::Request &request, const Environment &environment) {
		// Checked before the chosen answers, so that a test which sets its own answer still
		// notices a bad signature. Paths outside the usual data, such as /api/data/saveData,
		// aren't checked.
		if (_usual.contains(path) && !IsWellSigned(request, environment.salt))
			return Answer::Fail(BadSignature, "the signature is wrong");
		if (const auto found = chosen.find(path); found != chosen.end())
			return found->second;
		if (_usual.contains(path))
			return Answer::Success(UsualDataFor(path, request));
		if (path == "/version/version.txt")
			return {.body = _version};
		if (path == "/api/data/time")
			return Coded(0, {{"ts", Milliseconds()}});
		if (path == "/api/data/saveData")
			return Save(request.body, environment.dataKey);
		if (path == "/api/data/loadData")
			return Load(request.get_param_value("uid"), environment.dataKey);
		if (path == "/api/data/deleteData") {
			_saves.erase(request.get_param_value("uid"));
			return Coded(0);
		}
		return {.status = 404};
	}

	// With unique_id_list "7-1,8-2" two entries are added to mail_status, both successful. Without
	// that parameter the stream is empty and the data stays as it stands above.
	Json UsualDataFor(const std::string &path, const httplib::Request &request) const {
		Json data = _usual.at(path);
		std::istringstream ids(request.get_param_value("unique_id_list"));
		for (std::string id; std::getline(ids, id, ',');)
			data["mail_status"].push_back({{"unique_id", id}, {"status", true}, {"fail_reason", 0}});
		return data;
	}

	Answer Save(const std::string &body, std::string_view key) {
		// Peels off Base64, AES and gzip in the reverse of the order in which Load puts them on.
		const Json batch = Json::parse(engine::GUnzip(engine::DecryptAesEcb(engine::FromBase64(body), key)));
		// Merges by top-level key: {"a":1,"b":2} followed by a batch {"a":3} leaves {"a":3,"b":2}.
		// A user's first batch starts from nothing.
		_saves[batch.at("uid").get<std::string>()].update(batch.at("data"));
		batches.push_back(batch);
		return Coded(0);
	}

	Answer Load(const std::string &uid, std::string_view key) const {
		constexpr int noSuchUser = 1001;
		if (!_saves.contains(uid))
			return Coded(noSuchUser);
		const Json restored = {{"currTS", Milliseconds()}, {"data", _saves.at(uid)}};
		return Coded(0, engine::ToBase64(engine::EncryptAesEcb(engine::GZip(restored.dump()), key)));
	}

	// The time is the one given to SetTime, not that of the machine, and stands still between
	// calls: 1.5 becomes 1500.
	int64_t Milliseconds() const { return static_cast<int64_t>(time * 1000); }

	const Json _usual = Json::parse(UsualData);
	const std::string _version;
	std::map<std::string, Json> _saves; // by user
	std::condition_variable _closing;
	bool _isClosing = false;

public:
	HttpServer http; // last: its threads end before what they work on does
};

Answer Answer::Success(const Json &data) {
	return {.body = Json{{"status", "success"}, {"data", data}}.dump()};
}

Answer Answer::Fail(int errorCode, const std::string &error) {
	return {.body = Json{{"status", "fail"}, {"data", {{"error_code", errorCode}, {"error", error}}}}.dump()};
}

GameServer::GameServer(std::string currentVersion) : _host(std::make_unique<Host>(std::move(currentVersion))) {}
// Defined here because unique_ptr needs the complete Host to delete it, and the header only
// declares that class.
GameServer::~GameServer() = default;

std::string GameServer::Url(const std::string &path) const {
	return _host->http.Url("/qa" + path);
}

nlohmann::json GameServer::BootSettings() const {
	return {{"API_HOST_QA", Url("")},
			{"API_HOST_RELEASE", _host->http.Url("/release")},
			{"IsCheckVersion", true},
			{"VersionCdn", Url("")}};
}

void GameServer::SetAnswer(const std::string &path, Answer answer) {
	const std::lock_guard lock(_host->mutex);
	_host->chosen[path] = std::move(answer);
}

void GameServer::AnswerAsUsual(const std::string &path) {
	const std::lock_guard lock(_host->mutex);
	_host->chosen.erase(path);
}

void GameServer::SetOff(bool isOff) {
	const std::lock_guard lock(_host->mutex);
	_host->isOff = isOff;
}

void GameServer::SetTime(double seconds) {
	const std::lock_guard lock(_host->mutex);
	_host->time = seconds;
}

std::vector<GameServer::Request> GameServer::Received(const std::string &path) const {
	const std::lock_guard lock(_host->mutex);
	// A path that was never asked for gets an empty list here, so the caller sees no requests
	// rather than an error.
	return _host->received[path];
}

std::vector<Json> GameServer::Batches() const {
	const std::lock_guard lock(_host->mutex);
	return _host->batches;
}

size_t GameServer::SilencedCount() const {
	const std::lock_guard lock(_host->mutex);
	return _host->silenced;
}
