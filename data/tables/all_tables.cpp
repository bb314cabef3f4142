/*
 * Joins the table descriptions of six groups into one list, built on the first call and handed out
 * by reference from then on.
 */
#include "data/tables/all_tables.h"

#include <iterator>

namespace Main {

// A new group needs a declaration here and a place in the loop below.
std::vector<JXLite::TableType> SharedTables();
std::vector<JXLite::TableType> BattleTables();
std::vector<JXLite::TableType> HeroTables();
std::vector<JXLite::TableType> ShopTables();
std::vector<JXLite::TableType> TaskTables();
std::vector<JXLite::TableType> ModeTables();

const std::vector<JXLite::TableType> &AllTables() {
	static const std::vector<JXLite::TableType> all = [] {
		std::vector<JXLite::TableType> tables;
		for (auto group : {SharedTables, BattleTables, HeroTables, ShopTables, TaskTables, ModeTables})
			std::ranges::move(group(), std::back_inserter(tables));
		return tables;
	}();
	return all;
}

}
