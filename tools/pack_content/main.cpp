/*
 * Command line front end for packing: main compares the first argument with the options and either
 * prints from the table definitions or hands two folders to PackContent. The exit code is 0 for
 * success, 1 for a failed task or a caught exception, and 2 for a call that fits no form.
 */
#include "tools/pack_content/pack.h"

#include "data/tables/all_tables.h"

#include <algorithm>
#include <string_view>

#include <fmt/format.h>

namespace {

constexpr const char *usage =
	R"(pack_content CONTENT ASSETS    checks the content folder and packs it into the assets folder
pack_content --new TABLE       prints the first rows of a new table, for example: pack_content --new Hero
pack_content --list            names all tables
)";

// The member pointer picks which text of each column is joined, so names and types keep the same
// order: two columns a and b give "a^b".
std::string Joined(std::span<const JXLite::Column> columns, std::string_view JXLite::Column::*what) {
	std::string row;
	for (const JXLite::Column &column : columns)
		row.append(row.empty() ? "" : "^").append(column.*what);
	return row;
}

// The header and, as the row that the game skips, the type of each column.
int PrintNewTable(std::string_view name) {
	const auto &tables = Main::AllTables();
	const auto table = std::ranges::find(tables, name, &JXLite::TableType::name);
	if (table == tables.end()) {
		fmt::print(stderr, "There is no table \"{}\"; --list names them all.\n", name);
		return 1;
	}
	fmt::print("{}\n{}\n", Joined(table->columns, &JXLite::Column::name),
			   Joined(table->columns, &JXLite::Column::type));
	return 0;
}

int ListTables() {
	for (const JXLite::TableType &table : Main::AllTables())
		fmt::print("{}\n", table.name);
	return 0;
}

}

int main(int count, char **arguments) try {
	const std::string_view command = count > 1 ? arguments[1] : "";
	if (command == "--new" && count == 3)
		return PrintNewTable(arguments[2]);
	if (command == "--list" && count == 2)
		return ListTables();
	// Comes after the options, since "--new Hero" has a count of 3 as well.
	if (count == 3)
		return PackContent(arguments[1], arguments[2]) ? 0 : 1;
	fmt::print(command == "--help" ? stdout : stderr, "{}", usage);
	return command == "--help" ? 0 : 2;
} catch (const std::exception &error) {
	fmt::print(stderr, "{}\n", error.what());
	return 1;
}
