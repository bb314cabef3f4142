#pragma once

#include <map>
#include <string>

namespace DOvid {

enum class ESkillModifyFlag { Override = 1, Add = 2 }; // only numbers can be added to

// One change to one column of a row. The value is written as a table's cell is: 1;2|3;4
struct SkillModify {
	std::string Name;
	ESkillModifyFlag Flag = ESkillModifyFlag::Override;
	std::string Value;
};

// The rows of one table that a battle has changed. Each is kept as a changed copy, so that reading a field costs no
// parsing and no look-up by name. For SkillCfg and XBuffCfg.
template <class Row> class ModifiedRows {
public:
	const Row &operator()(const Row &tableRow) const {
		const auto found = _rows.find(tableRow.ID);
		return found == _rows.end() ? tableRow : found->second.row;
	}

	// It takes the place of the column's earlier change; an addition adds to that one's value. False when it can't.
	bool Record(const Row &tableRow, SkillModify change);

private:
	struct Modified {
		Row row;
		std::map<std::string, std::string> values; // as last recorded, by column
	};

	std::map<int, Modified> _rows;
};

}
