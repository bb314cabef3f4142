/*
 * Loads tables on first request and keeps them. Get() looks in the cache, Load() picks the hot-fix
 * copy or the packaged one, and Read() deciphers and parses it. Failures travel from Read() to
 * Load() as std::runtime_error.
 */
#include "data/tables/table_manager.h"

#include "data/tables/table_reader.h"

#include "engine/core/files.h"
#include "engine/core/log.h"
#include "engine/storage/cipher.h"

#include <stdexcept>

namespace JXLite {

TableManager::TableManager(const std::vector<TableType> &types, TableSources sources) : _sources(std::move(sources)) {
	// Only pointers are kept, so the caller's vector has to outlive the manager unchanged.
	for (const TableType &type : types)
		_types.emplace(type.row, &type);
}

const TableBase &TableManager::Get(std::type_index row) {
	std::unique_ptr<TableBase> &table = _tables[row];
	// A row type that was never registered makes at() throw std::out_of_range, which Load()
	// doesn't catch.
	if (!table)
		table = Load(*_types.at(row));
	return *table;
}

std::unique_ptr<TableBase> TableManager::Load(const TableType &type) {
	const std::string file = type.name + ".bytes";
	if (const auto secret = engine::ReadFile(_sources.hotfix / file)) {
		try {
			return Read(type, *secret);
		} catch (const std::runtime_error &error) {
			engine::LogWarning("The hot-fix copy of table {} is damaged, the packaged one counts: {}", type.name,
							   error.what());
		}
	}
	try {
		const auto secret = engine::ReadFile(_sources.assets / "TableEncryption" / file);
		if (!secret)
			throw std::runtime_error("File not found! TableEncryption/" + file);
		return Read(type, *secret);
	} catch (const std::runtime_error &error) {
		engine::LogError("Load table failed: {}: {}", type.name, error.what());
		// The empty table is cached like a good one, so a failed load isn't tried again.
		return type.makeTable();
	}
}

std::unique_ptr<TableBase> TableManager::Read(const TableType &type, std::string_view secret) {
	if (!_key)
		_key = _sources.key();
	TableContent content = ParseCSV(type, engine::DecryptAesCbc(secret, *_key, _sources.iv));
	// One table fault discards the copy, which lets Load() fall back.
	for (const TableFault &fault : content.faults)
		if (fault.cost == TableFault::Table)
			throw std::runtime_error(fmt::format("line {}: {}", fault.line, fault.text));
	for (const TableFault &fault : content.faults)
		if (fault.cost == TableFault::Row)
			engine::LogWarning("Deserialize error:Main.Table.{}Cfg ID: (line {})", type.name, fault.line);
	return std::move(content.table);
}

void TableManager::TellMissingRow(std::type_index row, bool isTableEmpty, std::string_view key) const {
	const std::string &name = _types.at(row)->name;
	if (isTableEmpty)
		engine::LogError("未加载名为:{}Cfg的表", name);
	else
		engine::LogInfo("Main.Table.{}Cfg表中没有ID为{}的数据！", name, key);
}

}
