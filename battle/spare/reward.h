#pragma once

#include "data/game_config.h"
#include "data/tables/shared_rows.h"
#include "data/tables/table_manager.h"
#include "framework/va_dozavu.h"

namespace DOvid {

enum class LevelDropType { None = 0, Items = 1, Equip = 2, Battle = 3 };

// So many of an item, or of a row of Drop.txt. The windows show a RewardShow instead.
struct Reward {
	Reward() = default;
	Reward(int id, int num, bool isPassAward) : Id(id), Num(num), IsPassAward(isPassAward) { UpdateResCfg(); }

	void UpdateResCfg() {
		using namespace Main::GameConfig::IdArea;
		const bool isItem = Id >= ItemsMin && Id <= ItemsMax;
		Type = isItem ? LevelDropType::Items : LevelDropType::Battle;
		ItemsCfg = isItem ? JXLite::VadoZavu::TableMgr().GetTableData<Main::ItemsCfg>(Id) : nullptr;
		DropCfg = isItem ? nullptr : JXLite::VadoZavu::TableMgr().GetTableData<Main::DropCfg>(Id);
	}

	int Id = 0, Num = 0;
	bool IsPassAward = false; // for passing a level
	LevelDropType Type = LevelDropType::None;
	const Main::ItemsCfg *ItemsCfg = nullptr;
	const Main::DropCfg *DropCfg = nullptr;
};

}
