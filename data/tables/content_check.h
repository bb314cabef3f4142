#pragma once

#include "data/tables/table.h"
#include "data/tables/table_reader.h"
#include "data/tables/table_type.h"

#include "engine/core/text_tree.h"
#include "engine/graphics/pictures.h"

#include <filesystem>
#include <functional>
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
// their column needs. What is wrong is told by file, line and column. Tables and templates that aren't made yet are
// only counted.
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
	template <class Row, class Value>
	void NeedValue(Value Row::*column, const std::string &columnName, const Value &value) {
		if (const Table<Row> *table = FindTable<Row>();
			table && !ValuesOf(*table, column, columnName).contains(fmt::format("{}", value)))
			Refuse(fmt::format("{} has no {} \"{}\"", NameOf(typeid(Row)), columnName, value));
	}
	void NeedPicture(std::string_view name);
	// Files go by their names without endings. As much of the folder may stand before the name as one likes.
	void NeedTemplate(std::string_view location);
	void NeedSound(std::string_view name);
	void NeedNew(std::string_view value); // that no earlier row has it in this column
	void Refuse(std::string_view text);
	// Each "@key" of the layouts. What is refused meanwhile is told by its place there.
	void ForEachLayoutText(const std::function<void(const std::string &key)> &look);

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
	void ReadLayouts();
	void CheckLayouts();
	void ReadTable(const std::filesystem::path &path);
	void CheckTable(const TableType &type, const TableContent &content);

	const TableBase *Find(std::type_index row);
	const std::string &NameOf(std::type_index row) const;
	template <class Row, class Value>
	const Names &ValuesOf(const Table<Row> &table, Value Row::*column, const std::string &columnName) {
		Names &values = _values[{typeid(Row), columnName}];
		if (values.empty())
			for (const Row &row : table)
				values.insert(fmt::format("{}", row.*column));
		return values;
	}

	const std::vector<TableType> &_types;
	std::filesystem::path _content;
	engine::Pictures _pictures;
	Names _sounds;
	std::vector<engine::TextLine> _layouts;
	std::map<std::type_index, TableContent> _tables;
	std::map<std::pair<std::type_index, std::string>, Names> _values; // by table and column

	Place _place;												// what the current rule looks at
	std::map<std::pair<std::string, std::string>, Names> _seen; // values by file and column
	std::multimap<Place, std::string> _errors;
	std::map<std::string, Names> _missing; // names by kind: "pictures"
};

}
