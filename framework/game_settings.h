#pragma once

#include <filesystem>
#include <string>

#include <nlohmann/json_fwd.hpp>

namespace JXLite {

enum class APIEnvironment { QA = 0, Release = 1 };

// The boot settings: written in plain text in the content, shipped enciphered. Members that the text leaves out keep
// these values.
struct GameSettings {
	int TargetFPS = 60;
	int PlayMode = 0;
	bool IsShowLog = false;
	bool IsTADebug = false;
	bool IsOpenGM = false; // developer features
	bool IsOpenGuide = true;
	bool IsUseInitLanguage = false;
	int Language = 0; // used with IsUseInitLanguage
	bool IsCatchException = false;
	std::string AppVer = "1.0.0";
	std::string DataVer = "0";
	int VersionCode = 0;
	JXLite::APIEnvironment APIEnvironment = JXLite::APIEnvironment::Release;
	// The game servers: an HTTPS origin with no "/" at its end. Without one the game plays offline.
	std::string API_HOST_QA, API_HOST_RELEASE;
	// Where the current version is published: VersionCdn/VersionPath/VersionFileName
	bool IsCheckVersion = false;
	std::string VersionCdn, VersionPath = "version", VersionFileName = "version.txt";

	// What the platform's kits are started with; those of the desktop need none of it.
	std::string TAAppId, TAServerOversea, TAServerMainland; // analytics; released games report overseas
	std::string ISAppId;									// adverts
	std::string PSAppId, PSLatencyHost;						// performance; without a host nothing is pinged
	std::string CSAppId, CSUploadUrl;						// crashes

	// Never fails: what can't be read is one line in the log, and the values above hold.
	static GameSettings Read(const std::filesystem::path &file);
	void Take(const nlohmann::json &values);
};

}
