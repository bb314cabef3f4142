#pragma once

#include "data/tables/table.h"

#include <functional>
#include <memory>
#include <span>
#include <string>
#include <string_view>
#include <typeindex>
#include <vector>

namespace JXLite {

struct Column {
	std::string_view name;
	std::string_view type;							// as authors call it: "int", "text[]", "float[][]"
	bool (*read)(void *row, std::string_view cell); // fills the field; false when the cell is malformed
};

class ContentCheck;

// Looks at one column and tells the check what is wrong with it. See data/tables/rules.h.
struct Rule {
	std::string column;
	std::function<void(const void *row, ContentCheck &check)> lookAtRow; // either of the two may be missing
	std::function<void(ContentCheck &check)> lookAtTable;
};

// What the loader, the packer and the checker know about a row class. DescribeTable makes it.
struct TableType {
	std::string name; // also that of its file: "Hero" for HeroCfg
	std::type_index row;
	std::span<const Column> columns; // the key comes first
	std::unique_ptr<TableBase> (*makeTable)();
	std::vector<Rule> rules;
};

}
