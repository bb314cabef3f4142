/*
 * Puts a patch of tables into the folder where the tables look first. If the archive there already
 * has the patch's digest, only the version is noted; otherwise the patch is downloaded, checked
 * and unpacked in a second folder, which then takes the first one's place. The archive is left
 * among the unpacked tables because the next check compares its digest. A failure clears both
 * folders, so that the packaged tables count again.
 */
#include "services/server/hot_fix_manager.h"

#include <future>

#include <strings.h>

#include "engine/app/engine.h"
#include "engine/core/files.h"
#include "engine/storage/archive.h"
#include "engine/storage/cipher.h"
#include "framework/game.h"
#include "services/server/service_manager.h"
#include "services/server/version_update_service.h"

namespace fs = std::filesystem;

namespace JXLite {
namespace {

constexpr std::string_view HotfixVersionCode = "HOTFIX_VERSION_CODE";
constexpr std::string_view ArchiveName = "hotfix.zip";

// Runs beside the game.
void VerifyAndExtract(const fs::path &folder, const std::string &md5) {
	const fs::path archive = folder / ArchiveName;
	const std::optional<std::string> digest = HotFixManager::CalculateMD5(archive);
	// Letter case doesn't matter here, so "AB12" matches "ab12". An archive that can't be read has
	// no digest and is refused as well.
	if (!digest || ::strcasecmp(digest->c_str(), md5.c_str()) != 0)
		throw std::runtime_error("the downloaded patch isn't the one that the server named");
	engine::ExtractZip(archive, folder);
}

// Made aside and renamed when whole, so that no start finds half of a patch.
engine::Task<> Install(HotFixConfig patch, fs::path aside) {
	// An attempt that was cut short may have left files here, and they must not mix with the new
	// patch.
	fs::remove_all(aside);
	co_await VadoZavu::ServiceMgr().GetService<VersionUpdateService>()->Download(patch.url, aside / ArchiveName);
	// Hashing and unpacking would hold up the frames, so they run on a thread with its own copies
	// of the path and digest. A wait of zero seconds only asks whether it is done.
	std::future<void> extraction = std::async(std::launch::async, VerifyAndExtract, aside, patch.md5);
	co_await engine::Until([&] { return extraction.wait_for(std::chrono::seconds(0)) == std::future_status::ready; });
	// Rethrows what the thread threw, so the old folder is removed only after the new one was
	// checked and unpacked.
	extraction.get();
	// A rename can't replace a folder that still has files in it, so the old one goes first.
	fs::remove_all(HotFixManager::Folder());
	fs::rename(aside, HotFixManager::Folder());
}

}

int HotFixManager::HotFixVersion() {
	return Game::Current().engine.preferences.GetInt(HotfixVersionCode);
}

fs::path HotFixManager::Folder() {
	return Game::Current().engine.settings.data / "hotfix";
}

engine::Task<> HotFixManager::CheckAndDownloadTableZip(HotFixConfig patch) {
	const fs::path archive = Folder() / ArchiveName, aside = Folder().string() + ".new";
	try {
		if (!fs::exists(archive) || CalculateMD5(archive) != patch.md5)
			co_await Install(patch, aside);
		// Reached only when the patch is in place, be it just installed or found there.
		Game::Current().engine.preferences.SetInt(HotfixVersionCode, patch.version);
	} catch (const std::exception &error) {
		JXLiteLog::LogError(error.what());
		// This form of remove_all reports instead of throwing, so the folder below is cleared even
		// if this removal fails.
		std::error_code ignored;
		fs::remove_all(aside, ignored);
		ClearHotfixDir();
	}
}

void HotFixManager::ClearHotfixDir() {
	std::error_code error;
	if (fs::remove_all(Folder(), error); error)
		JXLiteLog::LogError("ClearHotfixDir error:", error.message());
}

// The empty result differs from every digest, so both uses above take an unreadable file for a
// wrong one.
std::optional<std::string> HotFixManager::CalculateMD5(const fs::path &file) {
	if (const auto bytes = engine::ReadFile(file))
		return engine::Md5Hex(*bytes);
	if (std::error_code ignored; fs::exists(file, ignored))
		engine::LogError("计算 MD5 哈希值时发生错误: {} can't be read", file.string());
	else
		engine::LogWarning("文件未找到: {}", file.string());
	return std::nullopt;
}

}
