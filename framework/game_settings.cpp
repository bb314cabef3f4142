#include "framework/game_settings.h"

#include <nlohmann/json.hpp>

#include "engine/core/log.h"
#include "framework/utility/player_prefs_help.h"

namespace JXLite {

GameSettings GameSettings::Read(const std::filesystem::path &file) {
	GameSettings settings;
	try {
		const auto values = nlohmann::json::parse(PlayerPrefsHelp::LoadTextFile(file, true));
		if (!values.is_object())
			throw std::runtime_error("the settings have no names");
		GameSettings read;
		read.Take(values);
		settings = read;
	} catch (const std::exception &error) {
		engine::LogError("ReadGameSettings Error: {}", error.what());
	}
	return settings;
}

void GameSettings::Take(const nlohmann::json &values) {
	const auto take = [&](const char *name, auto &member) {
		if (const auto found = values.find(name); found != values.end())
			member = found->get<std::decay_t<decltype(member)>>();
	};
	take("TargetFPS", TargetFPS);
	take("PlayMode", PlayMode);
	take("IsShowLog", IsShowLog);
	take("IsTADebug", IsTADebug);
	take("IsOpenGM", IsOpenGM);
	take("IsOpenGuide", IsOpenGuide);
	take("IsUseInitLanguage", IsUseInitLanguage);
	take("Language", Language);
	take("IsCatchException", IsCatchException);
	take("AppVer", AppVer);
	take("DataVer", DataVer);
	take("VersionCode", VersionCode);
	take("APIEnvironment", APIEnvironment);
	take("API_HOST_QA", API_HOST_QA);
	take("API_HOST_RELEASE", API_HOST_RELEASE);
	take("IsCheckVersion", IsCheckVersion);
	take("VersionCdn", VersionCdn);
	take("VersionPath", VersionPath);
	take("VersionFileName", VersionFileName);
	take("TAAppId", TAAppId);
	take("TAServerOversea", TAServerOversea);
	take("TAServerMainland", TAServerMainland);
	take("ISAppId", ISAppId);
	take("PSAppId", PSAppId);
	take("PSLatencyHost", PSLatencyHost);
	take("CSAppId", CSAppId);
	take("CSUploadUrl", CSUploadUrl);
}

}
