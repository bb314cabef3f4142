#pragma once

#include "data/tables/read_table.h"
#include "data/tables/table.h"
#include "data/tables/table_type.h"

#include <filesystem>
#include <map>
#include <set>
#include <string>
#include <string_view>
#include <typeindex>
#include <utility>
#include <vector>

#include <fmt/format.h>

namespace JXLite {

// Reads the tables of a content folder and holds every row against the rules of its table; the rules ask it for what
// their column needs. What is wrong is told by file, line and column. What merely isn't made yet is counted.
class ContentCheck {
public:
	ContentCheck(const std::vector<TableType> &types, std::filesystem::path content);

	std::vector<std::string> Errors() const; // in the order of files and lines
	std::string MissingSoFar() const;		 // on one line, empty when nothing is

	// For rules.
	template <class Row> void NeedRow(typename Table<Row>::LookupKey key) {
		if (const Table<Row> *table = FindTable<Row>(); table && !table->Find(key))
			Refuse(fmt::format("{} has no row {}", NameOf(typeid(Row)), key));
	}
	template <class Language> void NeedText(std::string_view key) {
		if (const Table<Language> *table = FindTable<Language>(); table && !KeysOf(*table).contains(key))
			Refuse(fmt::format("{} has no text \"{}\"", NameOf(typeid(Language)), key));
	}
	void NeedPicture(std::string_view name);  // a file name without ending, whatever its folder
	void NeedTemplate(std::string_view path); // a path without ending, as sounds have
	void NeedSound(std::string_view path);
	void NeedNew(std::string_view value); // that no earlier row has it in this column
	void Refuse(std::string_view text);

	// For rules that compare tables. None while the table has no file.
	template <class Row> const Table<Row> *FindTable() { return static_cast<const Table<Row> *>(Find(typeid(Row))); }

private:
	using Names = std::set<std::string, std::less<>>;
	struct Place {
		std::string file;
		int line = 0;
		std::string column;
		auto operator<=>(const Place &) const = default;
	};

	Names FilesBelow(const char *folder) const;
	void ReadTable(const std::filesystem::path &path);
	void CheckRows(const TableType &type, const TableContent &content);

	const TableBase *Find(std::type_index row);
	const std::string &NameOf(std::type_index row) const;
	template <class Language> const Names &KeysOf(const Table<Language> &table) {
		Names &keys = _textKeys[typeid(Language)];
		if (keys.empty())
			for (const Language &text : table)
				keys.insert(text.Key);
		return keys;
	}

	const std::vector<TableType> &_types;
	std::filesystem::path _content;
	Names _pictures, _templates, _sounds;
	std::map<std::type_index, TableContent> _tables;
	std::map<std::type_index, Names> _textKeys;

	Place _place;												// what the current rule looks at
	std::map<std::pair<std::string, std::string>, Names> _seen; // values by file and column
	std::multimap<Place, std::string> _errors;
	std::map<std::string, Names> _missing; // names by kind: "pictures"
};

}
