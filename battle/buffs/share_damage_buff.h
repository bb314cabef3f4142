#pragma once

#include "battle/buffs/base_buff.h"
#include "battle/effects/effect_manager.h"
#include "battle/entities/combat_entity.h"
#include "battle/systems/base_battle.h"
#include "data/tables/battle_rows.h"

namespace DOvid {

// Marks its carrier as one of those who share damage, and links it to the others by a line. It never ticks, so its
// time never runs out.
class ShareDamageBuff final : public BaseBuff {
public:
	using BaseBuff::BaseBuff;

	void OnAdd() override {
		if (auto *fighter = dynamic_cast<CombatEntity *>(&Mounter))
			Mounter.Battle.Effects().AddShareLink(*fighter, Config.DisplayEffect);
	}
};

}
