#pragma once

#include "battle/skills/kinds/chain_skill.h"

namespace DOvid {

// From where a ball has struck, hits at once those monsters that came onto the field first, however far they are.
class LightningSkill final : public ChainSkill {
public:
	using ChainSkill::ChainSkill;

private:
	engine::Task<> DoSkill(HitInfo hitInfo, engine::Ref<CombatEntity> target) override;
	Targets FirstMonsters() const;
};

}
