#include "engine/storage/database_rescue.h"

#include "engine/core/files.h"
#include "engine/storage/database.h"
#include "engine/storage/sqlite.h"

#include <sqlite3.h>

#include <algorithm>

using engine::sqlite::Connection;
using engine::sqlite::Run;
using engine::sqlite::Statement;
namespace fs = std::filesystem;

namespace engine {
namespace {

constexpr size_t PageBytes = 4096;

// The index of the primary key repeats place and key. So the check on opening finds rows that have strayed, and a
// rescue learns the names of those that it can't read.
void MakeTable(const Connection &connection) {
	Run(connection, "PRAGMA page_size = 4096");
	Run(connection, "CREATE TABLE rows (place TEXT NOT NULL, key INTEGER NOT NULL, text TEXT NOT NULL,"
					" PRIMARY KEY (place, key)) STRICT");
}

// All files begin with the same page but for counters: it says where the table is.
std::string FirstPage() {
	const Connection connection = sqlite::Open(":memory:", sqlite::Mode::New);
	MakeTable(connection);
	std::string page = sqlite::Bytes(connection).substr(0, PageBytes);
	constexpr size_t pageCountAt = 28;
	std::fill_n(page.begin() + pageCountAt, sizeof(uint32_t), '\0'); // then they are counted
	return page;
}

Connection OpenInMemory(std::string &bytes) {
	Connection connection = sqlite::Open(":memory:", sqlite::Mode::New);
	const auto size = static_cast<sqlite3_int64>(bytes.size());
	sqlite::Check(
		sqlite3_deserialize(connection.get(), "main", reinterpret_cast<unsigned char *>(bytes.data()), size, size, 0),
		connection.get());
	return connection;
}

bool IsWhole(std::string bytes) {
	try {
		sqlite::CheckWhole(OpenInMemory(bytes));
		return true;
	} catch (const DatabaseError &) {
		return false;
	}
}

// The rows lie in the leaves of a tree, and a leaf can be read as if it were the whole tree. So nothing has to be sound
// but the leaf itself.
class Wreck {
public:
	using Name = DatabaseRows::key_type;

	explicit Wreck(std::string bytes) : _bytes(std::move(bytes)) {
		_bytes.resize(std::max(_bytes.size() / PageBytes, size_t{1}) * PageBytes);
		_bytes.replace(0, PageBytes, FirstPage());
		_connection = OpenInMemory(_bytes);
	}

	// All that can be read. `losses` gains the places of whose newest row only the name is left.
	DatabaseRows ReadRows(std::set<std::string> &losses) {
		struct Row {
			Name name;
			std::string text;
		};
		std::map<int32_t, Row> byNumber;
		std::map<int32_t, Name> index;
		ForEachLeaf(TableLeaf, [&] {
			for (const char *command : {"SELECT rowid, place, key, text FROM rows NOT INDEXED ORDER BY rowid",
										"SELECT rowid, place, key, text FROM rows NOT INDEXED ORDER BY rowid DESC"})
				ReadWhileSound(command, [&](const Statement &row) {
					byNumber.try_emplace(row.Number(0), Name(row.Text(1), row.Number(2)), row.Text(3));
				});
		});
		ForEachLeaf(IndexLeaf, [&] {
			ReadWhileSound("SELECT rowid, place, key FROM rows",
						   [&](const Statement &row) { index.try_emplace(row.Number(0), row.Text(1), row.Number(2)); });
		});

		DatabaseRows rows;
		for (const auto &[number, row] : byNumber)
			rows.try_emplace(row.name, row.text);
		for (const auto &[number, name] : index) {
			if (rows.contains(name))
				continue;
			if (const auto row = byNumber.find(number); row != byNumber.end())
				rows.emplace(name, row->second.text); // one of its two names is damaged; nobody will ask for that one
			else if (const auto newer = rows.upper_bound(name); newer == rows.end() || newer->first.first != name.first)
				losses.insert(name.first);
		}
		return rows;
	}

private:
	enum LeafKind : char { IndexLeaf = 10, TableLeaf = 13 };

	template <class Act> void ForEachLeaf(LeafKind kind, const Act &act) {
		for (size_t page = 1; page < _bytes.size() / PageBytes; ++page) {
			if (_bytes[page * PageBytes] != kind)
				continue;
			Run(_connection, "PRAGMA writable_schema = ON");
			Run(_connection, "UPDATE sqlite_schema SET rootpage = ?", static_cast<int32_t>(page + 1));
			Run(_connection, "PRAGMA writable_schema = RESET");
			act();
		}
	}

	template <class Read> void ReadWhileSound(const char *command, const Read &read) {
		try {
			for (Statement row(_connection, command); row.Step();)
				read(row);
		} catch (const DamagedDatabaseError &) {
		}
	}

	std::string _bytes;
	Connection _connection;
};

}

void MakeDatabaseFile(const fs::path &file, const DatabaseRows &rows) {
	const fs::path fresh = file.string() + ".new";
	if (!WriteFileAtomically(fresh, "")) // for the player's eyes only; the database would let all read it
		throw DatabaseError("the database can't be made");
	{
		const Connection connection = sqlite::Open(fresh, sqlite::Mode::Existing);
		Run(connection, "PRAGMA journal_mode = OFF");
		Run(connection, "PRAGMA synchronous = FULL");
		MakeTable(connection);
		Run(connection, "BEGIN");
		for (const auto &[name, text] : rows)
			Run(connection, "INSERT INTO rows VALUES (?, ?, ?)", name.first, name.second, text);
		Run(connection, "COMMIT");
	}
	std::error_code error;
	fs::remove(file.string() + "-journal", error); // it would undo in the new file what was begun in the old one
	fs::rename(fresh, file, error);
	if (error)
		throw DatabaseError("the database can't be made: " + error.message());
}

DatabaseRemains ReadDatabaseFile(const fs::path &file) {
	const std::string bytes = ReadFile(file).value_or("");
	DatabaseRemains remains{.isWhole = IsWhole(bytes)};
	try {
		remains.rows = Wreck(bytes).ReadRows(remains.lost);
	} catch (const DatabaseError &) {
	}
	return remains;
}

std::set<std::string> RescueDatabaseFile(const fs::path &file) {
	const std::string bytes = ReadFile(file).value_or("");
	std::set<std::string> losses;
	const DatabaseRows rows = Wreck(bytes).ReadRows(losses);
	if (rows.empty())
		throw DamagedDatabaseError("the database is damaged, and no row can be read");
	const fs::path kept = NameForDamaged(file);
	if (!WriteFileAtomically(kept, bytes))
		throw DatabaseError("the damaged database can't be kept");
	try {
		MakeDatabaseFile(file, rows);
	} catch (const DatabaseError &) {
		fs::remove(kept); // another try will keep it again
		throw;
	}
	return losses;
}

}
