/*
 * Turns the text of a table into rows and a list of faults. BindColumns() matches the headings to
 * known columns, then ReadRow() fills and files one row at a time. Faults are collected rather
 * than thrown, so one pass reports them all.
 */
#include "data/tables/table_reader.h"

#include "data/tables/row_reader.h"

#include <algorithm>

#include <strings.h>

#include <fmt/format.h>

namespace JXLite {
namespace {

class TableReader {
public:
	TableReader(const TableType &type, std::string_view text) : _type(type), _rows(text) {}

	TableContent Read() {
		_content.table = _type.makeTable();
		if (_rows.Next())
			BindColumns();
		// ReadRow() takes cell 0 for the key, so another first column would file rows wrongly.
		if (_columns.empty() || _columns[0] != &_type.columns[0]) {
			Report(TableFault::Table, "", fmt::format("the first column must be {}", _type.columns[0].name));
			return std::move(_content);
		}
		_rows.Next();
		while (_rows.Next())
			ReadRow();
		if (_rows.IsCutShort())
			Report(TableFault::Table, "", "a quote opens here or below and is never closed");
		return std::move(_content);
	}

private:
	void BindColumns() {
		for (const std::string &name : _rows.Cells()) {
			const auto column = std::ranges::find_if(
				_type.columns, [&](const Column &known) { return strcasecmp(known.name.data(), name.c_str()) == 0; });
			const bool isKnown = column != _type.columns.end();
			if (!isKnown)
				Report(TableFault::Value, name, "the table has no such column");
			else if (std::ranges::count(_columns, &*column) != 0)
				Report(TableFault::Value, name, "the column is there twice");
			// Unknown columns keep a null place, so that cell i still belongs to column i.
			_columns.push_back(isKnown ? &*column : nullptr);
		}
	}

	void ReadRow() {
		const std::vector<std::string> &cells = _rows.Cells();
		if (cells.size() != _columns.size())
			Report(TableFault::Value, "",
				   fmt::format("{} cells stand under {} columns", cells.size(), _columns.size()));

		void *row = _content.table->AddRow();
		// An empty cell is a valid key only where keys are text.
		bool hasKey = !cells[0].empty() || _columns[0]->type == "text";
		for (size_t i = 0; i < std::min(cells.size(), _columns.size()); ++i) {
			if (!_columns[i] || _columns[i]->read(row, cells[i]))
				continue;
			// An unreadable list costs the whole table, a single value only itself.
			const bool isList = _columns[i]->type.ends_with(']');
			Report(isList ? TableFault::Table : TableFault::Value, _columns[i]->name,
				   fmt::format("\"{}\" is no {}", cells[i], _columns[i]->type));
			hasKey = hasKey && i != 0;
		}
		if (!hasKey) {
			_content.table->DropLastRow();
			Report(TableFault::Row, _columns[0]->name, "a row without a key");
		} else if (_content.table->FileLastRow()) {
			// Added only for a new key, which keeps lines in step with the rows: a repeated key
			// adds no row.
			_content.lines.push_back(_rows.Line());
		} else {
			Report(TableFault::Value, _columns[0]->name, fmt::format("the key {} was there before", cells[0]));
		}
	}

	void Report(TableFault::Cost cost, std::string_view column, std::string text) {
		_content.faults.push_back({cost, _rows.Line(), std::string(column), std::move(text)});
	}

	const TableType &_type;
	RowReader _rows;
	std::vector<const Column *> _columns; // in the file's order; none where the game knows no such column
	TableContent _content;
};

}

TableContent ParseCSV(const TableType &type, std::string_view text) {
	return TableReader(type, text).Read();
}

}
