#include "framework/game_settings.h"

#include <nlohmann/json.hpp>

#include "data/build_keys.h"
#include "engine/core/files.h"
#include "engine/core/log.h"
#include "engine/storage/cipher.h"

namespace JXLite {

GameSettings GameSettings::Read(const std::filesystem::path &file) {
	GameSettings settings;
	try {
		const auto secret = engine::ReadFile(file);
		if (!secret)
			throw std::runtime_error("there is no " + file.filename().string());
		const std::string text = engine::DecryptAesEcb(engine::FromBase64(*secret), GetBuildKeys().settings);
		GameSettings read;
		read.Take(nlohmann::json::parse(text));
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
}

}
