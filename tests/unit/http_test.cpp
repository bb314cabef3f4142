/*
 * Drives Http and Fetch against a local server whose routes answer, redirect, fail twice or hang.
 * Requests run in the background, but their answers are handed over during Update, so the helpers
 * call it in a loop. Ask waits in real time for one plain request, while Play runs a Fetch
 * coroutine through made-up frames on the fixture's clock, where seconds of delay pass quickly.
 * The server's handlers and the test share the atomics visits and released.
 */
#include "engine/async/scheduler.h"
#include "engine/core/files.h"
#include "engine/net/fetch.h"
#include "engine/net/http.h"
#include "tests/support/http_server.h"
#include "tests/support/temporary_folder.h"

#include <gtest/gtest.h>

#include <openssl/evp.h>
#include <openssl/x509.h>

#include <atomic>
#include <chrono>
#include <optional>

using namespace engine;
using namespace std::chrono_literals;

namespace {

template <class Condition> void UpdateUntil(Http &http, Condition condition) {
	const auto end = std::chrono::steady_clock::now() + 20s;
	while (!condition()) {
		// The assertion leaves only this function, so a caller goes on after a failure; Ask then
		// returns an empty answer.
		ASSERT_LT(std::chrono::steady_clock::now(), end) << "nothing happened";
		http.Update();
		std::this_thread::sleep_for(1ms);
	}
}

HttpAnswer Ask(Http &http, HttpRequest request) {
	std::optional<HttpAnswer> answer;
	http.Send(std::move(request), [&](HttpAnswer given) { answer = std::move(given); });
	UpdateUntil(http, [&] { return answer.has_value(); });
	return answer.value_or(HttpAnswer{});
}

}

class HttpTest : public testing::Test {
protected:
	void SetUp() override {
		auto &routes = server.Routes();
		routes.Get("/name", [](const httplib::Request &request, httplib::Response &response) {
			response.set_content(request.get_param_value("name") + request.get_header_value("X-Mark"), "text/plain");
		});
		routes.Post("/form", [](const httplib::Request &request, httplib::Response &response) {
			// The key a& is found only if the form's keys are encoded as well as its values.
			response.set_content(request.get_param_value("b") + request.get_param_value("a&"), "text/plain");
		});
		routes.Post("/echo", [](const httplib::Request &request, httplib::Response &response) {
			response.set_content(request.get_header_value("Content-Type") + request.body, "text/plain");
		});
		routes.Get("/moved", [](const httplib::Request &, httplib::Response &response) {
			response.set_redirect("/name?name=moved");
		});
		routes.Get("/shaky", [this](const httplib::Request &, httplib::Response &response) {
			// Visits 1 and 2 get 503, and from the third on it is 200; a test can set visits to
			// choose where it begins.
			response.status = ++visits < 3 ? 503 : 200;
			response.set_content("visit " + std::to_string(visits), "text/plain");
		});
		routes.Get("/stuck", [this](const httplib::Request &, httplib::Response &) {
			// Counts the visit before it hangs, so that a test can tell that the request has
			// arrived.
			for (++visits; !released;)
				std::this_thread::sleep_for(1ms);
		});
		server.Start();
	}
	// Lets go of handlers still waiting in /stuck before the fixture's members are destroyed.
	void TearDown() override { released = true; }

	// Both stand before server, so that they outlive the handlers that use them.
	std::atomic<int> visits = 0;
	std::atomic<bool> released = false;
	HttpServer server;
	Http http;
	Clock clock;
	Scheduler scheduler{clock};

