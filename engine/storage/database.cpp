#include "engine/storage/database.h"

#include "engine/core/files.h"
#include "engine/storage/cipher.h"
#include "engine/storage/database_check.h"

#include <fmt/format.h>
#include <lmdb.h>

#include <array>
#include <cerrno>
#include <cstring>

#include <fcntl.h>
#include <sys/file.h>
#include <unistd.h>

namespace engine {
namespace {

constexpr const char *DataFile = "data.mdb";
// Its one row is a digest of all other tables' names and keys: a row that has strayed would just read as missing.
constexpr const char *SealTable = "#seal";
// No lock file: the folder is locked as a whole, and a full disk would turn the mapping of one into a crash.
constexpr unsigned OpenFlags = MDB_NOLOCK | MDB_NOTLS | MDB_NOSUBDIR;
constexpr unsigned MostTables = 256;
// Only address space, not disk space; it doubles whenever the data outgrows it.
constexpr size_t FirstMapBytes = 16 << 20;

class MapFullError : public DatabaseError {
public:
	using DatabaseError::DatabaseError;
};

void Check(int result, std::string_view deed) {
	if (result == MDB_SUCCESS)
		return;
	const std::string text = fmt::format("the database can't {}: {}", deed, mdb_strerror(result));
	if (result == MDB_MAP_FULL)
		throw MapFullError(text);
	for (const int damage : {MDB_CORRUPTED, MDB_PAGE_NOTFOUND, MDB_INVALID, MDB_INCOMPATIBLE, MDB_NOTFOUND})
		if (result == damage)
			throw DamagedDatabaseError(text);
	throw DatabaseError(text);
}

using Scope = std::unique_ptr<MDB_txn, decltype(&mdb_txn_abort)>;

Scope Begin(MDB_env *environment, unsigned flags) {
	if (!environment)
		throw DatabaseError("the database is closed since it couldn't grow");
	MDB_txn *transaction = nullptr;
	Check(mdb_txn_begin(environment, nullptr, flags, &transaction), "begin a transaction");
	return {transaction, mdb_txn_abort};
}

using Cursor = std::unique_ptr<MDB_cursor, decltype(&mdb_cursor_close)>;

Cursor OpenCursor(const Scope &scope, MDB_dbi table) {
	MDB_cursor *cursor = nullptr;
	Check(mdb_cursor_open(scope.get(), table, &cursor), "walk through a table");
	return {cursor, mdb_cursor_close};
}

// Moves the cursor; false at the end of the table.
bool Step(const Cursor &cursor, MDB_cursor_op step, MDB_val &key, MDB_val &value) {
	const int result = mdb_cursor_get(cursor.get(), &key, &value, step);
	if (result == MDB_NOTFOUND)
		return false;
	Check(result, "read a row");
	return true;
}

std::string ToText(const MDB_val &value) {
	return {static_cast<const char *>(value.mv_data), value.mv_size};
}

// Rows are sorted by the bytes of their keys: highest byte first, with the sign turned round, negative keys lead.
class RowKey {
public:
	explicit RowKey(int32_t key) {
		const uint32_t bits = static_cast<uint32_t>(key) ^ SignBit;
		for (size_t i = 0; i < _bytes.size(); ++i)
			_bytes[i] = static_cast<unsigned char>(bits >> (24 - 8 * i));
	}

	static int32_t Decode(const MDB_val &value) {
		if (value.mv_size != sizeof(uint32_t))
			throw DamagedDatabaseError("the database holds a row whose key is no number");
		uint32_t bits = 0;
		for (size_t i = 0; i < value.mv_size; ++i)
			bits = bits << 8 | static_cast<const unsigned char *>(value.mv_data)[i];
		return static_cast<int32_t>(bits ^ SignBit);
	}

