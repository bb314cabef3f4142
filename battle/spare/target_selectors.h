#pragma once

#include "battle/skills/target_factory.h"

// Heroes in a skill's reach whom no obstacle hides from its owner: as many as the first number of its FilterCondition
// says.
namespace DOvid {

TargetList MinDistanceSelector(const BaseSkill &skill);
TargetList MinHpSelector(const BaseSkill &skill);
TargetList RandomSelector(const BaseSkill &skill);

}
