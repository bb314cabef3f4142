#pragma once

#include "battle/skills/kinds/chain_skill.h"

namespace DOvid {

// After the usual cast it charges once more. Then lightning jumps from its target to further enemies, and each link
// hits harder by the caster's `CatapultDmgInc`. The cast doesn't wait for the chain.
class ThunderSkill final : public ChainSkill {
public:
	using ChainSkill::ChainSkill;

private:
	engine::Task<> DoSkill(HitInfo hitInfo, engine::Ref<CombatEntity> target) override;
	engine::Task<> Thunder(engine::Ref<CombatEntity> target);
	bool CheckValid() const;
	void UpdateEntityDir(const CombatEntity &target);
};

}
