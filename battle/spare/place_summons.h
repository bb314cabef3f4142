#pragma once

#include "battle/skills/kinds/summon_show.h"

namespace DOvid {

// Works out where monsters would be born, at its caster or at the marker that `SkillPosition` names, and starts its
// follow-up at the caster. `TypeParams`: monster; how many; spread. No `SkillType` leads to either kind yet.
class SummonCommonSkill : public SummonShow {
public:
	using SummonShow::SummonShow;

	std::vector<Vec2> BornPlaces; // of the latest cast

protected:
	virtual std::vector<Vec2> GetBornPos(int count) const;
	bool IsAtMarker() const { return Config.SkillPosition > 99; }

private:
	void DoSummon() final;
};

// Spreads them to the left and right of its caster in turn, unless `SkillPosition` is -1 or a marker.
class SummonWaveSkill final : public SummonCommonSkill {
public:
	using SummonCommonSkill::SummonCommonSkill;

private:
	engine::Task<> Execute(HitInfo hitInfo, engine::Ref<CombatEntity> target) override;
	std::vector<Vec2> GetBornPos(int count) const override;

	Vec2 _summonPos{0, 0}; // where the caster stood, should he die meanwhile
};

}
