#pragma once

#include "data/game_config.h"
#include "data/tables/hero_rows.h"
#include "data/tables/rules.h"
#include "data/tables/shared_rows.h"
#include "data/tables/shop_rows.h"

// The rules that know this game's own tables.
namespace Main {

using namespace JXLite;

template <class Row, class Field> RuleOf<Row> IsText(Field Row::*field, Element element = Every) {
	return Refers(field, &LanguageCfg::Key, element);
}

template <class Row, class Field> RuleOf<Row> IsDropBag(Field Row::*field, Element element = Every) {
	return Refers(field, &DropCfg::DropBagId, element);
}

// An item, a hero, a chest or a piece of equipment: the size of the id tells.
inline void NeedReward(int id, ContentCheck &check) {
	using namespace GameConfig::IdArea;
	if (id >= ItemsMin && id <= ItemsMax)
		check.NeedRow<ItemsCfg>(id);
	else if (id >= HeroMin && id <= HeroMax)
		check.NeedRow<HeroCardCfg>(id);
	else if (id >= TreasureChestMin && id <= TreasureChestMax)
		check.NeedRow<RankBoxCfg>(id);
	else if (id >= EquipMin && id <= EquipMax)
		check.NeedRow<EquipCfg>(id);
	else
		check.Refuse(fmt::format("{} is the id of nothing that can be owned", id));
}

template <class Row, class Field> RuleOf<Row> IsReward(Field Row::*field, Element element = Every) {
	return CheckedEach(field, element, NeedReward);
}

}
