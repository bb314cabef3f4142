#pragma once

#include "battle/entities/components/base_component.h"

namespace DOvid {

class CombatEntity;

// TO BUILD
class SkillComponent final : public ComponentOf<CombatEntity> {
public:
	using ComponentOf::ComponentOf;
};

}
