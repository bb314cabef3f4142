/*
 * Fills BornPlaces through the virtual GetBornPos before the release effect and the follow-up
 * start. The wave kind notes its caster's position as Execute begins, since he may be dead when
 * the places are worked out.
 */
#include "battle/spare/place_summons.h"

#include "battle/effects/x_common_tools.h"
#include "battle/skills/target_factory.h"
#include "battle/systems/base_battle.h"
#include "engine/app/engine.h"

namespace DOvid {
namespace {

enum Param { Monster, Count, Spread, ParamCount };
constexpr int OnTheCaster = -1; // a SkillPosition

}

void SummonCommonSkill::DoSummon() {
	// Too few parameters give no places. A negative count becomes 0, as a vector can't be made
	// with it.
	BornPlaces = HasParams(ParamCount) ? GetBornPos(std::max(WholeParam(Count), 0)) : std::vector<Vec2>();
	DoReleaseEffect();
	OnShootFinished(std::array{Owner->Position()});
}

std::vector<Vec2> SummonCommonSkill::GetBornPos(int count) const {
	return IsAtMarker() ? Battle.Targets().GetPositions(Config.SkillPosition, count, Owner->Camp)
						: std::vector(count, Owner->Position());
}

engine::Task<> SummonWaveSkill::Execute(HitInfo hitInfo, engine::Ref<CombatEntity> target) {
	_summonPos = Owner->Position();
	return SummonCommonSkill::Execute(hitInfo, target);
}

std::vector<Vec2> SummonWaveSkill::GetBornPos(int count) const {
	if (Config.SkillPosition == OnTheCaster || IsAtMarker())
		return SummonCommonSkill::GetBornPos(count);
	const Vec2 centre = Owner->IsDead() ? _summonPos : Owner->Position();
	std::vector<Vec2> places;
	for (int i = 0; i < count; ++i) {
		// With a spread of 2 each distance lies between 0 and 4, and three monsters go left,
		// right, left.
		const float away = Battle.GetEngine().random.Real(0, 2 * GetTypeParamsCfg()[0][Spread]);
		places.push_back(XCommonTools::AmendPosInSreen(centre + Vec2{i % 2 == 1 ? away : -away, 0}));
	}
	return places;
}

}
