#include "engine/net/http.h"

#include "engine/core/files.h"

#include <curl/curl.h>
#include <fmt/format.h>

#include <algorithm>
#include <array>
#include <chrono>
#include <deque>
#include <limits>
#include <mutex>
#include <optional>
#include <stop_token>
#include <thread>

#include <signal.h>
#include <strings.h>

namespace engine {
namespace {

using Clock = std::chrono::steady_clock;

struct EasyCloser {
	void operator()(CURL *easy) const { curl_easy_cleanup(easy); }
};
struct MultiCloser {
	void operator()(CURLM *multi) const { curl_multi_cleanup(multi); }
};
struct ListCloser {
	void operator()(curl_slist *list) const { curl_slist_free_all(list); }
};

// One request through all its tries.
class Transfer {
public:
	Transfer(CURLM *multi, int id, HttpRequest request);
	~Transfer() { curl_multi_remove_handle(_multi, _easy.get()); }
	Transfer(const Transfer &) = delete;
	Transfer &operator=(const Transfer &) = delete;

	int Id() const { return _id; }
	// When the next try is to start; nothing while one runs.
	std::optional<Clock::time_point> Due() const { return _due; }
	void Start();

	// Ends a try and tells what came of it.
	HttpAnswer Finish(CURLcode result);
	// Plans another try and gives its number, or 0 when there is none left.
	int Retry();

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
	int _retries = 0;
	std::optional<Clock::time_point> _due = Clock::now();
};

size_t AppendBody(char *bytes, size_t size, size_t count, void *body) {
	static_cast<std::string *>(body)->append(bytes, size * count);
	return size * count;
}

Transfer::Transfer(CURLM *multi, int id, HttpRequest request) : _multi(multi), _id(id), _request(std::move(request)) {
	SetUp();
	SetUpHeaders();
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

void Transfer::Start() {
	_due.reset();
	_body.clear();
	_error.front() = '\0';
	curl_multi_add_handle(_multi, _easy.get());
}

HttpAnswer Transfer::Finish(CURLcode result) {
	curl_multi_remove_handle(_multi, _easy.get());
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

int Transfer::Retry() {
	if (_retries + 1 >= _request.tries)
		return 0;
	_due = Clock::now() +
		   std::chrono::duration_cast<Clock::duration>(std::chrono::duration<double>(_request.retryDelaySeconds));
	return ++_retries;
}

// What the worker tells the game: the final answer, or a failure that another try follows.
struct Report {
	int id;
	int retry; // 0 for the final answer
	HttpAnswer answer;
};

}

// Runs all transfers on a single thread of its own, which sleeps until the network, the game or a retry wakes it.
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
	void StartDueTries();
	void CollectFinished();
	int MillisecondsToNextTry() const;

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
		StartDueTries();
		int running = 0;
		curl_multi_perform(_multi.get(), &running);
		CollectFinished();
		curl_multi_poll(_multi.get(), nullptr, 0, MillisecondsToNextTry(), nullptr);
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

void Http::Worker::StartDueTries() {
	const auto now = Clock::now();
	for (auto &[id, transfer] : _transfers)
		if (transfer.Due() && *transfer.Due() <= now)
			transfer.Start();
}

void Http::Worker::CollectFinished() {
	int left = 0;
	while (const CURLMsg *message = curl_multi_info_read(_multi.get(), &left)) {
		Transfer *transfer = nullptr;
		curl_easy_getinfo(message->easy_handle, CURLINFO_PRIVATE, &transfer);
		HttpAnswer answer = transfer->Finish(message->data.result);
		const int id = transfer->Id();
		const int retry = answer.outcome == HttpOutcome::Ok ? 0 : transfer->Retry();
		if (retry == 0)
			_transfers.erase(id);
		std::lock_guard guard(_mutex);
		_reports.push_back({id, retry, std::move(answer)});
	}
}

int Http::Worker::MillisecondsToNextTry() const {
	auto next = Clock::now() + std::chrono::hours(1);
	for (const auto &[id, transfer] : _transfers)
		next = std::min(next, transfer.Due().value_or(next));
	const auto wait = std::chrono::ceil<std::chrono::milliseconds>(next - Clock::now()).count();
	return static_cast<int>(std::max<decltype(wait)>(wait, 0));
}

Http::Http() {
	curl_global_init(CURL_GLOBAL_DEFAULT);
	_worker = std::make_unique<Worker>();
}

Http::~Http() = default;

int Http::Send(HttpRequest request, Callback callback) {
	const int id = _nextId++;
	_listeners.emplace(id, Listener{std::move(callback), std::exchange(request.onRetry, nullptr)});
	_worker->Send(id, std::move(request));
	return id;
}

void Http::Cancel(int id) {
	if (_listeners.erase(id) > 0)
		_worker->Cancel(id);
}

void Http::Update() {
	// Only what has finished by now: callbacks that send again can't hold up the frame.
	for (size_t left = _worker->CountReports(); left > 0; --left) {
		std::optional<Report> report = _worker->TakeReport();
		const auto found = report ? _listeners.find(report->id) : _listeners.end();
		if (found == _listeners.end())
			continue;
		if (report->retry > 0) {
			// A copy, since the listener may cancel the request and so remove itself.
			if (const auto onRetry = found->second.onRetry)
				onRetry(report->retry, report->answer);
			continue;
		}
		const Callback onAnswer = std::move(found->second.onAnswer);
		_listeners.erase(found);
		if (onAnswer)
			onAnswer(std::move(report->answer));
	}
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
