/*
 * Turns a ball's strike on a monster into beams and hits what they cross, in stages that feed one
 * another. GetWallHits finds both ends of each beam, PlayLaserEffect shows the beams and reads
 * their width from the effect's collider, and GetMonsterHits sweeps a box of that width along
 * them. The damage therefore depends on the effect: with a width of 0 nobody is hit. DoSkill does
 * all this without waiting.
 */
#include "battle/skills/kinds/ball_laser_skill.h"

#include <glm/geometric.hpp>

#include "battle/balls/base_ball_entity.h"
#include "battle/effects/effect_manager.h"
#include "battle/entities/components/mono_component.h"
#include "battle/layers.h"
#include "battle/skills/damage_system.h"
#include "battle/systems/base_battle.h"
#include "engine/app/engine.h"
#include "engine/physics/collider.h"
#include "framework/jxlite_log.h"

using engine::Ref;
using engine::Task;
using JXLite::JXLiteLog;

namespace DOvid {
namespace {

constexpr float LongestRay = 50, Overshoot = 5, Pull = 0.2f; // world units

// A ball strikes a monster's edge. This draws the beam into its row or column, away from the next.
float HitPosOffset(float struck, float anchor) {
	// Struck at 1.0 with the anchor at 1.5, the beam moves to 1.2. Closer than Pull it stays put,
	// so it is never moved past the anchor.
	return std::abs(anchor - struck) > Pull ? struck + std::copysign(Pull, anchor - struck) : struck;
}

}

Task<> BallLaserSkill::DoSkill(HitInfo hitInfo, Ref<CombatEntity> target) {
	if (!target || target->Type != EntityType::Monster)
		return {};
	if (!hitInfo.Ball) {
		JXLiteLog::LogWarning("Skill ", ID, " starts where a ball hits, and none has");
	} else if (Config.TypeParams.empty() || Config.TypeParams[0].empty()) {
		JXLiteLog::LogError("激光类型参数为空");
	} else {
		const Beams beams = GetWallHits(hitInfo, *target);
		PlayWallEffect(beams);
		if (const float width = PlayLaserEffect(beams); width > 0)
			HitTarget(GetMonsterHits(beams, width), hitInfo.Ball.Get());
	}
	return {};
}

BallLaserSkill::Beams BallLaserSkill::GetWallHits(const HitInfo &hitInfo, const CombatEntity &struck) const {
	// DoSkill has checked that this number exists. One that matches no Mode leaves both flags
	// false, and the beam follows the ball.
	const Mode mode{static_cast<int>(Config.TypeParams[0][0])};
	const bool isAcross = mode == Mode::Across || mode == Mode::Cross;
	const bool isUpright = mode == Mode::Upright || mode == Mode::Cross;
	const Vec2 point = hitInfo.HitPoint, anchor = struck.AnchorPosition();
	// Each beam is shifted only sideways to its own run: the upright one in x, the one across in
	// y.
	const Vec2 origin{isUpright ? HitPosOffset(point.x, anchor.x) : point.x,
					  isAcross ? HitPosOffset(point.y, anchor.y) : point.y};

	Beams beams;
	// Two rays leave the origin in opposite directions, one for each end of the beam.
	const auto add = [&](Vec2 way) { beams.push_back({BeyondWall(origin, way), BeyondWall(origin, -way)}); };
	if (isAcross)
		add({1, 0});
	if (isUpright)
		add({0, 1});
	// A ball without a direction can't be normalized. It gets no beam, so the width stays 0 and
	// nobody is hit.
	if (beams.empty() && hitInfo.InDirection != Vec2{0, 0})
		add(glm::normalize(hitInfo.InDirection));
	return beams;
}

Vec2 BallLaserSkill::BeyondWall(Vec2 origin, Vec2 direction) const {
	const engine::Hit wall = Battle.GetEngine().physics.CastRay(origin, direction, LongestRay,
																LayerUtility::MaskOf(LayerUtility::AirWallLayer));
	// The direction must have length 1 for these distances to hold: a wall 8 away puts the end at
	// 13, and no wall puts it at 50.
	return wall ? wall.point + direction * Overshoot : origin + direction * LongestRay;
}

void BallLaserSkill::PlayWallEffect(const Beams &beams) {
	const std::vector<int> &effects = GetSkillEffectCfg();
	// The second effect is optional: without it the beams still show and hit.
	if (effects.size() < 2)
		return JXLiteLog::Log("没有配置墙体特效");
	for (const Beam &beam : beams)
		for (const Vec2 end : {beam.from, beam.to})
			Battle.Effects().ShowEffect(effects[1], end);
}

float BallLaserSkill::PlayLaserEffect(const Beams &beams) {
	const std::vector<int> &effects = GetSkillEffectCfg();
	if (effects.empty() || Config.TypeParams[0].size() < 2) {
		JXLiteLog::LogError(effects.empty() ? "激光特效配置为空" : "激光类型参数长度小于2");
		return 0;
	}
	float width = 0;
	for (const Beam &beam : beams) {
		BaseEffectNode *effect = Battle.Effects().GetEffect(effects[0]);
		// A beam without an effect isn't shown, but it is still swept if another beam has supplied
		// the width.
		if (!effect)
			continue;
		const auto *box = effect->Eobj->GetBelow<engine::BoxCollider>(true);
		if (!box) {
			JXLiteLog::LogError("激光特效没有检测到碰撞盒组件:", effects[0]);
			// It was fetched but won't be played, so it has to be given back here.
			Battle.Effects().ReleaseEffect(*effect);
			return 0;
		}
		// The beams share one effect id, so a single width serves for them all.
		width = box->Size().y;
		effect->Play({beam.from, beam.to, Config.TypeParams[0][1]});
	}
	return width;
}

// Once for each beam that crosses him.
BaseSkill::Targets BallLaserSkill::GetMonsterHits(const Beams &beams, float width) const {
	// The ends lie on opposite sides of the origin, each at least Overshoot away, so to - from is
	// never zero when it is normalized.
	Targets monsters;
	for (const auto &[from, to] : beams)
		for (const engine::Hit &hit :
			 Battle.GetEngine().physics.SweepBox(from, Vec2(width), glm::normalize(to - from), glm::distance(from, to),
												 LayerUtility::MaskOf(LayerUtility::MonsterLayer)))
			if (CombatEntity *monster = MonoComponent::EntityOf(hit.collider->GetNode()))
				monsters.push_back(monster);
	return monsters;
}

// One roll for all. The hits have no effect of their own, and no skill hears of a death by them.
void BallLaserSkill::HitTarget(const Targets &monsters, BaseBallEntity *ball) {
	// The beams have no striking side, hence the zero direction. The result goes into each record
	// as a settled Crit or NoCrit, for which CheckCrit doesn't roll again.
	const ESkillCrit crit = TDamageSystem::IsCrit(*Owner, {0, 0}, ball) ? ESkillCrit::Crit : ESkillCrit::NoCrit;
	for (const Ref<CombatEntity> &monster : monsters) {
		OnHit({.Skill = this, .Attacker = Owner, .Target = monster, .Ball = ball, .CritType = crit});
		AddBuff(*Owner, *monster);
	}
}

}
