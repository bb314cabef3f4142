/*
 * Sends the log-in, the first registration on a device and the advert tag to analytics. TrackLogin
 * identifies the user first, so that the events and properties after it belong to that uid.
 * TrackAdTag splits and normalises the install link before it reports anything.
 */
#include "services/analytics/account_events.h"

#include <algorithm>
#include <ctime>

#include <fmt/chrono.h>

#include "engine/app/engine.h"
#include "engine/storage/cipher.h"
#include "framework/game.h"
#include "services/analytics/ta_sdk.h"
#include "services/platform/sdk_constant.h"

namespace JXLite::TAUtils {
namespace {

using namespace SDKConstant::PackageConfig;
using TASDK::OneJson;

constexpr const char *RegisteredKey = "register";

void TrackRegistration(bool isNewAccount) {
	constexpr int secondsPerHour = 3600;
	const auto now = static_cast<std::time_t>(Game::Current().engine.clock.WallNow());
	tzset(); // `timezone` then holds the seconds west of UTC, without summer time
	if (isNewAccount)
		TASDK::Track(TAEvents::AccRegister, false);
	TASDK::UserSetOnce(OneJson("register_time", fmt::format("{:%Y-%m-%d %H:%M:%S}", fmt::localtime(now))));
	// Whole hours east of UTC: at UTC+8 `timezone` is -28800, which gives 8. A part of an hour is
	// cut off, so UTC+5:30 gives 5.
	TASDK::UserSetOnce(OneJson("zone_offset", -timezone / secondsPerHour));
	TASDK::UserSetOnce(OneJson("register_cid", GetCID()));
	TASDK::Track(TAEvents::Register, false);
	TASDK::UserSet(OneJson("player_cup", 0));
}

struct Link {
	std::string scheme, path;
	std::string canonical; // scheme and host in lower case, and a path of "/" at least
};

std::optional<Link> ReadLink(std::string text) {
	const size_t colon = text.find("://");
	if (colon == text.npos)
		return std::nullopt;
	const size_t path = std::min(text.find_first_of("/?#", colon + 3), text.size());
	// Stops at the path, since the case of a tag must survive.
	std::transform(text.begin(), text.begin() + path, text.begin(), [](unsigned char c) { return std::tolower(c); });
	// When the link ends with the host, `path` equals the size and text[path] reads the
	// terminating zero, so the slash is appended.
	if (text[path] != '/')
		text.insert(path, "/");
	return Link{text.substr(0, colon), text.substr(path, text.find_first_of("?#", path) - path), text};
}

}

void TrackLogin(const std::string &uid, bool isNewAccount) {
	TASDK::Login(uid);
	TASDK::UserSetOnce(OneJson("jx_account_id", uid));
	TASDK::SetSuperProperties(OneJson("jx_account_id", uid));
	// Remembered per device, not per uid: a second account on the same device is not registered
	// again.
	if (engine::Preferences &preferences = Game::Current().engine.preferences; preferences.GetInt(RegisteredKey) == 0) {
		preferences.SetInt(RegisteredKey, 1);
		TrackRegistration(isNewAccount);
	}
	TASDK::Track(TAEvents::AccLogin, false);
	TASDK::UserSet(OneJson("cid", GetCID()));
	TASDK::UserSet(OneJson("cps_id", GetCPS_ID()));
	TASDK::SetSuperProperties(OneJson("cid", GetCID()));
}

void TrackAdTag(const std::string &link) {
	if (link.empty())
		return;
	const std::optional<Link> read = ReadLink(link);
	if (!read || read->scheme.find("jxvr") == std::string::npos)
		return JXLiteLog::LogWarning("URI scheme error: ", link);
	// ReadLink makes every path begin with "/", so substr(1) is valid even for a bare host, whose
	// tag is then empty.
	const TAParams::SetAdTag tag{read->path.substr(1), engine::ToBase64(read->canonical)};
	TASDK::Track(TAEvents::SetAdTag, tag, false);
	TASDK::SetSuperProperties(OneJson("ad_tag", tag.ad_tag));
	TASDK::SetSuperProperties(OneJson("ad_tag_base64", tag.ad_tag_base64));
}

}
