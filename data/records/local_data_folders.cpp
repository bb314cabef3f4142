// Where the saves lie: a folder for each user, which is opened, taken over from an older game, copied, set aside or
// wiped.
#include "data/records/local_data_manager.h"

#include "data/records/db_name_config.h"
#include "data/records/save_to_server_flag.h"
#include "data/records/server_data_manager.h"
#include "engine/async/scheduler.h"
#include "engine/core/files.h"
#include "engine/core/log.h"
#include "engine/storage/database.h"
#include "engine/storage/database_rescue.h"
#include "framework/events/app_events.h"
#include "framework/va_dozavu.h"

#include <fmt/ranges.h>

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

// Of the copy of a user's saves, which lies beside their folder. No user id has a dot.
constexpr std::string_view CopyExtension = ".copy";

bool IsFolderName(std::string_view uid) {
	constexpr std::string_view forbidden("/\\.\0", 4);
	return !uid.empty() && uid.find_first_of(forbidden) == uid.npos;
}

// Whose saves these are, by their own word; older ones don't say.
std::string OwnerIn(const Json &self) {
	const auto uid = self.find("Uid");
	return uid != self.end() && uid->is_string() ? uid->get<std::string>() : "";
}

}

// Opening

bool LocalDataManager::AreMissing(const std::string &uid) const {
	std::error_code ignored;
	const fs::path folder = _dataFolder / uid;
	const bool isAnythingThere =
		Database::FolderHoldsDatabase(folder) || (fs::exists(folder, ignored) && !fs::is_directory(folder, ignored));
	return !isAnythingThere && !Database::FolderHoldsDatabase(_dataFolder / OlderFolder) &&
		   !fs::exists(_dataFolder / WipeMark, ignored);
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
		MendAndCopy();
	} catch (const std::exception &error) {
		_dbEngine.reset();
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
	std::optional<std::set<std::string>> lost = _dbEngine ? _dbEngine->LostOnOpening() : std::nullopt;
	if (lost)
		std::erase_if(*lost, [this](const std::string &record) { return _restored.contains(record); });
	return lost;
}

bool LocalDataManager::SetDamagedAside() {
	return _isDamaged && engine::SetAsideAsDamaged(_folder);
}

bool LocalDataManager::IsKnown(const std::string &uid) const {
	std::error_code ignored;
	return fs::exists(_dataFolder / uid, ignored) || fs::exists(CopyOf(uid), ignored);
}

