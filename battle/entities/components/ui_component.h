#pragma once

#include "battle/entities/components/base_component.h"

namespace DOvid {

class CombatEntity;

// TO BUILD
class UIComponent final : public ComponentOf<CombatEntity> {
public:
	using ComponentOf::ComponentOf;
};

}
