#pragma once

#include <cstdint>
#include <filesystem>
#include <map>
#include <memory>
#include <optional>
#include <set>
#include <stdexcept>
#include <string>
#include <string_view>
#include <vector>

#include "engine/storage/sqlite.h"

namespace engine {

class DatabaseError : public std::runtime_error {
public:
	using std::runtime_error::runtime_error;
};

// The file isn't what was written. Trying again won't help.
class DamagedDatabaseError : public DatabaseError {
public:
	using DatabaseError::DatabaseError;
};

// Tables of texts under whole-number keys, kept in a folder. What a transaction has committed survives a crash or a
// power cut; what it hasn't never shows. Opening makes a missing folder and fails while anybody else has it open.
// A damaged file is found out on opening; only the rows' texts are their reader's to doubt.
// Every operation throws DatabaseError when it can't do its work. Use it from one thread at a time.
class Database {
public:
	struct Row {
		int32_t key;
		std::string text;
	};

	static bool FolderHoldsDatabase(const std::filesystem::path &folder);
	static std::filesystem::file_time_type LastWritten(const std::filesystem::path &folder);

	// What can still be read of a damaged file goes into a new one, and the damaged one is kept under another name.
	// Throws DamagedDatabaseError, and changes nothing, when no row can be read.
	explicit Database(const std::filesystem::path &folder);

	// Set when the file was found damaged: the tables of which rows are known to be lost.
	const std::optional<std::set<std::string>> &LostOnOpening() const { return _lostOnOpening; }

	// A table is there as long as it has a row.
	bool HasTable(std::string_view table) const;
	std::vector<std::string> TableNames() const;

	// A missing table reads like an empty one.
	std::optional<std::string> Read(std::string_view table, int32_t key) const;
	std::vector<Row> ReadAll(std::string_view table) const; // by ascending key
	std::optional<int32_t> LastKey(std::string_view table) const;

	std::string Bytes() const; // of the whole file, to keep as a copy

	class Transaction;

private:
	class FolderLock {
	public:
		explicit FolderLock(const std::filesystem::path &folder);
		~FolderLock();
		FolderLock(const FolderLock &) = delete;
		FolderLock &operator=(const FolderLock &) = delete;

	private:
		int _file;
	};

	// By table and key; no text means that the row goes.
	using Changes = std::map<std::string, std::map<int32_t, std::optional<std::string>>, std::less<>>;

	void Write(const Changes &changes);

	FolderLock _lock;
	std::optional<std::set<std::string>> _lostOnOpening;
	sqlite::Connection _connection;
};

// Gathers changes to any number of tables. They take effect together in Commit, or not at all; until then the
// database reads as before.
class Database::Transaction {
public:
	explicit Transaction(Database &database) : _database(database) {}

	void Put(std::string_view table, int32_t key, std::string text); // replaces a row with the same key
	void Remove(std::string_view table, int32_t key);

	// When this throws, nothing has changed and it may be tried again.
	void Commit();

private:
	std::optional<std::string> &Change(std::string_view table, int32_t key);

	Database &_database;
	Changes _changes;
};

}
