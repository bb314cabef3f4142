/*
 * Derives a table's name from its row class: "Main::HeroCfg" gives "Hero".
 */
#include "data/tables/describe_table.h"

#include <boost/core/demangle.hpp>

namespace JXLite {

std::string TableName(const std::type_info &row) {
	std::string name = boost::core::demangle(row.name());
	name.erase(0, name.rfind(':') + 1);
	if (name.ends_with("Cfg"))
		name.erase(name.size() - 3);
	return name;
}

}
