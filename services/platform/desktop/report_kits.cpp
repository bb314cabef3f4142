// The kits that only listen: each call becomes a line of the report log.
#include "services/platform/desktop/desktop_kits.h"

#include "engine/core/log.h"
#include "services/platform/desktop/answers.h"
#include "services/platform/desktop/folder.h"
#include "services/platform/desktop/report_log.h"

namespace JXLite::Desktop {
namespace {

using Text = const std::string &;

// Gives a kit its way to the log. The kit's interface is the base, so a class derived from Logging
// overrides the kit's methods and passes their arguments to Write.
template <class Kit> class Logging : public Kit {
public:
	explicit Logging(std::shared_ptr<ReportLog> log) : _log(std::move(log)) {}

protected:
	// Each word becomes a temporary string that lasts until the end of this statement, so the log
	// may view it during the call but must not keep the view.
	template <class... Words> void Write(const Words &...words) { _log->Write({fmt::to_string(words)...}); }

private:
	std::shared_ptr<ReportLog> _log;
};

class Analytics final : public Logging<TAKit> {
public:
	using Logging::Logging;
	void InitSDK(Text, Text serverUrl, bool isDebug) override {
		Write("analytics_init", serverUrl, isDebug ? "debug" : "");
	}
	// An empty firstCheckId leaves no gap, as ReportLog skips empty words: Track("shop_box", "{}",
	// "") becomes the line track shop_box {}.
	void Track(Text event, Text payload, Text firstCheckId) override { Write("track", event, payload, firstCheckId); }
	void Login(Text uid) override { Write("login", uid); }
	void UserSet(Text json) override { Write("user_set", json); }
	void UserSetOnce(Text json) override { Write("user_set_once", json); }
	void UserAdd(Text json) override { Write("user_add", json); }
	void SetSuperProperties(Text json) override { Write("super", json); }
	void TimeEvent(Text event) override { Write("time_event", event); }
	// ReportLog flushes after each line, so nothing waits here; the line only shows that the game
	// asked.
	void Flush() override { Write("flush"); }
};

class Campaigns final : public Logging<CampaignKit> {
public:
	using Logging::Logging;
	// The link is handed over before Init returns, so the listener must be ready by then.
	void Init(TextListener onLink) override { onLink(Answers::Read(Folder()).link); }
	void LogEvent(Text event) override { Write("campaign_event", event); }
	void LogPurchase(double price, Text currency, int count, Text contentId) override {
		Write("campaign_purchase", price, currency, count, contentId);
	}
	void LogLevelEnd(Text level, bool isSuccess) override { Write("campaign_level_end", level, isSuccess); }
	void LogTutorialComplete() override { Write("campaign_tutorial_complete"); }
};

class Performance final : public Logging<PerformanceKit> {
public:
	using Logging::Logging;
	void InitContext(Text) override { Write("performance_init"); }
	void SetUserId(Text uid) override { Write("performance_user", uid); }
	void MarkLoadlevel(Text scene, int quality) override { Write("scene_begins", scene, quality); }
	// Names no scene, so it belongs to the last scene_begins above it in the log, and so does
	// scene_ends.
	void MarkLoadlevelCompleted() override { Write("scene_loaded"); }
	void MarkLevelFin() override { Write("scene_ends"); }
	void PostNetworkLatency(int milliseconds, Text address) override { Write("latency", milliseconds, address); }
};

// Crashes themselves are the operating system's to record.
class Crashes final : public Logging<CrashKit> {
public:
	using Logging::Logging;
	void ConfigCrashServerUrl(Text url) override { Write("crash_server", url); }
	void InitWithAppId(Text) override { Write("crash_init"); }
	void EnableExceptionHandler() override { Write("crash_handler"); }
	void SetUserId(Text uid) override { Write("crash_user", uid); }
};

}

// A new ReportLog begins a new run in the file, so the kits of one run must be given the same log;
// with one each, ReadLastRun would return only what follows the last "start".
std::unique_ptr<TAKit> MakeTAKit(std::shared_ptr<ReportLog> log) {
	return std::make_unique<Analytics>(log);
}
std::unique_ptr<CampaignKit> MakeCampaignKit(std::shared_ptr<ReportLog> log) {
	return std::make_unique<Campaigns>(log);
}
std::unique_ptr<PerformanceKit> MakePerformanceKit(std::shared_ptr<ReportLog> log) {
	return std::make_unique<Performance>(log);
}
std::unique_ptr<CrashKit> MakeCrashKit(std::shared_ptr<ReportLog> log) {
	return std::make_unique<Crashes>(log);
}

}
