/*
 * Changes fields of skill and buff rows for one battle, and chooses among offers automatically.
 * Both ways of changing a row end in UpdateModify, which cuts the values apart and records them
 * one by one in the set of changed rows for that table. The tables themselves are only read.
 * AotuSelect shares no state with this; it ranks offers by their table rows and uses the engine's
 * random numbers for ties.
 */
#include "battle/skills/skill_list_tool.h"

#include <ranges>

#include "battle/systems/base_battle.h"
#include "data/tables/table_manager.h"
#include "engine/app/engine.h"
#include "framework/jxlite_log.h"
#include "framework/va_dozavu.h"

using JXLite::JXLiteLog;
using JXLite::VadoZavu;

namespace DOvid {
namespace {

// Values and fields are paired by position after empty parts are dropped: "5##7" gives 5 to the
// first field and 7 to the second. Surplus values are ignored, but too few fail before anything is
// recorded. When a later value is refused, the fields before it stay changed.
template <class Row>
bool UpdateModify(ModifiedRows<Row> &rows, int id, const std::vector<SkillListTool::FieldFlag> &fields,
				  std::string_view values) {
	std::vector<std::string> parts;
	for (const auto part : std::views::split(values, '#'))
		if (!part.empty())
			parts.emplace_back(part.begin(), part.end());
	const Row *row = VadoZavu::TableMgr().GetTableData<Row>(id);
	if (!row || fields.empty() || parts.size() < fields.size())
		return false;
	for (size_t i = 0; i < fields.size(); ++i)
		if (!rows.Record(*row, {fields[i].name, fields[i].flag, parts[i]}))
			return false;
	return true;
}

}

void SkillListTool::SetSkillAttrbute(ETableType table, int id, const std::vector<std::string> &fields,
									 std::string_view values) {
	std::vector<FieldFlag> replaced;
	for (const std::string &name : fields)
		replaced.push_back({name, ESkillModifyFlag::Override});
	// A table type other than Skill and Buff comes out false, and so ends in the same error as bad
	// values.
	const bool isRecorded = table == ETableType::Skill
								? UpdateModify(_skillModifyDic, id, replaced, values)
								: table == ETableType::Buff && UpdateModify(_buffModifyDic, id, replaced, values);
	if (!isRecorded)
		JXLiteLog::LogError("SetSkillAttrbute 参数错误");
}

void SkillListTool::UpdateSkillModify(int skillId, const std::vector<FieldFlag> &fields, std::string_view values) {
	if (!UpdateModify(_skillModifyDic, skillId, fields, values))
		JXLiteLog::LogError("SkillList ", skillId, " SkillEffectPara 参数有误");
}

std::set<int> SkillListTool::AotuSelect(std::span<const int> offeredIds, std::set<int> chosen, int times) const {
	// Each round ranks the offers afresh and takes one, so places chosen earlier, or passed in by
	// the caller, drop out. The rounds end early when no offer is left, and the result may then
	// hold fewer than asked for.
	for (; times > 0; --times) {
		std::map<std::pair<int, int>, std::vector<int>> placesByRank;
		for (const int id : offeredIds) {
			// The place is where the id first occurs, so an id offered twice counts under its
			// first place.
			const auto place = static_cast<int>(std::ranges::find(offeredIds, id) - offeredIds.begin());
			const auto *item = VadoZavu::TableMgr().GetTableData<Main::BattleItemsCfg>(id);
			if (item && !chosen.contains(place))
				placesByRank[{item->SkillQuality, item->AiWeight}].push_back(place);
		}
		if (placesByRank.empty())
			break;
		// The map is sorted by quality and then weight, so its last entry is the best: (3, 10)
		// beats (2, 90).
		const std::vector<int> &best = placesByRank.rbegin()->second;
		chosen.insert(*(best.begin() + _battle.GetEngine().random.Int(0, static_cast<int>(best.size()))));
	}
	return chosen;
}

}