std::optional<std::string> LocalDataManager::LatestUser() const {
	std::map<fs::file_time_type, std::string> users;
	std::error_code ignored;
	for (const fs::directory_entry &entry : fs::directory_iterator(_dataFolder, ignored)) {
		const bool isCopy = entry.path().extension() == CopyExtension;
		const std::string uid = isCopy ? entry.path().stem() : entry.path().filename();
		if (IsFolderName(uid) && uid != OlderFolder && (isCopy || Database::FolderHoldsDatabase(entry)))
			users[isCopy ? entry.last_write_time(ignored) : Database::LastWritten(entry)] = uid;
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

// The copy

fs::path LocalDataManager::CopyOf(const std::string &uid) const {
	return _dataFolder / (uid + std::string(CopyExtension));
}

LocalDataManager::CopyState LocalDataManager::FindCopy(const std::string &uid, const std::string &dataKey) const {
	const Copy copy = ReadCopy(uid, dataKey);
	return copy.records.empty() ? CopyState::None : copy.isWhole ? CopyState::Whole : CopyState::Damaged;
}

bool LocalDataManager::SetCopyAside(const std::string &uid) const {
	std::error_code ignored;
	return !fs::exists(CopyOf(uid), ignored) || engine::SetAsideAsDamaged(CopyOf(uid));
}

LocalDataManager::Copy LocalDataManager::ReadCopy(const std::string &uid, const std::string &dataKey) const {
	const engine::DatabaseRemains remains = engine::ReadDatabaseFile(CopyOf(uid));
	Copy copy{.isWhole = remains.isWhole};
	for (const auto &[name, text] : remains.rows) { // by ascending version
		const auto &[record, version] = name;
		if (record.ends_with(UnreadableSuffix))
			continue;
		const Json stored = Decipher(text, record, dataKey);
		if (stored.is_null()) {
			copy.lost[record] = text;
			continue;
		}
		if (record == Main::DBNameConfig::SelfDBName && !OwnerIn(stored).empty() && OwnerIn(stored) != uid)
			return {};
		copy.lost.erase(record);
		copy.records[record] = {version, text};
	}
	for (const std::string &record : remains.lost)
		copy.lost.try_emplace(record);
	return copy;
}

bool LocalDataManager::KeepCopy() {
	AwaitWrite();
	try {
		return _dbEngine && MendAndCopy();
	} catch (const engine::DatabaseError &error) {
		engine::LogWarning("KeepCopy error:{}", error.what());
		return false;
	}
}

// In this order, so that no damage gets into the copy.
bool LocalDataManager::MendAndCopy() {
	const std::string uid = _folder.filename(), self(Main::DBNameConfig::SelfDBName);
	const std::string owner =
		OwnerIn(Decipher(_dbEngine->Read(self, _dbEngine->LastKey(self).value_or(0)).value_or(""), self, _dataKey));
	if (!owner.empty() && owner != uid)
		return false; // the player is yet to be asked whether he wants them

	if (engine::ReadFile(CopyOf(uid)) == _dbEngine->Bytes())
		return true;

	const Copy copy = ReadCopy(uid, _dataKey);
	Mend(copy);
	if (const auto lost = LostOnOpening(); lost && !_saveServerFlag) // at once, for the same reason as in Mend
		std::ranges::for_each(*lost, [this](const std::string &record) { onRecordLost.Send(record); });
	const bool mayHoldMore = !copy.isWhole || (copy.records.empty() && !copy.lost.empty()); // which support could find
	const bool isWritten =
		(!mayHoldMore || SetCopyAside(uid)) && engine::WriteFileAtomically(CopyOf(uid), _dbEngine->Bytes());
	if (!isWritten)
		engine::LogWarning("The copy of the saves can't be written");
	return isWritten;
}

// A flipped bit can turn a row of the copy into a later version of itself, or into a record that never was. So a copy
// that isn't whole is only believed about what the saves have lost.
void LocalDataManager::Mend(const Copy &copy) {
	const auto losses = _saveServerFlag ? std::nullopt : _dbEngine->LostOnOpening(); // mended, once the game runs
	const bool knowsOfLosses = copy.isWhole || losses || _dbEngine->TableNames().empty();
	std::set<std::string> restored, lost;
	Database::Transaction transaction(*_dbEngine);
	for (const auto &[record, copied] : copy.records) {
		const std::optional<int32_t> version = _dbEngine->LastKey(record);
		const std::optional<std::string> row = version ? _dbEngine->Read(record, *version) : std::nullopt;
		const bool isSound = row && !Decipher(*row, record, _dataKey).is_null();
		const bool knowsVersions = copy.isWhole || (losses && losses->contains(record));
		if (isSound && (version >= copied.key || !knowsVersions))
			continue;
		if (row && !isSound) {
			_unreadable[record] = *row;
			transaction.Remove(record, *version);
		}
		transaction.Put(record, copied.key, copied.text);
		(copy.lost.contains(record) ? lost : restored).insert(record); // an older version's row brings back little
	}
	if (restored.contains(std::string(Main::DBNameConfig::ItemsDBName)))
		TakeBackBonuses(copy, transaction);
	for (const auto &[record, text] : copy.lost)
		if (knowsOfLosses && !_dbEngine->HasTable(record)) {
			if (!text.empty())
				_unreadable.try_emplace(record, text);
			lost.insert(record);
		}
	if (restored.empty() && lost.empty())
		return;

	if (!restored.empty())
		engine::LogWarning("These records were damaged or missing and come from the copy: {}",
						   fmt::join(restored, ", "));
	if (!lost.empty())
		engine::LogWarning("These records are damaged in the copy, too: {}", fmt::join(lost, ", "));
	// Told first: once it is written, a game that was killed here would find nothing to tell of.
	std::ranges::for_each(lost, [this](const std::string &record) { onRecordLost.Send(record); });
	if (_checkDBExists) // otherwise there was nothing to damage
		std::ranges::for_each(restored, [this](const std::string &record) { onRecordRestored.Send(record); });
	KeepUnreadable(transaction);
	transaction.Commit();
	_unreadable.clear();
	_restored.merge(restored);
}

// What was bought since the copy was made is handed over again, with the bonus for a first purchase that it had.
void LocalDataManager::TakeBackBonuses(const Copy &copy, Database::Transaction &transaction) const {
	const std::string bonuses(Main::DBNameConfig::FirstPayDBName);
	if (const auto copied = copy.records.find(bonuses); copied != copy.records.end())
		transaction.Put(bonuses, copied->second.key, copied->second.text);
	else if (const auto version = _dbEngine->LastKey(bonuses); version && copy.isWhole && !copy.lost.contains(bonuses))
		transaction.Remove(bonuses, *version);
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
			if (entry.path().extension() == CopyExtension) // first, or a wipe that is cut off could be undone
				fs::remove_all(entry.path());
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
