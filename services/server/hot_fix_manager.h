#pragma once

#include <filesystem>
#include <optional>
#include <string>

#include <boost/describe/class.hpp>

#include "engine/async/task.h"
#include "framework/singleton.h"

namespace JXLite {

// A ZIP archive of tables that count instead of the packaged ones.
struct HotFixConfig {
	std::string md5, url;
	int version = 0;
};
BOOST_DESCRIBE_STRUCT(HotFixConfig, (), (md5, url, version))

struct SysInitConfig {
	bool need_upd = false;
	std::optional<HotFixConfig> hot_fix;
	int user_data_status = 0; // 1, 3 and 4 are told to the player
	bool snrw = false;		  // settings and loading without gift codes, announcements and contact
};
BOOST_DESCRIBE_STRUCT(SysInitConfig, (), (need_upd, hot_fix, user_data_status, snrw))

// What the server wants of this client and this account, and the patch of tables that it offers. Start-up doesn't ask
// for either, so the answers below are those of a client with which all is well.
class HotFixManager : public Singleton<HotFixManager> {
public:
	// The step of start-up. It sends nothing, downloads nothing, and is over at once.
	engine::Task<std::optional<SysInitConfig>> UpdateSysInitConfigAndHotFix() { co_return std::nullopt; }

	int GetUserDataStatus() const { return _sysInitConfig.user_data_status; }
	bool IsLimitNet() const { return GetUserDataStatus() == BarredStatus; }
	bool IsNeedUpdate() const { return _sysInitConfig.need_upd; }
	bool IsNeedSnrw() const { return _sysInitConfig.snrw; }

	static int HotFixVersion();			   // of the patch applied last; 0 without one
	static std::filesystem::path Folder(); // where the tables look first
	static void ClearHotfixDir();
	static std::optional<std::string> CalculateMD5(const std::filesystem::path &file);

	// Asleep: the game calls none of these.

	// The folder holds this patch afterwards. When that fails, the log says why and the packaged tables count.
	static engine::Task<> CheckAndDownloadTableZip(HotFixConfig patch);
	void SetSysInitConfig(SysInitConfig config) { _sysInitConfig = std::move(config); }

private:
	static constexpr int BarredStatus = 4;

	SysInitConfig _sysInitConfig;
};

}
