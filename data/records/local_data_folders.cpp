// Where the saves lie: a folder for each user, which is opened, taken over from an older game, set aside or wiped.
#include "data/records/local_data_manager.h"

#include "data/records/db_name_config.h"
#include "data/records/save_to_server_flag.h"
#include "data/records/server_data_manager.h"
#include "engine/async/scheduler.h"
#include "engine/core/files.h"
#include "engine/core/log.h"
#include "engine/storage/database.h"
#include "framework/events/app_events.h"
#include "framework/va_dozavu.h"

using engine::Database;
namespace fs = std::filesystem;

namespace JXLite {
namespace {

constexpr std::string_view OlderFolder = "Q7DBFILEV1";

// Whatever the trial versions saved.
constexpr std::string_view TrialFile = "data.mdb";

// What belongs to the device and not to a player: its settings, its account, and orders that are paid for.
constexpr std::array<std::string_view, 2> DeviceEntries = {"preferences.json", "platform"};

// Left by a wipe, until somebody begins anew.
constexpr std::string_view WipeMark = "wiped";

bool IsFolderName(std::string_view uid) {
	constexpr std::string_view forbidden("/\\.\0", 4);
	return !uid.empty() && uid.find_first_of(forbidden) == uid.npos;
}

}

// Opening

bool LocalDataManager::AreMissing(const std::string &uid) const {
	std::error_code ignored;
	return !Database::FolderHoldsDatabase(_dataFolder / uid) &&
		   !Database::FolderHoldsDatabase(_dataFolder / OlderFolder) && !fs::exists(_dataFolder / WipeMark, ignored);
}

bool LocalDataManager::AreFromTrial(const std::string &uid) const {
	std::error_code ignored;
	return !Database::FolderHoldsDatabase(_dataFolder / uid) && fs::exists(_dataFolder / uid / TrialFile, ignored);
}

bool LocalDataManager::InitDB(const std::string &uid, std::string dataKey) {
	if (_dbEngine)
		return true;
	_dataKey = std::move(dataKey);
	_folder = _dataFolder;
	try {
		if (!IsFolderName(uid))
			throw std::runtime_error("the user id can't name a folder");
		const fs::path folder = _dataFolder / uid, older = _dataFolder / OlderFolder;
		_checkDBExists = Database::FolderHoldsDatabase(folder);
		if (!_checkDBExists && Database::FolderHoldsDatabase(older)) {
			_folder = older;
			ConvertV1ToV2(older, folder);
		}
		_folder = folder;
		_dbEngine = std::make_unique<Database>(folder);
	} catch (const std::exception &error) {
		engine::LogError("Database error:{}", error.what());
		_isDamaged = dynamic_cast<const engine::DamagedDatabaseError *>(&error) != nullptr;
		return false;
	}
	_isDamaged = false;
	std::error_code ignored;
	fs::remove(_dataFolder / WipeMark, ignored);
	_saveServerFlag = &Create<SaveToServerFlag>();
	return true;
}

std::optional<std::set<std::string>> LocalDataManager::LostOnOpening() const {
	return _dbEngine ? _dbEngine->LostOnOpening() : std::nullopt;
}

bool LocalDataManager::SetDamagedAside() {
	return _isDamaged && engine::SetAsideAsDamaged(_folder);
}

std::optional<std::string> LocalDataManager::LatestUser() const {
	std::map<fs::file_time_type, std::string> users;
	std::error_code ignored;
	for (const fs::directory_entry &entry : fs::directory_iterator(_dataFolder, ignored)) {
		const std::string uid = entry.path().filename();
		if (IsFolderName(uid) && uid != OlderFolder && Database::FolderHoldsDatabase(entry))
			users[Database::LastWritten(entry)] = uid;
	}
	return users.empty() ? std::nullopt : std::optional(users.rbegin()->second);
}

// Made aside and renamed when whole, so that a crash on the way leaves the older saves as they were. They go to the
// first user who asks, and to no other.
void LocalDataManager::ConvertV1ToV2(const fs::path &older, const fs::path &folder) const {
	const fs::path aside = folder.string() + ".converting";
	try {
		fs::remove_all(aside);
		{
			const Database source(older);
			Database target(aside);
			Database::Transaction transaction(target);
			for (const std::string_view name : Main::DBNameConfig::GetAllDBNameList())
				for (const Database::Row &row : source.ReadAll(name))
					transaction.Put(name, row.key, Encipher(row.text));
			transaction.Commit();
		}
		fs::rename(aside, folder);
		fs::rename(older, older.string() + ".used");
		engine::LogInfo("ConvertV1ToV2 success");
	} catch (const std::exception &error) {
		engine::LogError("ConvertV1ToV2 error:{}", error.what());
		fs::remove_all(aside);
		throw; // an empty profile in its place would hide the older one for good
	}
}

// Wiping

// The database stays open while the server is asked: the game runs on meanwhile, and may want another record.
engine::Task<> LocalDataManager::CleanAll() {
	constexpr double pauseMilliseconds = 200;
	_isEnabled = false;
	co_await VadoZavu::ServerDBMgr().DeleteData();
	co_await engine::Milliseconds(pauseMilliseconds, engine::TimeKind::Unscaled);
	CleanLocalData();
	VadoZavu::EventMgr().SendMessage(ExitAppRequest);
}

void LocalDataManager::CleanLocalData() {
	Close();
	try {
		for (const fs::directory_entry &entry : fs::directory_iterator(_dataFolder))
			if (std::ranges::count(DeviceEntries, entry.path().filename().string()) == 0)
				fs::remove_all(entry.path());
		engine::WriteFileAtomically(_dataFolder / WipeMark, "");
	} catch (const std::exception &error) {
		engine::LogError("DeleteDirectory error:{}", error.what());
	}
	engine::LogWarning("-------------CleanLocalData-------------");
}

}
