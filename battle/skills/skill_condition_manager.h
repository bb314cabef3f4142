#pragma once

#include "data/tables/battle_enums.h"

#include <optional>
#include <span>

namespace engine {
class Random;
}

namespace Main {
struct SkillConditionCfg;
}

// Whether a row of SkillCondition holds: a chance, an attribute that has reached a value, or the event being raised.
// A row that is missing, or lacks the number that it needs, doesn't.
namespace DOvid {

class CombatEntity;

// The number that four of the events come with.
using ConditionArg = std::optional<int>;

namespace SkillConditionManager {

bool CheckCondition(engine::Random &random, const CombatEntity *entity, const Main::SkillConditionCfg *row,
					ConditionType event = ConditionType::None, ConditionArg arg = {});
bool CheckEventCondition(const Main::SkillConditionCfg &row, ConditionType event, ConditionArg arg);
bool StateCondition(const CombatEntity *entity, const Main::SkillConditionCfg &row);
bool PercentCondition(engine::Random &random, int percent); // per 10000

}

}
