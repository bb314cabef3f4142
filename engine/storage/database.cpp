/*
 * Keeps the tables of a save as rows of a single SQLite table, told apart by the column place.
 * Opening locks the folder, makes the file if there is none and has it rescued once if it turns
 * out damaged. Reads ask SQLite directly, while changes are gathered in a Transaction and written
 * by Write, either all or none.
 */
#include "engine/storage/database.h"

#include "engine/core/files.h"
#include "engine/storage/database_rescue.h"

#include <fmt/format.h>
#include <sqlite3.h>

#include <array>
#include <cerrno>
#include <cstring>

#include <fcntl.h>
#include <sys/file.h>
#include <unistd.h>

using engine::sqlite::Connection;
using engine::sqlite::Run;
using engine::sqlite::Statement;

namespace engine {
namespace {

constexpr const char *DataFile = "data.db";

// Emptying the journal ends a commit, and unlike the journal's deletion it outlives a power cut. A write-ahead log
// would keep the newest commits in a second file, which a player who copies his save forgets. What was deleted is
// wiped, so that a rescue doesn't bring it back.
constexpr std::array Settings = {"PRAGMA locking_mode = EXCLUSIVE", "PRAGMA journal_mode = TRUNCATE",
								 "PRAGMA synchronous = FULL", "PRAGMA secure_delete = ON"};

Connection OpenSound(const std::filesystem::path &file) {
	// Counted as damage, so that the constructor turns to the rescue.
	if (std::filesystem::is_directory(file))
		throw DamagedDatabaseError("a folder lies in the place of the database");
	Connection connection = sqlite::Open(file, sqlite::Mode::Existing);
	for (const char *setting : Settings)
		Run(connection, setting);
	sqlite::CheckWhole(connection);
	if (sqlite3_db_readonly(connection.get(), "main")) {
		// SQLite opens a file for reading only when it may not be written, but also when its
		// header names a later write version. Asking for the rights of the effective user tells
		// the two apart. Only the second counts as damage and is rescued; a file without write
		// permission is left as it is.
		if (::faccessat(AT_FDCWD, file.c_str(), W_OK, AT_EACCESS) == 0)
			throw DamagedDatabaseError("the database claims to be of a later kind");
		throw DatabaseError(fmt::format("the database {} can't be written: {}", file.string(), std::strerror(errno)));
	}
	return connection;
}

}

Database::FolderLock::FolderLock(const std::filesystem::path &folder) {
	std::error_code error;
	// The error isn't looked at, because opening the folder below fails in that case and gives the
	// reason.
	std::filesystem::create_directories(folder, error);
	// The lock hangs on this open file and ends when the destructor closes it. O_CLOEXEC keeps
	// programs started from here from inheriting it and holding the folder.
	_file = ::open(folder.c_str(), O_RDONLY | O_DIRECTORY | O_CLOEXEC);
	if (_file < 0 && errno == ENOTDIR)
		throw DamagedDatabaseError("a file lies in the place of the database folder");
	if (_file < 0)
		throw DatabaseError(
			fmt::format("the database folder {} can't be opened: {}", folder.string(), std::strerror(errno)));
	// Two games on one save would overwrite each other's progress.
	if (::flock(_file, LOCK_EX | LOCK_NB) != 0 && errno == EWOULDBLOCK) {
		::close(_file);
		// No destructor runs when a constructor throws, so the file had to be closed by hand
		// first.
		throw DatabaseError(fmt::format("the database in {} is in use already", folder.string()));
	}
}

Database::FolderLock::~FolderLock() {
	::close(_file);
}

bool Database::FolderHoldsDatabase(const std::filesystem::path &folder) {
	std::error_code error;
	// A failed look counts as no database, since the error is taken here instead of thrown.
	return std::filesystem::exists(folder / DataFile, error);
}

std::filesystem::file_time_type Database::LastWritten(const std::filesystem::path &folder) {
	std::error_code error;
	// Without a file this is the earliest time there is, so a missing database compares as older
	// than any other.
	return std::filesystem::last_write_time(folder / DataFile, error);
}

// The lock is taken before the body runs, so no other game holds the folder while the file is made
// or rescued.
Database::Database(const std::filesystem::path &folder) : _lock(folder) {
	const std::filesystem::path file = folder / DataFile;
	if (!FolderHoldsDatabase(folder))
		MakeDatabaseFile(file, {});
	try {
		_connection = OpenSound(file);
	} catch (const DamagedDatabaseError &) {
		// The connection of the first try is gone by now, as it left its scope with the exception.
		// If the second try fails too, its exception goes to the caller.
		_lostOnOpening = RescueDatabaseFile(file);
		_connection = OpenSound(file);
	}
}

bool Database::HasTable(std::string_view table) const {
	// A table exists only through its rows: with the last one removed, it is gone from here and
	// from TableNames.
	return Statement(_connection, "SELECT 1 FROM rows WHERE place = ? LIMIT 1", table).Step();
}

std::vector<std::string> Database::TableNames() const {
	std::vector<std::string> names;
	for (Statement places(_connection, "SELECT DISTINCT place FROM rows ORDER BY place"); places.Step();)
		names.push_back(places.Text(0));
	return names;
}

std::optional<std::string> Database::Read(std::string_view table, int32_t key) const {
	Statement row(_connection, "SELECT text FROM rows WHERE place = ? AND key = ?", table, key);
	return row.Step() ? std::optional(row.Text(0)) : std::nullopt;
}

std::vector<Database::Row> Database::ReadAll(std::string_view table) const {
	std::vector<Row> rows;
	Statement found(_connection, "SELECT key, text FROM rows WHERE place = ? ORDER BY key", table);
	while (found.Step())
		rows.push_back({found.Number(0), found.Text(1)});
	return rows;
}

std::optional<int32_t> Database::LastKey(std::string_view table) const {
	Statement row(_connection, "SELECT key FROM rows WHERE place = ? ORDER BY key DESC LIMIT 1", table);
	return row.Step() ? std::optional(row.Number(0)) : std::nullopt;
}

std::string Database::Bytes() const {
	return sqlite::Bytes(_connection);
}

void Database::Write(const Changes &changes) {
	// Takes the right to write at once, so that a conflict shows before the first change. It
	// stands outside the try because there is nothing to roll back if it fails.
	Run(_connection, "BEGIN IMMEDIATE");
	try {
		for (const auto &[table, rows] : changes)
			for (const auto &[key, text] : rows)
				if (text)
					Run(_connection, "INSERT INTO rows VALUES (?, ?, ?) ON CONFLICT DO UPDATE SET text = excluded.text",
						table, key, *text);
				else
					Run(_connection, "DELETE FROM rows WHERE place = ? AND key = ?", table, key);
		Run(_connection, "COMMIT");
	} catch (const DatabaseError &) {
		// Called directly, so that a failing rollback throws nothing that would hide the first
		// fault.
		sqlite3_exec(_connection.get(), "ROLLBACK", nullptr, nullptr, nullptr); // unless the fault has done so already
		throw;
	}
}

std::optional<std::string> &Database::Transaction::Change(std::string_view table, int32_t key) {
	auto rows = _changes.find(table);
	// The name is copied into a string only for a table that has no changes yet.
	if (rows == _changes.end())
		rows = _changes.emplace(std::string(table), Changes::mapped_type()).first;
	// A new entry starts empty, which Write takes for a removal until Put fills it. There is one
	// entry for each key, so the last change wins.
	return rows->second[key];
}

void Database::Transaction::Put(std::string_view table, int32_t key, std::string text) {
	Change(table, key) = std::move(text);
}

void Database::Transaction::Remove(std::string_view table, int32_t key) {
	// Empties the entry but keeps it, because Write deletes only rows that are listed.
	Change(table, key).reset();
}

void Database::Transaction::Commit() {
	_database.Write(_changes);
	// Reached only when Write has succeeded; after a failure the changes are still there for
	// another Commit.
	_changes.clear();
}

}
