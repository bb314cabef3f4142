#pragma once

#include "battle/skills/target_factory.h"

// Who of a camp can be attacked, for an asker without a skill and so without a range. The player's camp is the heroes,
// any other the monsters.
namespace DOvid {

enum class ESortType { MinHP, MinDis, MaxDis, Random };

constexpr Vec2 TempPoint{0, -20}; // below the field, so the nearest is the lowest

TargetList GetTargetListByCamp(BaseBattle &battle, ECamp camp, ESortType sortType, Vec2 startPos = TempPoint);
TargetList GetTargetsByCamp(BaseBattle &battle, ECamp camp, int count, ESortType sortType, Vec2 startPos = TempPoint);
int GetTargetCountByCamp(BaseBattle &battle, ECamp camp);
bool HasTargetsInCamp(BaseBattle &battle, ECamp camp);

}
