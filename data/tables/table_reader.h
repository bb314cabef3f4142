#pragma once

#include "data/tables/table_type.h"

#include <memory>
#include <string>
#include <string_view>
#include <vector>

namespace JXLite {

struct TableFault {
	enum Cost {
		Value, // a cell or a column doesn't reach the game as it was meant
		Row,   // the row is left out
		Table, // the game can't use the table
	};
	Cost cost;
	int line;
	std::string column; // none when the whole line is meant
	std::string text;
};

struct TableContent {
	std::unique_ptr<TableBase> table;
	std::vector<int> lines; // on which each of its rows stands
	std::vector<TableFault> faults;
};

// Reads all there is to read, and tells all that is wrong. The first row names the columns, in any case and order but
// for the key; the second is the authors' own.
TableContent ParseCSV(const TableType &type, std::string_view text);

}