	// Frames of a paused game until the answer is there. None passes while an answer is to be expected.
	HttpAnswer Play(HttpRequest request, Patience patience) {
		// Has to be read before request is moved into Fetch.
		const bool isAnswered = !request.url.ends_with("/stuck");
		// With a scale of 0 only unscaled time passes, and that is what delays and limits have to
		// count.
		clock.timeScale = 0;
		std::optional<HttpAnswer> answer;
		// The coroutine takes its values as parameters and not as captures: the closure dies at
		// the end of the statement, while parameters live on in the coroutine's frame.
		[](Task<HttpAnswer> fetch, std::optional<HttpAnswer> &into) -> Task<> {
			into = co_await fetch;
		}(Fetch(http, clock, std::move(request), std::move(patience)), answer);
		while (!answer && clock.Now(TimeKind::Unscaled) < 100) {
			// Nothing may be under way when time moves on, so a slow answer costs no time on the
			// clock. For /stuck the condition holds at once, and each frame just adds its 0.05
			// seconds.
			UpdateUntil(http, [&] { return !isAnswered || http.UnderWay().empty(); });
			clock.BeginFrame(0.05);
			scheduler.ResumeDue();
		}
		// Throws if the clock reached 100 without an answer.
		return answer.value();
	}
};

TEST_F(HttpTest, BringsAnswers) {
	// Holds characters with a meaning of their own in addresses and forms, and one beyond ASCII.
	const std::string text = "a b&c=Ł/?#%+";
	const auto get = Ask(http, {.url = server.Url("/name?name=" + UrlEncode(text)), .headers = {{"X-Mark", "!"}}});
	EXPECT_EQ(get.outcome, HttpOutcome::Ok) << get.error;
	EXPECT_EQ(get.status, 200);
	EXPECT_EQ(get.body, text + "!");

	const auto form = Ask(
		http, {.method = HttpMethod::Post, .url = server.Url("/form"), .body = FormBody({{"b", text}, {"a&", "="}})});
	EXPECT_EQ(form.body, text + "=");

	// The zero byte at the end would be lost if the body were handled as a C string.
	const std::string big = std::string(2000000, 'x') + std::string(1, '\0');
	const auto json = Ask(http, {.method = HttpMethod::Post,
								 .url = server.Url("/echo"),
								 .headers = {{"Content-Type", "application/json"}},
								 .body = big});
	EXPECT_EQ(json.body, "application/json" + big);
	EXPECT_EQ(Ask(http, {.url = server.Url("/moved")}).body, "moved");
}

TEST_F(HttpTest, TriesAgainAfterAnErrorStatus) {
	std::vector<std::pair<int, int>> retries;
	const auto onRetry = [&](int retry, const HttpAnswer &failure) { retries.emplace_back(retry, failure.status); };
	// One retry makes two tries, and the pause between them is the 2 seconds that the clock shows
	// afterwards.
	const Patience patience{.retries = 1, .delaySeconds = 2, .onRetry = onRetry};

	const auto failed = Play({.url = server.Url("/shaky")}, patience);
	EXPECT_NEAR(clock.Now(TimeKind::Unscaled), 2, 0.2);
	EXPECT_EQ(failed.outcome, HttpOutcome::HttpError);
	EXPECT_EQ(failed.status, 503);
	EXPECT_EQ(failed.body, "visit 2") << "the last answer, and nothing of the first";
	EXPECT_FALSE(failed.error.empty());

	// The next visit is then the second, which fails, and the retry is the third, which gets 200.
	visits = 1;
	EXPECT_EQ(Play({.url = server.Url("/shaky")}, patience).outcome, HttpOutcome::Ok);
	EXPECT_EQ(retries, (std::vector<std::pair<int, int>>{{1, 503}, {1, 503}}));
}

TEST_F(HttpTest, GivesUpAfterTheTimeOut) {
	EXPECT_EQ(Ask(http, {.url = server.Url("/stuck"), .timeoutSeconds = 0.05}).outcome, HttpOutcome::TimedOut);

	// These 6 seconds are 120 frames of 0.05 on the clock, unlike the 0.05 real seconds above.
	const HttpRequest stuck{.url = server.Url("/stuck"), .timeoutSeconds = 6};
	EXPECT_EQ(Play(stuck, {.retries = 1, .delaySeconds = 2}).outcome, HttpOutcome::TimedOut);
	EXPECT_NEAR(clock.Now(TimeKind::Unscaled), 6 + 2 + 6, 0.2);
	// The first try ends after 6 seconds and the pause would last until 8, but the limit cuts it
	// off at 7. The clock runs on from the 14 seconds of the call before.
	EXPECT_EQ(Play(stuck, {.retries = 3, .delaySeconds = 2, .limitSeconds = 7}).outcome, HttpOutcome::TimedOut);
	EXPECT_NEAR(clock.Now(TimeKind::Unscaled), 14 + 7, 0.3) << "the limit ends the pause between two tries too";
	EXPECT_TRUE(http.UnderWay().empty());
}

