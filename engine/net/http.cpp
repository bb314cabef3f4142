#include "engine/net/http.h"

#include "engine/core/files.h"

#include <curl/curl.h>
#include <fmt/format.h>

#include <algorithm>
#include <array>
#include <deque>
#include <mutex>
#include <optional>
#include <stop_token>
#include <thread>

#include <signal.h>
#include <strings.h>

namespace engine {
namespace {

constexpr int LongestSleepMilliseconds = 60 * 60 * 1000;
constexpr size_t LargestBody = 16 << 20; // bytes; an answer that never ends would fill the memory

struct EasyCloser {
	void operator()(CURL *easy) const { curl_easy_cleanup(easy); }
};
struct MultiCloser {
	void operator()(CURLM *multi) const { curl_multi_cleanup(multi); }
};
struct ListCloser {
	void operator()(curl_slist *list) const { curl_slist_free_all(list); }
};

// One request, running from the moment it is made.
class Transfer {
public:
	Transfer(CURLM *multi, int id, HttpRequest request);
	~Transfer() { curl_multi_remove_handle(_multi, _easy.get()); }
	Transfer(const Transfer &) = delete;
	Transfer &operator=(const Transfer &) = delete;

	int Id() const { return _id; }
	HttpAnswer Finish(CURLcode result);

private:
	void SetUp();
	void SetUpHeaders();

	CURLM *_multi;
	std::unique_ptr<CURL, EasyCloser> _easy{curl_easy_init()};
	std::unique_ptr<curl_slist, ListCloser> _headers;
	std::array<char, CURL_ERROR_SIZE> _error{};
	int _id;
	HttpRequest _request;
	std::string _body;
};

// Taking less than was given breaks the transfer off.
size_t AppendBody(char *bytes, size_t size, size_t count, void *into) {
	auto &body = *static_cast<std::string *>(into);
	if (body.size() + size * count > LargestBody)
		return 0;
	body.append(bytes, size * count);
	return size * count;
}

Transfer::Transfer(CURLM *multi, int id, HttpRequest request) : _multi(multi), _id(id), _request(std::move(request)) {
	SetUp();
	SetUpHeaders();
	curl_multi_add_handle(_multi, _easy.get());
}

void Transfer::SetUp() {
	CURL *easy = _easy.get();
	curl_easy_setopt(easy, CURLOPT_PRIVATE, this);
	curl_easy_setopt(easy, CURLOPT_ERRORBUFFER, _error.data());
	curl_easy_setopt(easy, CURLOPT_URL, _request.url.c_str());
	curl_easy_setopt(easy, CURLOPT_TIMEOUT_MS, static_cast<long>(_request.timeoutSeconds * 1000));
	curl_easy_setopt(easy, CURLOPT_WRITEFUNCTION, AppendBody);
	curl_easy_setopt(easy, CURLOPT_WRITEDATA, &_body);
	if (_request.method == HttpMethod::Post) {
		curl_easy_setopt(easy, CURLOPT_POSTFIELDSIZE_LARGE, static_cast<curl_off_t>(_request.body.size()));
		curl_easy_setopt(easy, CURLOPT_POSTFIELDS, _request.body.data());
	}

	// What began encrypted stays encrypted.
	const bool isEncrypted = ::strncasecmp(_request.url.c_str(), "https:", 6) == 0;
	curl_easy_setopt(easy, CURLOPT_PROTOCOLS_STR, "http,https");
	curl_easy_setopt(easy, CURLOPT_REDIR_PROTOCOLS_STR, isEncrypted ? "https" : "http,https");
	curl_easy_setopt(easy, CURLOPT_FOLLOWLOCATION, 1L);
	curl_easy_setopt(easy, CURLOPT_MAXREDIRS, 10L);

	curl_easy_setopt(easy, CURLOPT_NOSIGNAL, 1L);
	// Without this, giving up on a name that can't be looked up would hold up everything else.
	curl_easy_setopt(easy, CURLOPT_QUICK_EXIT, 1L);
}

void Transfer::SetUpHeaders() {
	const auto add = [this](const std::string &line) {
		_headers.reset(curl_slist_append(_headers.release(), line.c_str()));
	};
	add("Expect:"); // else a large body waits a second for servers that don't know this header
	for (const auto &[name, value] : _request.headers)
		add(name + ": " + value);
	curl_easy_setopt(_easy.get(), CURLOPT_HTTPHEADER, _headers.get());
}

HttpAnswer Transfer::Finish(CURLcode result) {
	HttpAnswer answer;
	if (result != CURLE_OK) {
		answer.outcome = result == CURLE_OPERATION_TIMEDOUT ? HttpOutcome::TimedOut : HttpOutcome::NetworkError;
		answer.error = _error.front() ? _error.data() : curl_easy_strerror(result);
		return answer;
	}
	long status = 0;
	curl_easy_getinfo(_easy.get(), CURLINFO_RESPONSE_CODE, &status);
	answer.status = static_cast<int>(status);
	answer.body = std::move(_body);
	if (status < 200 || status > 299) {
		answer.outcome = HttpOutcome::HttpError;
		answer.error = fmt::format("the server answered with status {}", status);
		return answer;
	}
	answer.outcome = HttpOutcome::Ok;
	if (!_request.saveTo.empty()) {
		if (!WriteFileAtomically(_request.saveTo, answer.body)) {
			answer.outcome = HttpOutcome::NetworkError;
			answer.error = fmt::format("{} can't be written", _request.saveTo.string());
		}
		answer.body.clear();
	}
	return answer;
}

// What the worker tells the game.
struct Report {
	int id;
	HttpAnswer answer;
};

}

// Runs all transfers on a single thread of its own, which sleeps until the network or the game wakes it.
class Http::Worker {
public:
	~Worker() {
		_thread.request_stop();
		curl_multi_wakeup(_multi.get());
	}

