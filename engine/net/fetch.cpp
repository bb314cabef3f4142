#include "engine/net/fetch.h"

#include "engine/async/scheduler.h"

#include <algorithm>
#include <optional>

namespace engine {
namespace {

bool IsPrivate(std::string_view url) {
	if (url.starts_with("https://"))
		return true;
	for (const std::string_view here : {"http://127.0.0.1", "http://localhost", "http://[::1]"})
		if (url.starts_with(here)) {
			std::string_view rest = url.substr(here.size());
			if (rest.starts_with(':'))
				rest.remove_prefix(std::min(rest.find_first_not_of("0123456789", 1), rest.size()));
			return rest.empty() || rest.starts_with('/');
		}
	return false;
}

// One try, which is called off when nobody waits for it any more.
class Try {
public:
	Try(Http &http, const HttpRequest &request)
		: _http(http), _id(http.Send(request, [this](HttpAnswer given) { answer = std::move(given); })) {}
	~Try() { _http.Cancel(_id); }
	Try(const Try &) = delete;
	Try &operator=(const Try &) = delete;

	std::optional<HttpAnswer> answer;

private:
	Http &_http;
	int _id;
};

HttpAnswer TimedOut() {
	return {.outcome = HttpOutcome::TimedOut, .error = "no answer came in time"};
}

Task<HttpAnswer> TryOnce(Http &http, const Clock &clock, const HttpRequest &request, double limit) {
	const double end = std::min(limit, clock.Now(TimeKind::Unscaled) + request.timeoutSeconds);
	Try attempt(http, request);
	co_await Until([&] { return attempt.answer || clock.Now(TimeKind::Unscaled) >= end; });
	co_return attempt.answer ? std::move(*attempt.answer) : TimedOut();
}

}

Task<HttpAnswer> Fetch(Http &http, const Clock &clock, HttpRequest request, Patience patience) {
	if (!IsPrivate(request.url))
		co_return HttpAnswer{.error = "the address must begin with https://"};

	const double limit = clock.Now(TimeKind::Unscaled) + patience.limitSeconds;
	const auto secondsLeft = [&] { return limit - clock.Now(TimeKind::Unscaled); };
	for (int retry = 1;; ++retry) {
		HttpAnswer answer = co_await TryOnce(http, clock, request, limit);
		if (answer.outcome == HttpOutcome::Ok || retry > patience.retries || secondsLeft() <= 0)
			co_return answer;
		if (patience.onRetry)
			patience.onRetry(retry, answer);
		const bool isCutShort = secondsLeft() <= patience.delaySeconds;
		co_await Milliseconds(std::min(patience.delaySeconds, secondsLeft()) * 1000, TimeKind::Unscaled);
		if (isCutShort)
			co_return TimedOut();
	}
}

}