TEST_F(HttpTest, FetchesWithoutEncryptionOnlyFromThisMachine) {
	for (const char *url :
		 {"http://a.invalid/", "http://127.0.0.1.a.invalid/", "http://localhost:1@a.invalid/", "a.invalid"})
		EXPECT_NE(Play({.url = url}, {.retries = 3}).error.find("https"), std::string::npos) << url;
	// The refusal comes before Play begins its first frame, so the count stays at 0.
	EXPECT_EQ(clock.Frame(), 0) << "nothing was sent or tried again";
}

TEST_F(HttpTest, AnswersComeOnTheUpdatingThreadInTheirOrder) {
	std::vector<std::string> order;
	const auto note = [&, thread = std::this_thread::get_id()](HttpAnswer answer) {
		EXPECT_EQ(std::this_thread::get_id(), thread);
		order.push_back(answer.body);
	};
	http.Send({.url = server.Url("/stuck")}, note);
	http.Send({.url = server.Url("/name?name=quick")}, note);
	// The quick one overtakes: answers come in the order in which they finish, not in the order of
	// sending.
	UpdateUntil(http, [&] { return order.size() == 1; });
	released = true;
	UpdateUntil(http, [&] { return order.size() == 2; });
	EXPECT_EQ(order, (std::vector<std::string>{"quick", ""}));
}

TEST_F(HttpTest, ACancelledRequestStaysSilent) {
	const int stuck = http.Send({.url = server.Url("/stuck")}, [](HttpAnswer) { FAIL() << "cancelled"; });
	// Waiting for the visit makes sure that the request is already running when it is cancelled.
	UpdateUntil(http, [&] { return visits == 1; });
	http.Cancel(stuck);
	released = true;

	// Whichever comes first cancels the other, which may have its answer already.
	int answers = 0;
	// Both ids are set before a callback reads them, as callbacks run during Update, which is
	// first called after the loop.
	int ids[2];
	for (int i = 0; i < 2; ++i)
		ids[i] = http.Send({.url = server.Url("/name")}, [&, i](HttpAnswer) {
			++answers;
			http.Cancel(ids[1 - i]);
		});
	// Gives both answers time to arrive, so that the second is likely to be ready when the first
	// callback cancels it.
	std::this_thread::sleep_for(50ms);
	UpdateUntil(http, [&] { return answers > 0; });
	// Another whole request keeps Update running long enough for a wrongly kept second answer to
	// show up.
	Ask(http, {.url = server.Url("/name")});
	EXPECT_EQ(answers, 1);
}

TEST_F(HttpTest, EndsAtOnceWithRequestsRunning) {
	auto ending = std::make_unique<Http>();
	const auto fail = [](HttpAnswer) { FAIL() << "the game is over"; };
	ending->Send({.url = server.Url("/stuck")}, fail);
	ending->Send({.url = server.Url("/missing")}, fail);
	ending->Send({.url = server.Url("/name")}, fail);
	// Update is never called on ending, so an answer that has already arrived must be dropped as
	// well.
	while (visits == 0)
		std::this_thread::sleep_for(1ms);
	const auto start = std::chrono::steady_clock::now();
	// /stuck is released only in TearDown, so the destructor can't wait for its answer.
	ending.reset();
	EXPECT_LT(std::chrono::steady_clock::now() - start, 5s);
}

