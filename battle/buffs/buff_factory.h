/*
 * Picks a buff's class from BuffType; Attr and HostileAttr share AttrBuff, which gets the row and
 * so can tell them apart.
 */
#pragma once

#include <memory>

#include "battle/buffs/attr_buff.h"
#include "battle/buffs/share_damage_buff.h"

namespace DOvid::BuffFactory {

// Nothing for a type that there isn't.
inline std::shared_ptr<BaseBuff> GenBuff(const Main::XBuffCfg &row, BuffComponent &holder, const BuffSource &source) {
	switch (EBuffType{row.BuffType}) {
		case EBuffType::Attr:
		case EBuffType::HostileAttr: return engine::MakeRecycled<AttrBuff>(row, holder, source);
		case EBuffType::ShareDamage: return engine::MakeRecycled<ShareDamageBuff>(row, holder, source);
	}
	// Reached by numbers without a case.
	return nullptr;
}

}
