#pragma once

#include <string>
#include <string_view>
#include <vector>

namespace JXLite {

// Walks the rows of a table's text. Line feeds part rows, "^" parts cells. A cell that begins with a quote may contain
// both; two quotes in it stand for one.
class RowReader {
public:
	explicit RowReader(std::string_view text);

	bool Next(); // to the next row; false when there is none
	const std::vector<std::string> &Cells() const { return _cells; }
	int Line() const { return _line; } // on which the row begins, counted from 1
	bool IsCutShort() const {
		return _isCutShort;
	} // the text ended within quotes; what came since the last row is lost

private:
	bool ReadCell(std::string &cell);
	bool ReadQuoted(std::string &cell);

	std::string_view _rest;
	std::vector<std::string> _cells;
	int _line = 1;
	int _nextLine = 1;
	bool _isCutShort = false;
};

}