TEST_F(HttpTest, ADownloadReplacesItsFileOnlyWhenItIsGood) {
	TemporaryFolder folder;
	const auto file = folder.Path() / "new" / "patch.zip";
	const auto good = Ask(http, {.url = server.Url("/name?name=patch"), .saveTo = file});
	EXPECT_EQ(good.outcome, HttpOutcome::Ok);
	EXPECT_EQ(good.body, "");
	EXPECT_EQ(ReadFile(file), "patch");

	// An error status must not put the server's error text in place of the good file.
	EXPECT_EQ(Ask(http, {.url = server.Url("/missing"), .saveTo = file}).status, 404);
	EXPECT_EQ(ReadFile(file), "patch");
	// patch.zip is a file, so nothing can be created below it.
	const auto unwritten = Ask(http, {.url = server.Url("/name"), .saveTo = file / "below a file"});
	EXPECT_EQ(unwritten.outcome, HttpOutcome::NetworkError);
}

namespace {

// A server whose certificate nobody has signed but itself.
std::unique_ptr<httplib::Server> MakeUntrustedServer() {
	const std::unique_ptr<EVP_PKEY, decltype(&EVP_PKEY_free)> key(EVP_EC_gen("P-256"), EVP_PKEY_free);
	const std::unique_ptr<X509, decltype(&X509_free)> certificate(X509_new(), X509_free);
	// Valid from now on for 3600 seconds, so the dates give no reason to refuse it.
	X509_gmtime_adj(X509_getm_notBefore(certificate.get()), 0);
	X509_gmtime_adj(X509_getm_notAfter(certificate.get()), 3600);
	X509_set_pubkey(certificate.get(), key.get());
	X509_NAME_add_entry_by_txt(X509_get_subject_name(certificate.get()), "CN", MBSTRING_ASC,
							   reinterpret_cast<const unsigned char *>("127.0.0.1"), -1, -1, 0);
	// Issuer and subject are the same, as in any self-signed certificate. Signing comes last
	// because the signature covers the fields set before.
	X509_set_issuer_name(certificate.get(), X509_get_subject_name(certificate.get()));
	X509_sign(certificate.get(), key.get(), EVP_sha256());
	return std::make_unique<httplib::SSLServer>(certificate.get(), key.get());
}

}

TEST_F(HttpTest, AnAnswerWithoutEndIsBrokenOff) {
	// Stands before endless, whose handler adds to it.
	size_t sent = 0;
	HttpServer endless;
	endless.Routes().Get("/", [&](const httplib::Request &, httplib::Response &response) {
		response.set_chunked_content_provider("text/plain", [&](size_t, httplib::DataSink &sink) {
			const std::string megabyte(1 << 20, 'x');
			sent += megabyte.size();
			return sink.write(megabyte.data(), megabyte.size());
		});
	});
	endless.Start();
	EXPECT_EQ(Ask(http, {.url = endless.Url("/")}).outcome, HttpOutcome::NetworkError);
	// The provider itself never stops, so the client has to hang up before 64 MiB have been handed
	// out.
	EXPECT_LT(sent, 64u << 20);
}

TEST_F(HttpTest, RefusesWhatItCannotTrust) {
	HttpServer untrusted(MakeUntrustedServer());
	untrusted.Routes().Get(
		"/", [](const httplib::Request &, httplib::Response &response) { response.set_content("x", "text/plain"); });
	untrusted.Start();
	const auto answer = Ask(http, {.url = untrusted.Url("/", "https")});
	EXPECT_EQ(answer.outcome, HttpOutcome::NetworkError);
	EXPECT_NE(answer.error.find("certificate"), std::string::npos) << answer.error;

	// Other schemes, an empty address and one without a host must each bring an answer with an
	// error text, not silence.
	for (const char *url : {"file:///etc/hostname", "ftp://127.0.0.1/", "", "http://"}) {
		const auto refused = Ask(http, {.url = url});
		EXPECT_EQ(refused.outcome, HttpOutcome::NetworkError) << url;
		EXPECT_FALSE(refused.error.empty()) << url;
	}
}
