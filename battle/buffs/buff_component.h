#pragma once

#include "battle/entities/components/base_component.h"

namespace DOvid {

class Entity;
class CombatEntity;

// TO BUILD
class BuffComponent final : public ComponentOf<Entity> {
public:
	using ComponentOf::ComponentOf;
	void AddBuff(int /* buffID */, CombatEntity & /* target */, CombatEntity * /* attacker */, int /* skillInsID */,
				 int /* skillID */) {}
};

}
