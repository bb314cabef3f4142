#pragma once

#include "data/tables/battle_rows.h"

namespace DOvid {

class BaseBattle;
class CombatEntity;

// TO BUILD (damage): the rest; these stay as they are
class SkillListTool {
public:
	explicit SkillListTool(BaseBattle &) {}

	// A field of a table's row, as it is in this battle: `GetSkillValue(row, &SkillCfg::SkillCD)`
	template <class Field> const Field &GetSkillValue(const Main::SkillCfg &row, Field Main::SkillCfg::*field) const {
		return row.*field;
	}
	template <class Field> const Field &GetBuffValue(const Main::XBuffCfg &row, Field Main::XBuffCfg::*field) const {
		return row.*field;
	}

	void HerosCreated(CombatEntity &) {}
};

}
