/*
 * Launches extra balls on behalf of the first hero. DoSkill settles the starting point: a hit that
 * names a ball is used as it is, otherwise one is made up from the place and course of the ball
 * that carries this skill. SummonBall then reads the parameter row, picks a direction, and
 * creates, shoots and turns the balls one by one.
 */
#include "battle/skills/kinds/summon_ball_skill.h"

#include "battle/balls/base_ball_entity.h"
#include "battle/entities/entity_manager.h"
#include "battle/entities/hero/hero_entity.h"
#include "battle/systems/base_battle.h"
#include "engine/app/engine.h"
#include "framework/jxlite_log.h"

using engine::Ref;
using engine::Task;
using JXLite::JXLiteLog;

namespace DOvid {
namespace {

constexpr int AsItRebounds = 1, Upwards = 2;

}

Task<> SummonBallSkill::DoSkill(HitInfo hitInfo, Ref<CombatEntity>) {
	if (hitInfo.Ball)
		SummonBall(hitInfo);
	else if (BaseBallEntity *ball = Battle.Entities().GetBallBySkillInsId(InsID))
		SummonBall({.Ball = ball, .HitPoint = ball->Position(), .InDirection = ball->Direction()});
	else
		JXLiteLog::LogError("无法根据技能Cid: ", ID, " InsID: ", InsID, " 找到对应的弹珠");
	return {};
}

void SummonBallSkill::SummonBall(const HitInfo &hitInfo) {
	if (Config.TypeParams.empty() || Config.TypeParams[0].size() < 4) {
		JXLiteLog::LogError("SummonBallSkill: 参数错误, skillID: ", ID);
		return;
	}
	// A row of {7, 3, 15, 2} sends three balls of id 7 upwards, each turned by its own random
	// angle between -15 and 15.
	const std::vector<float> &params = Config.TypeParams[0];
	const int ballId = static_cast<int>(params[0]), count = static_cast<int>(params[1]),
			  way = static_cast<int>(params[3]);
	const float spread = params[2];
	const Vec2 direction = way == Upwards		 ? Vec2{0, 1}
						   : way == AsItRebounds ? hitInfo.OutDirection
												 : hitInfo.InDirection;

	HeroEntity *master = Battle.Entities().FirstHero();
	// Without a hero nothing is thrown, and an id that yields no ball is passed over.
	for (int i = 0; master && i < count; ++i)
		if (BaseBallEntity *ball = Battle.Entities().CreateBallEntity(ballId, *master)) {
			master->GetBallComponent().ShotConsumableBall(*ball, direction, hitInfo.HitPoint);
			ball->DoOffset(Battle.GetEngine().random.Real(-spread, spread));
		}
}

}
