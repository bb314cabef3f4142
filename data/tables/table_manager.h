#pragma once

#include "data/tables/table.h"
#include "data/tables/table_type.h"

#include <filesystem>
#include <functional>
#include <memory>
#include <optional>
#include <string>
#include <string_view>
#include <typeindex>
#include <unordered_map>
#include <vector>

#include <fmt/format.h>

namespace JXLite {

// Where tables come from and how they are deciphered.
struct TableSources {
	std::filesystem::path assets;	  // the packaged tables lie in its folder TableEncryption
	std::filesystem::path hotfix;	  // a table found here counts instead of the packaged one
	std::function<std::string()> key; // asked once, when the first table is read
	std::string iv;
	bool isShowLog = true; // whether to tell of keys that aren't there
};

// The configuration tables. Each is read when it is first asked for and stays as it is, so rows may be held on to.
//
//	const HeroCfg *hero = tables.GetTableData<HeroCfg>(id);
class TableManager {
public:
	TableManager(const std::vector<TableType> &types, TableSources sources);

	// A table that can't be read is told of once and has no rows.
	template <class Row> const Table<Row> &GetTable() { return static_cast<const Table<Row> &>(Get(typeid(Row))); }

	// The row of that key, or nothing. For keys that may well be missing, GetTable().Find() looks without a log line.
	template <class Row> const Row *GetTableData(typename Table<Row>::LookupKey key) {
		const Table<Row> &table = GetTable<Row>();
		const Row *row = table.Find(key);
		if (!row && _sources.isShowLog)
			TellMissingRow(typeid(Row), table.empty(), fmt::format("{}", key));
		return row;
	}

private:
	const TableBase &Get(std::type_index row);
	std::unique_ptr<TableBase> Load(const TableType &type);
	std::unique_ptr<TableBase> Read(const TableType &type, std::string_view secret);
	void TellMissingRow(std::type_index row, bool isTableEmpty, std::string_view key) const;

	std::unordered_map<std::type_index, const TableType *> _types;
	TableSources _sources;
	std::optional<std::string> _key;
	std::unordered_map<std::type_index, std::unique_ptr<TableBase>> _tables;
};

}
