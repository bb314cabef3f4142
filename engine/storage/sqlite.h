// SQLite with its errors as exceptions, for the sources of this folder.
#pragma once

#include <cstdint>
#include <filesystem>
#include <memory>
#include <string>
#include <string_view>

struct sqlite3;
struct sqlite3_stmt;

namespace engine::sqlite {

struct Close {
	void operator()(sqlite3 *connection) const;
	void operator()(sqlite3_stmt *statement) const;
};
using Connection = std::unique_ptr<sqlite3, Close>;

enum class Mode { Existing, New };
Connection Open(const std::filesystem::path &file, Mode mode);

// One command with its values bound:
//
//	for (Statement rows(connection, "SELECT text FROM rows WHERE key = ?", key); rows.Step();)
//		texts.push_back(rows.Text(0));
class Statement {
public:
	template <class... Values>
	Statement(const Connection &connection, const char *command, const Values &...values)
		: Statement(connection, command) {
		int place = 0;
		(Bind(++place, values), ...);
	}
	Statement(const Connection &connection, const char *command);

	bool Step(); // false when there is no further row
	int32_t Number(int column) const;
	std::string Text(int column) const;

private:
	void Bind(int place, int32_t value);
	void Bind(int place, std::string_view value); // which must outlive the statement

	std::unique_ptr<sqlite3_stmt, Close> _statement;
};

template <class... Values> void Run(const Connection &connection, const char *command, const Values &...values) {
	for (Statement statement(connection, command, values...); statement.Step();) {
	}
}

// Throws DamagedDatabaseError unless the file is as it was written, but for what the rows say.
void CheckWhole(const Connection &connection);

// The file as the connection sees it, byte by byte.
std::string Bytes(const Connection &connection);

// Throws DamagedDatabaseError or DatabaseError unless the result is a success.
void Check(int result, sqlite3 *connection);

}