	void Send(int id, HttpRequest request);
	void Cancel(int id);
	size_t CountReports();
	std::optional<Report> TakeReport();

private:
	void Run(const std::stop_token &stop);
	void TakeOrders();
	void CollectFinished();

	std::unique_ptr<CURLM, MultiCloser> _multi{curl_multi_init()};

	std::mutex _mutex; // for the three below
	std::vector<std::pair<int, HttpRequest>> _sent;
	std::vector<int> _cancelled;
	std::deque<Report> _reports;

	std::map<int, Transfer> _transfers;
	std::jthread _thread{[this](const std::stop_token &stop) { Run(stop); }};
};

void Http::Worker::Send(int id, HttpRequest request) {
	{
		std::lock_guard guard(_mutex);
		_sent.emplace_back(id, std::move(request));
	}
	curl_multi_wakeup(_multi.get());
}

void Http::Worker::Cancel(int id) {
	{
		std::lock_guard guard(_mutex);
		_cancelled.push_back(id);
	}
	curl_multi_wakeup(_multi.get());
}

size_t Http::Worker::CountReports() {
	std::lock_guard guard(_mutex);
	return _reports.size();
}

std::optional<Report> Http::Worker::TakeReport() {
	std::lock_guard guard(_mutex);
	if (_reports.empty())
		return std::nullopt;
	Report report = std::move(_reports.front());
	_reports.pop_front();
	return report;
}

void Http::Worker::Run(const std::stop_token &stop) {
	// Signals are for the game's own thread, and a connection that breaks must not end the game with one.
	sigset_t all;
	sigfillset(&all);
	pthread_sigmask(SIG_BLOCK, &all, nullptr);

	while (!stop.stop_requested()) {
		TakeOrders();
		int running = 0;
		curl_multi_perform(_multi.get(), &running);
		CollectFinished();
		curl_multi_poll(_multi.get(), nullptr, 0, LongestSleepMilliseconds, nullptr);
	}
}

void Http::Worker::TakeOrders() {
	std::lock_guard guard(_mutex);
	for (auto &[id, request] : _sent)
		_transfers.try_emplace(id, _multi.get(), id, std::move(request));
	_sent.clear();
	for (const int id : _cancelled)
		_transfers.erase(id);
	_cancelled.clear();
}

void Http::Worker::CollectFinished() {
	int left = 0;
	while (const CURLMsg *message = curl_multi_info_read(_multi.get(), &left)) {
		Transfer *transfer = nullptr;
		curl_easy_getinfo(message->easy_handle, CURLINFO_PRIVATE, &transfer);
		HttpAnswer answer = transfer->Finish(message->data.result);
		const int id = transfer->Id();
		_transfers.erase(id);
		std::lock_guard guard(_mutex);
		_reports.push_back({id, std::move(answer)});
	}
}

Http::Http() {
	curl_global_init(CURL_GLOBAL_DEFAULT);
	_worker = std::make_unique<Worker>();
}

Http::~Http() = default;

int Http::Send(HttpRequest request, Callback callback) {
	const int id = _nextId++;
	_callbacks.emplace(id, std::move(callback));
	_worker->Send(id, std::move(request));
	return id;
}

void Http::Cancel(int id) {
	if (_callbacks.erase(id) > 0)
		_worker->Cancel(id);
}

void Http::Update() {
	// Only what has finished by now: callbacks that send again can't hold up the frame.
	for (size_t left = _worker->CountReports(); left > 0; --left) {
		std::optional<Report> report = _worker->TakeReport();
		const auto found = report ? _callbacks.find(report->id) : _callbacks.end();
		if (found == _callbacks.end())
			continue;
		const Callback onAnswer = std::move(found->second);
		_callbacks.erase(found);
		if (onAnswer)
			onAnswer(std::move(report->answer));
	}
}

std::vector<int> Http::UnderWay() const {
	std::vector<int> ids;
	for (const auto &[id, callback] : _callbacks)
		ids.push_back(id);
	return ids;
}

std::string UrlEncode(std::string_view text) {
	std::string encoded;
	for (const char c : text) {
		const bool isPlain = (c >= 'a' && c <= 'z') || (c >= 'A' && c <= 'Z') || (c >= '0' && c <= '9') || c == '-' ||
							 c == '.' || c == '_' || c == '~';
		if (isPlain)
			encoded += c;
		else
			encoded += fmt::format("%{:02X}", static_cast<unsigned char>(c));
	}
	return encoded;
}

std::string FormBody(const std::vector<std::pair<std::string, std::string>> &fields) {
	std::string body;
	for (const auto &[key, value] : fields) {
		if (!body.empty())
			body += '&';
		body += UrlEncode(key) + '=' + UrlEncode(value);
	}
	return body;
}

}
