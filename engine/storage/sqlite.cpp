#include "engine/storage/sqlite.h"

#include "engine/storage/database.h"

#include <fmt/format.h>
#include <sqlite3.h>

namespace engine::sqlite {

void Close::operator()(sqlite3 *connection) const {
	sqlite3_close(connection);
}

void Close::operator()(sqlite3_stmt *statement) const {
	sqlite3_finalize(statement);
}

void Check(int result, sqlite3 *connection) {
	if (result == SQLITE_OK)
		return;
	const std::string text = fmt::format("the database fails: {}", sqlite3_errmsg(connection));
	// A command that makes no sense was right when the file was made: its tables are gone. No row was ever too big.
	if (result == SQLITE_CORRUPT || result == SQLITE_NOTADB || result == SQLITE_ERROR || result == SQLITE_TOOBIG)
		throw DamagedDatabaseError(text);
	throw DatabaseError(text);
}

Connection Open(const std::filesystem::path &file, Mode mode) {
	sqlite3 *made = nullptr;
	const int flags = SQLITE_OPEN_READWRITE | (mode == Mode::New ? SQLITE_OPEN_CREATE : 0);
	const int result = sqlite3_open_v2(file.c_str(), &made, flags, nullptr);
	Connection connection(made);
	Check(result, made);
	return connection;
}

void CheckWhole(const Connection &connection) {
	Statement check(connection, "PRAGMA integrity_check(1)");
	if (!check.Step() || check.Text(0) != "ok")
		throw DamagedDatabaseError("the database is damaged: " + check.Text(0));
	Statement(connection, "SELECT place, key, text FROM rows"); // an emptied file is sound, too
}

std::string Bytes(const Connection &connection) {
	sqlite3_int64 size = 0;
	const std::unique_ptr<unsigned char, decltype(&sqlite3_free)> bytes(
		sqlite3_serialize(connection.get(), "main", &size, 0), sqlite3_free);
	if (!bytes)
		throw DatabaseError("the database can't be copied");
	return {reinterpret_cast<const char *>(bytes.get()), static_cast<size_t>(size)};
}

Statement::Statement(const Connection &connection, const char *command) {
	sqlite3_stmt *made = nullptr;
	Check(sqlite3_prepare_v2(connection.get(), command, -1, &made, nullptr), connection.get());
	_statement.reset(made);
}

void Statement::Bind(int place, int32_t value) {
	Check(sqlite3_bind_int(_statement.get(), place, value), sqlite3_db_handle(_statement.get()));
}

void Statement::Bind(int place, std::string_view value) {
	const char *text = value.data() ? value.data() : ""; // no text at all would be a null
	Check(sqlite3_bind_text64(_statement.get(), place, text, value.size(), SQLITE_STATIC, SQLITE_UTF8),
		  sqlite3_db_handle(_statement.get()));
}

bool Statement::Step() {
	const int result = sqlite3_step(_statement.get());
	if (result != SQLITE_ROW && result != SQLITE_DONE)
		Check(result, sqlite3_db_handle(_statement.get()));
	return result == SQLITE_ROW;
}

int32_t Statement::Number(int column) const {
	return sqlite3_column_int(_statement.get(), column);
}

std::string Statement::Text(int column) const {
	const auto *text = reinterpret_cast<const char *>(sqlite3_column_text(_statement.get(), column));
	return text ? std::string(text, static_cast<size_t>(sqlite3_column_bytes(_statement.get(), column))) : "";
}

}