	MDB_val Value() { return {_bytes.size(), _bytes.data()}; }

private:
	static constexpr uint32_t SignBit = 0x80000000;
	std::array<unsigned char, sizeof(uint32_t)> _bytes;
};

unsigned OpenOrMakeTable(const Scope &scope, std::map<std::string, unsigned, std::less<>> &tables,
						 const std::string &name) {
	const auto [table, isNew] = tables.try_emplace(name, 0);
	if (isNew)
		Check(mdb_dbi_open(scope.get(), name.c_str(), MDB_CREATE, &table->second), "make table " + name);
	return table->second;
}

void PutRow(const Scope &scope, MDB_dbi table, int32_t key, const std::string &text) {
	RowKey rowKey(key);
	MDB_val keyBytes = rowKey.Value();
	MDB_val value{text.size(), const_cast<char *>(text.data())};
	Check(mdb_put(scope.get(), table, &keyBytes, &value, 0), "write a row");
}

void DropRow(const Scope &scope, MDB_dbi table, int32_t key) {
	RowKey rowKey(key);
	MDB_val keyBytes = rowKey.Value();
	const int result = mdb_del(scope.get(), table, &keyBytes, nullptr);
	if (result != MDB_NOTFOUND)
		Check(result, "drop a row");
}

std::string SealOf(const Scope &scope, const std::map<std::string, unsigned, std::less<>> &tables) {
	std::string places;
	for (const auto &[name, table] : tables) {
		if (name == SealTable)
			continue;
		places += name;
		const Cursor cursor = OpenCursor(scope, table);
		for (MDB_val key, value; Step(cursor, MDB_NEXT, key, value);)
			places += ToText(key);
	}
	return Md5Hex(places);
}

using Environment = std::unique_ptr<MDB_env, void (*)(MDB_env *)>;

Environment Open(const std::filesystem::path &file) {
	MDB_env *made = nullptr;
	Check(mdb_env_create(&made), "start");
	Environment environment(made, mdb_env_close);
	Check(mdb_env_set_maxdbs(made, MostTables), "set its number of tables");
	Check(mdb_env_set_mapsize(made, FirstMapBytes), "set its size");
	Check(mdb_env_open(made, file.c_str(), OpenFlags, 0600), "open " + file.string());
	return environment;
}

// It gets its name only when it is whole, so a file that is too short was damaged later, and once held more.
void MakeEmpty(const std::filesystem::path &file) {
	const std::filesystem::path fresh = file.string() + ".new";
	std::error_code error;
	std::filesystem::remove(fresh, error);
	Check(mdb_env_sync(Open(fresh).get(), true), "be made");
	std::filesystem::rename(fresh, file, error);
	Check(error.value(), "be made");
}

}

Database::FolderLock::FolderLock(const std::filesystem::path &folder) {
	std::error_code error;
	std::filesystem::create_directories(folder, error);
	_file = ::open(folder.c_str(), O_RDONLY | O_DIRECTORY | O_CLOEXEC);
	if (_file < 0)
		throw DatabaseError(
			fmt::format("the database folder {} can't be opened: {}", folder.string(), std::strerror(errno)));
	// Two games on one save would overwrite each other's progress.
	if (::flock(_file, LOCK_EX | LOCK_NB) != 0 && errno == EWOULDBLOCK) {
		::close(_file);
		throw DatabaseError(fmt::format("the database in {} is in use already", folder.string()));
	}
}

Database::FolderLock::~FolderLock() {
	::close(_file);
}

bool Database::FolderHoldsDatabase(const std::filesystem::path &folder) {
	std::error_code error;
	return std::filesystem::exists(folder / DataFile, error);
}

std::filesystem::file_time_type Database::LastWritten(const std::filesystem::path &folder) {
	std::error_code error;
	return std::filesystem::last_write_time(folder / DataFile, error);
}

Database::Database(const std::filesystem::path &folder) : _lock(folder), _environment(nullptr, mdb_env_close) {
	const std::filesystem::path file = folder / DataFile;
	if (!FolderHoldsDatabase(folder))
		MakeEmpty(file);
	const std::optional<std::string> bytes = ReadFile(file);
	if (!bytes)
		throw DatabaseError(fmt::format("the database {} can't be read", file.string()));
	CheckDatabaseFile(*bytes);
	_environment = Open(file);
	OpenTables();
	if (HasTable(SealTable) && Read(SealTable, 0) != SealOf(Begin(_environment.get(), MDB_RDONLY), _tables))
		throw DamagedDatabaseError("the database is damaged: rows have left their places");
}

Database::~Database() = default;

// Table handles stay valid for as long as the database is open, so reading never has to ask for one.
void Database::OpenTables() {
	Scope scope = Begin(_environment.get(), 0);
	MDB_dbi directory;
	Check(mdb_dbi_open(scope.get(), nullptr, 0, &directory), "list its tables");
	{
		const Cursor cursor = OpenCursor(scope, directory);
		MDB_val name, value;
		while (Step(cursor, MDB_NEXT, name, value))
			_tables.emplace(ToText(name), 0);
	}
	for (auto &[name, table] : _tables)
		Check(mdb_dbi_open(scope.get(), name.c_str(), 0, &table), "open table " + name);
	Check(mdb_txn_commit(scope.release()), "open its tables");
}

bool Database::HasTable(std::string_view table) const {
	return _tables.contains(table);
}

std::vector<std::string> Database::TableNames() const {
	std::vector<std::string> names;
	for (const auto &[name, table] : _tables)
		if (name != SealTable)
			names.push_back(name);
	return names;
}

std::optional<std::string> Database::Read(std::string_view table, int32_t key) const {
	const auto found = _tables.find(table);
	if (found == _tables.end())
		return std::nullopt;
	const Scope scope = Begin(_environment.get(), MDB_RDONLY);
	RowKey rowKey(key);
	MDB_val keyBytes = rowKey.Value();
	MDB_val value;
	const int result = mdb_get(scope.get(), found->second, &keyBytes, &value);
	if (result == MDB_NOTFOUND)
		return std::nullopt;
	Check(result, "read a row");
	return ToText(value);
}

std::vector<Database::Row> Database::ReadAll(std::string_view table) const {
	std::vector<Row> rows;
	const auto found = _tables.find(table);
	if (found == _tables.end())
		return rows;
	const Scope scope = Begin(_environment.get(), MDB_RDONLY);
	const Cursor cursor = OpenCursor(scope, found->second);
	MDB_val key, value;
	while (Step(cursor, MDB_NEXT, key, value))
		rows.push_back({RowKey::Decode(key), ToText(value)});
	return rows;
}

std::optional<int32_t> Database::LastKey(std::string_view table) const {
	const auto found = _tables.find(table);
	if (found == _tables.end())
		return std::nullopt;
	const Scope scope = Begin(_environment.get(), MDB_RDONLY);
	const Cursor cursor = OpenCursor(scope, found->second);
	MDB_val key, value;
	if (!Step(cursor, MDB_LAST, key, value))
		return std::nullopt;
	return RowKey::Decode(key);
}

void Database::Write(const Changes &changes) {
	for (;;) {
		try {
			return TryWrite(changes);
		} catch (const MapFullError &) {
			GrowMap();
		}
	}
}

void Database::TryWrite(const Changes &changes) {
	Scope scope = Begin(_environment.get(), 0);
	Tables tables = _tables;
	for (const auto &[name, rows] : changes) {
		for (const auto &[key, text] : rows) {
			if (text)
				PutRow(scope, OpenOrMakeTable(scope, tables, name), key, *text);
			else if (const auto table = tables.find(name); table != tables.end())
				DropRow(scope, table->second, key);
		}
	}
	const unsigned seal = OpenOrMakeTable(scope, tables, SealTable);
	PutRow(scope, seal, 0, SealOf(scope, tables));
	Check(mdb_txn_commit(scope.release()), "commit");
	_tables = std::move(tables);
}

void Database::GrowMap() {
	MDB_envinfo info;
	Check(mdb_env_info(_environment.get(), &info), "tell its size");
	const int result = mdb_env_set_mapsize(_environment.get(), info.me_mapsize * 2);
	if (result != MDB_SUCCESS)
		_environment.reset(); // it has lost its old map too, any further use would crash
	Check(result, "grow");
}

std::optional<std::string> &Database::Transaction::Change(std::string_view table, int32_t key) {
	auto rows = _changes.find(table);
	if (rows == _changes.end())
		rows = _changes.emplace(std::string(table), Changes::mapped_type()).first;
	return rows->second[key];
}

void Database::Transaction::Put(std::string_view table, int32_t key, std::string text) {
	Change(table, key) = std::move(text);
}

void Database::Transaction::Remove(std::string_view table, int32_t key) {
	Change(table, key).reset();
}

void Database::Transaction::Commit() {
	_database.Write(_changes);
	_changes.clear();
}

}
