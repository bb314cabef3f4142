#pragma once

#include <memory>

namespace DOvid {

class BaseSkill;
class CombatEntity;

namespace SkillFactory {

// The kind that the row's SkillType names. Without a row or a kind: a line in the log, and nothing.
std::shared_ptr<BaseSkill> GenSkill(int skillID, CombatEntity &owner);

}

}
