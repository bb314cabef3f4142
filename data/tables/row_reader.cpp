/*
 * Cuts a table's text into rows of cells, eating it from the front. Next reads cell after cell
 * through ReadCell, which leaves quoted parts to ReadQuoted. The reader holds only a view, so the
 * text has to outlive it. Each row overwrites the cells of the last.
 */
#include "data/tables/row_reader.h"

#include <algorithm>

namespace JXLite {

RowReader::RowReader(std::string_view text) : _rest(text) {
	constexpr std::string_view byteOrderMark = "\xEF\xBB\xBF";
	if (_rest.starts_with(byteOrderMark))
		_rest.remove_prefix(byteOrderMark.size());
}

bool RowReader::Next() {
	if (_rest.empty())
		return false;
	_line = _nextLine;
	size_t count = 0;
	while (true) {
		if (count == _cells.size())
			_cells.emplace_back();
		if (!ReadCell(_cells[count++]))
			return false;
		// The separator has to be judged before it is removed. A "^" at the very end still opens
		// one more, empty cell, while a final line feed opens no row.
		const bool isRowOver = _rest.empty() || _rest.front() == '\n';
		if (!_rest.empty())
			_rest.remove_prefix(1);
		if (isRowOver)
			break;
		if (_rest.starts_with(" \"")) // a blank before a quote doesn't count
			_rest.remove_prefix(1);
	}
	++_nextLine;
	// Drops cells left over from a longer row before.
	_cells.resize(count);
	return true;
}

bool RowReader::ReadCell(std::string &cell) {
	cell.clear();
	if (_rest.starts_with('"') && !ReadQuoted(cell))
		return false;
	const auto end = std::ranges::find_if(_rest, [](char character) { return character == '^' || character == '\n'; });
	cell.append(_rest.begin(), end);
	_rest.remove_prefix(end - _rest.begin());
	return true;
}

bool RowReader::ReadQuoted(std::string &cell) {
	do {
		_rest.remove_prefix(1);
		const size_t end = _rest.find('"');
		if (end == std::string_view::npos) {
			_isCutShort = true;
			_rest = {};
			return false;
		}
		cell += _rest.substr(0, end);
		_rest.remove_prefix(end + 1);
		// A quote right after the closing one stands for itself, and the loop goes on: "a""b"
		// gives a, then a quote, then b.
		if (_rest.starts_with('"'))
			cell += '"';
	} while (_rest.starts_with('"'));
	// Line feeds within quotes part no rows, but they have to count for Line to stay right.
	_nextLine += static_cast<int>(std::ranges::count(cell, '\n'));
	return true;
}

}
