/*
 * Keeps the live records in memory and moves them to and from the database as enciphered JSON.
 * GetData loads a record, falling back to a fresh one if its row can't be used, and brings an old
 * form up to date. Saving has three steps: Take copies texts into _taken, StartWrite moves them to
 * _beingWritten and starts one transaction, and EndWrite either announces them or puts them back.
 * _write is valid from StartWrite until EndWrite, and code that needs the database meanwhile calls
 * AwaitWrite first.
 */
#include "data/records/local_data_manager.h"

#include "data/records/save_to_server_flag.h"
#include "engine/core/clock.h"
#include "engine/core/log.h"
#include "engine/storage/cipher.h"
#include "engine/storage/database.h"
#include "services/server/read_answer.h"

#include <charconv>

using engine::Database;
namespace fs = std::filesystem;

namespace JXLite {
namespace {

// The first is also the pause after a failed write.
constexpr double SaveIntervalSeconds = 1, LongestWaitSeconds = 5;

// "1.12.3" and "1.12" both give (1, 12); "1", "1.x" and "1.12b" give nothing, since a number must
// end at a dot or, for the second, at the end.
std::optional<std::pair<int, int>> MajorAndMinor(std::string_view version) {
	const char *end = version.data() + version.size();
	int major = 0, minor = 0;
	const auto first = std::from_chars(version.data(), end, major);
	if (first.ec != std::errc() || first.ptr == end || *first.ptr != '.')
		return std::nullopt;
	const auto second = std::from_chars(first.ptr + 1, end, minor);
	if (second.ec != std::errc() || (second.ptr != end && *second.ptr != '.'))
		return std::nullopt;
	return std::pair(major, minor);
}

// The row under which a restored text belongs; none for a record that is cut off.
std::optional<int> RestoredVersion(const std::string &name, const std::string &text) {
	const Json record = Json::parse(text, nullptr, false);
	if (!record.is_object()) {
		// A bare number or other plain text has no version of its own and belongs in row 0. Only
		// text that starts like an object but doesn't parse counts as cut off.
		if (!text.starts_with('{'))
			return 0;
		engine::LogWarning("{} Can not parse json", name);
		return std::nullopt;
	}
	if (const auto ver = record.find("Ver"); ver != record.end() && ver->is_number_integer())
		return ver->get<int>();
	engine::LogWarning("Can not found Ver value:{}", name);
	return 0;
}

}

LocalDataManager::LocalDataManager(const engine::Clock &clock, fs::path dataFolder)
	: _clock(clock), _dataFolder(std::move(dataFolder)) {}

LocalDataManager::~LocalDataManager() = default;

// The game's version

void LocalDataManager::SetAppVer(const std::string &ver) {
	if (_saveServerFlag && IsNewVer(*_saveServerFlag->AppVersion, ver))
		_saveServerFlag->AppVersion = ver;
}

bool LocalDataManager::IsNewVer(std::string_view currentVer, std::string_view newVer) {
	// An empty version counts as older than any other, so SetAppVer can fill in the first one.
	if (currentVer.empty() || newVer.empty())
		return true;
	const auto current = MajorAndMinor(currentVer), next = MajorAndMinor(newVer);
	if (!current || !next) {
		engine::LogError("IsNewVer error:{}  {}", currentVer, newVer);
		return false;
	}
	// Pairs compare as numbers, major first: 1.10 is newer than 1.9, and equal versions are not
	// new.
	return *current < *next;
}

// Reading

DataBlock *LocalDataManager::GetDataBlockByName(std::string_view name) const {
	const auto found = std::ranges::find(_blocks, name, &DataBlock::Name);
	return found == _blocks.end() ? nullptr : found->get();
}

DataBlock &LocalDataManager::GetData(Maker make) {
	std::unique_ptr<DataBlock> block = make();
	AwaitWrite();
	if (!_dbEngine && _saveServerFlag) // the saves were deleted, and the game runs on behind its farewell
		return AddDataBlock(std::move(block));
	if (!_dbEngine)
		throw std::logic_error(block->Name + " was asked for while the database isn't open");
	// With no row yet, or only negative keys, this is row 0.
	const int ver = std::max(_dbEngine->LastKey(block->Name).value_or(0), 0);
	const std::optional<std::string> row = _dbEngine->Read(block->Name, ver);
	Json stored;
	try {
		if (row) {
			stored = Decipher(*row, block->Name, _dataKey);
			block->Read(stored);
		}
	} catch (const std::exception &error) {
		engine::LogWarning("GetData error:{}: {}", block->Name, error.what());
		// Only the branch that found a row can throw here, so row has a value. The next write that
		// succeeds puts it into a table of its own.
		_unreadable[block->Name] = *row;
		stored = nullptr;
		block = make(); // nothing half read goes on
	}
	// A new record is of the latest form, and is written where the next start will look for it.
	block->Ver = stored.is_null() ? std::max(ver, block->GetCompatibleVer()) : ver;
	DataBlock &live = AddDataBlock(std::move(block));
	// Null with a row means that the row was of no use; null without one is merely a record that
	// was never stored, and nobody is told of a loss.
	if (row && stored.is_null()) {
		live.Mark();
		onRecordLost.Send(live.Name);
	}
	// If the newest row is 2 and the class is at 3, the record is live as version 2 until
	// Compatible lifts it. A new one already starts at 3 and skips this.
	if (live.Ver < live.GetCompatibleVer())
		Compatible(live, stored);
	return live;
}

// The vector holds pointers, so the reference returned stays good when more records are added.
DataBlock &LocalDataManager::AddDataBlock(std::unique_ptr<DataBlock> block) {
	block->_clock = &_clock;
	return *_blocks.emplace_back(std::move(block));
}

void LocalDataManager::Compatible(DataBlock &block, const Json &stored) {
	try {
		// On failure Ver stays as it was, so the record goes on being saved in its old row and the
		// conversion is tried again when it is next loaded.
		if (!block.OnCompatible(stored, block.Ver)) {
			engine::LogWarning("兼容老数据失败 OnCompatible Value:{}", block.Name);
			return;
		}
	} catch (const std::exception &error) {
		engine::LogWarning("Compatible error:{}", error.what());
		return;
	}
	// Take copies Ver as the row's key, so it has to be raised first. The filter picks this record
	// even if it isn't marked as changed.
	block.Ver = block.GetCompatibleVer();
	Take([&](const DataBlock &other) { return &other == &block; });
	WriteTaken();
}

// Writing

void LocalDataManager::SetEnabled(bool enabled) {
	// Taking is enough here, because OnUpdate writes what is in _taken without asking whether
	// saving is enabled.
	if (_isEnabled && !enabled)
		Take(&DataBlock::_needSave);
	_isEnabled = enabled;
}

void LocalDataManager::OnUpdate() {
	const double now = _clock.Now(engine::TimeKind::Unscaled);
	const auto isDue = [now](const auto &block) {
		// A record changed every half second from 10.0 on never meets the first limit; the second
		// lets it be taken just after 15.0.
		return block->_enabled && block->_needSave &&
			   (now - block->_timeStamp > SaveIntervalSeconds || now - block->_waitsSince > LongestWaitSeconds);
	};
	if (_isEnabled && std::ranges::any_of(_blocks, isDue))
		Take(&DataBlock::_needSave);
	// A deferred task reports "deferred" rather than "timeout", so EndWrite then runs it on this
	// thread. Ending the old write first lets the next one start in the same frame.
	if (_write.valid() && _write.wait_for(std::chrono::seconds(0)) != std::future_status::timeout)
		EndWrite();
	if (!_write.valid() && !_taken.empty() && now >= _nextTry)
		StartWrite(std::launch::async | std::launch::deferred); // deferred only when the system grants no thread
}

bool LocalDataManager::CheckSave() {
	Take(&DataBlock::_needSave);
	return WriteTaken();
}

void LocalDataManager::OnApplicationQuit() {
	// The order matters: pending changes are taken and written before the copy is made, and Close
	// drops whatever is left.
	SetEnabled(false);
	WriteTaken();
	KeepCopy();
	Close();
}

void LocalDataManager::Close() {
	// The task uses _dbEngine, so it must end before the reset. If it fails, its texts return to
	// _taken, which is why that is cleared afterwards.
	AwaitWrite();
	_isEnabled = false;
	_taken.clear();
	_dbEngine.reset();
}

// What was taken before and isn't written yet is still as it was, or among the due ones: all in all it is one state.
void LocalDataManager::Take(const std::function<bool(const DataBlock &)> &isDue) {
	if (!_dbEngine)
		return;
	for (const auto &block : _blocks)
		if (block->_enabled && isDue(*block)) {
			// The text is made here, on the caller's thread, so the writing task never touches a
			// live record. A text of the same record that still waits is replaced.
			_taken[block->Name] = {block->Ver, block->GetJSONString(), block->_needSaveToServer};
			block->_needSave = false;
		}
}

bool LocalDataManager::WriteTaken() {
	// Comes before the look at _taken, since a write that fails puts its texts back there and they
	// then go out with this one.
	AwaitWrite();
	if (!_dbEngine)
		return false;
	if (_taken.empty())
		return true;
	// Deferred means that EndWrite's get() does the writing on this thread, and the result is
	// known on return.
	StartWrite(std::launch::deferred);
	return EndWrite();
}

void LocalDataManager::AwaitWrite() {
	if (_write.valid())
		EndWrite();
}

// Until its end nothing else touches the members that it uses.
void LocalDataManager::StartWrite(std::launch where) {
	// Leaves _taken empty, so that changes taken during the write gather there for the next one.
	_beingWritten = std::exchange(_taken, {});
	_write = std::async(where, [this] {
		Database::Transaction transaction(*_dbEngine);
		for (const auto &[record, text] : _beingWritten)
			transaction.Put(record, text.version, Encipher(text.json));
		// In the same transaction as the new rows, so a damaged row is kept together with the
		// write that replaces it.
		KeepUnreadable(transaction);
		transaction.Commit();
	});
}

bool LocalDataManager::EndWrite() {
	try {
		// Waits for the task, rethrows what it threw, and leaves _write invalid, so the next write
		// can start.
		_write.get();
	} catch (const std::exception &error) {
		engine::LogWarning("SaveToDisk error:{}", error.what());
		++_failedWrites;
		_taken.merge(std::exchange(_beingWritten, {})); // what was taken meanwhile is newer, and stays
		// Without this pause OnUpdate would try again every frame. WriteTaken doesn't heed it.
		_nextTry = _clock.Now(engine::TimeKind::Unscaled) + SaveIntervalSeconds;
		return false;
	}
	_failedWrites = 0;
	_unreadable.clear();
	// The map is moved out before the loop, so a handler of onSaved that starts another write
	// doesn't change what is being walked through.
	for (const auto &[record, text] : std::exchange(_beingWritten, {}))
		if (text.isForServer)
			onSaved.Send(record, text.json);
	return true;
}

// Another row takes their place; support may still rescue them.
void LocalDataManager::KeepUnreadable(Database::Transaction &transaction) const {
	for (const auto &[name, row] : _unreadable) {
		const std::string table = name + std::string(UnreadableSuffix);
		// The first row kept gets key 0, and after a last key of 4 comes 5, so earlier ones are
		// not overwritten.
		transaction.Put(table, _dbEngine->LastKey(table).value_or(-1) + 1, row);
	}
}

std::string LocalDataManager::Encipher(std::string_view text) const {
	return engine::ToBase64(engine::EncryptAesEcb(text, _dataKey));
}

// Null when the row is damaged, or has got another record's text.
Json LocalDataManager::Decipher(std::string_view row, std::string_view record, const std::string &dataKey) {
	try {
		Json stored = Json::parse(engine::DecryptAesEcb(engine::FromBase64(row), dataKey));
		const auto name = stored.find("Name");
		// A text without a Name is accepted, as there is nothing to compare.
		if (name != stored.end() && name->is_string() && *name != record)
			return nullptr;
		return stored;
	} catch (const std::exception &) {
		return nullptr;
	}
}

// What the server asks for

void LocalDataManager::ResaveData(const std::string &tables) {
	if (tables.empty())
		return;
	try {
		const auto names = ParseAnswer(tables).at("db_name").get<std::vector<std::string>>();
		// Named records are taken even if unchanged. While saving is on, the changed ones come
		// along, so that the write still holds one state.
		Take([&](const DataBlock &block) {
			return std::ranges::count(names, block.Name) > 0 || (_isEnabled && block._needSave);
		});
	} catch (const std::exception &error) {
		engine::LogWarning("ResaveData error:{}", error.what());
	}
}

void LocalDataManager::SyncToDB(const Json &restored) {
	AwaitWrite();
	if (!_dbEngine)
		return;
	std::set<std::string> replaced;
	Database::Transaction transaction(*_dbEngine);
	for (const auto &[name, value] : restored.at("data").items()) {
		// Each record is tried by itself: a bad one is logged and skipped, and the others are
		// still restored.
		try {
			// Names with "ts" carry an integer: 123 becomes the text "123", which RestoredVersion
			// puts in row 0.
			const std::string text =
				name.starts_with("ts") ? std::to_string(value.get<int64_t>()) : value.get<std::string>();
			if (const auto ver = text.empty() ? std::nullopt : RestoredVersion(name, text)) {
				transaction.Put(name, *ver, Encipher(text));
				replaced.insert(name);
			}
		} catch (const std::exception &error) {
			engine::LogWarning("{} Key not Json object:{}", error.what(), name);
		}
	}
	// Pending changes are dropped only after this, so they are still there if the commit throws.
	transaction.Commit();
	// Or changes from before the restore, which aren't written yet, would overwrite it.
	std::erase_if(_taken, [&](const auto &pending) { return replaced.contains(pending.first); });
	for (const auto &block : _blocks)
		block->_needSave &= !replaced.contains(block->Name);
}

}
