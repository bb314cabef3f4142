#pragma once

#include "battle/skills/kinds/chain_skill.h"

namespace DOvid {

// Hits its caster, who is the first of the chain, and goes on to whomever its filter finds from the last link. What a
// hit does is the row's affair: a heal is a buff.
class HealChainSkill final : public ChainSkill {
public:
	using ChainSkill::ChainSkill;

private:
	engine::Task<> Execute(HitInfo hitInfo, engine::Ref<CombatEntity> target) override;
	engine::Task<> Heal();
};

}
