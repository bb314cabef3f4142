#include "battle/skills/damage_system.h"

namespace DOvid::TDamageSystem {

// TO BUILD (damage)
DamageResult Process(const DamageArgs &) {
	return {};
}
bool IsCrit(const CombatEntity &, Vec2, const BaseBallEntity *) {
	return false;
}

}
