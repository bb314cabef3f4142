#pragma once

#include <filesystem>
#include <functional>
#include <map>
#include <memory>
#include <string>
#include <string_view>
#include <utility>
#include <vector>

namespace engine {

enum class HttpMethod { Get, Post };

enum class HttpOutcome {
	Ok,
	HttpError,	  // an answer came, but without a status from 200 to 299
	NetworkError, // no whole answer, or its file couldn't be written
	TimedOut
};

struct HttpAnswer {
	HttpOutcome outcome = HttpOutcome::NetworkError;
	int status = 0; // 0 without an answer
	std::string body;
	std::string error; // what went wrong, in words
};

struct HttpRequest {
	HttpMethod method = HttpMethod::Get;
	std::string url; // http or https, with its parameters already encoded
	std::vector<std::pair<std::string, std::string>> headers;
	std::string body; // of a POST; a form unless a Content-Type header says otherwise
	double timeoutSeconds = 10;
	std::filesystem::path saveTo; // when set, a good answer's body replaces this file and the answer's body is empty
};

// Sends requests while the game goes on. Answers wait for Update, so callbacks run on the game's own thread, in the
// order in which the requests finished. None runs after its request is cancelled or this object is gone.
class Http {
public:
	using Callback = std::function<void(HttpAnswer answer)>;

	Http();
	~Http();

	int Send(HttpRequest request, Callback callback);
	void Cancel(int id); // does nothing when the request has finished
	void Update();
	std::vector<int> UnderWay() const; // requests whose callbacks are still to run

private:
	class Worker;

	std::unique_ptr<Worker> _worker;
	std::map<int, Callback> _callbacks;
	int _nextId = 1;
};

// Keeps letters, digits and -._~ and writes every other byte as %XX.
std::string UrlEncode(std::string_view text);

// The body of a form, "key=value&key=value", in the given order.
std::string FormBody(const std::vector<std::pair<std::string, std::string>> &fields);

}
