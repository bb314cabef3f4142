/*
 * Works out and stores changes to single columns of table rows. Record finds the column by its
 * name among the described members of the row, and Change reads the new value as a table cell and
 * writes it into the battle's copy of the row. The value is then kept as text, which the next
 * addition to that column starts from.
 */
#include "battle/skills/skill_modify.h"

#include <boost/mp11/algorithm.hpp>

#include "data/tables/battle_rows.h"
#include "data/tables/cells.h"
#include "framework/jxlite_log.h"

using JXLite::JXLiteLog;

namespace DOvid {
namespace {

template <class Field> bool Change(Field &field, const Field &ofTable, SkillModify &change, std::string_view earlier) {
	Field value{};
	if (!JXLite::ReadCell(change.Value, value))
		return false;
	if (change.Flag != ESkillModifyFlag::Add) {
		field = std::move(value);
		return true;
	}
	// Additions are summed up and applied to the table's value, not to the changed field, which
	// would count earlier ones twice. With 100 in the table, adding 5 gives 105; adding 3 then
	// makes the sum 8 and the field 108. The sum goes back into the change, so that Record stores
	// 8 and not 3.
	if constexpr (std::is_arithmetic_v<Field>) {
		if (Field before{}; !earlier.empty() && JXLite::ReadCell(earlier, before))
			value += before;
		change.Value = fmt::format("{}", value);
		field = ofTable + value;
		return true;
	} else {
		JXLiteLog::LogError("加法修正，字段类型错误");
		return false;
	}
}

}

template <class Row> bool ModifiedRows<Row>::Record(const Row &tableRow, SkillModify change) {
	// The row is copied at its first change; later changes find that copy and build on it.
	Modified &modified = _rows.try_emplace(tableRow.ID, Modified{tableRow, {}}).first->second;
	bool isKnown = false, isChanged = false;
	boost::mp11::mp_for_each<boost::describe::describe_members<Row, boost::describe::mod_public>>([&](auto column) {
		if (column.name != change.Name)
			return;
		isKnown = true;
		isChanged =
			Change(modified.row.*column.pointer, tableRow.*column.pointer, change, modified.values[change.Name]);
	});
	if (!isKnown)
		JXLiteLog::LogError("未找到字段", change.Name);
	// A refused change leaves the recorded value as it was, so later additions don't start from
	// it.
	if (isChanged)
		modified.values[change.Name] = change.Value;
	return isChanged;
}

// Record is defined in this source file, so each row type needs its instance here, or other files
// that call it wouldn't link.
template class ModifiedRows<Main::SkillCfg>;
template class ModifiedRows<Main::XBuffCfg>;

}
