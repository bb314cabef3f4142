// How a passive skill answers an event: whether it is cast, and who gets its buffs.
#include "battle/skills/base_skill.h"

#include "battle/balls/base_ball_entity.h"
#include "battle/buffs/buff_component.h"
#include "battle/entities/entity_manager.h"
#include "battle/entities/hero/hero_entity.h"
#include "battle/skills/skill_condition_manager.h"
#include "battle/skills/target_factory.h"
#include "battle/systems/base_battle.h"
#include "data/game_config.h"
#include "data/tables/table_manager.h"
#include "engine/app/engine.h"
#include "framework/va_dozavu.h"

using Main::SkillConditionCfg;

namespace DOvid {
namespace {

using Receivers = engine::RecycledVector<BuffComponent *>;

constexpr int OnAttacker = 2; // a row's Target; any other is tested on the target

// What happened and to whom, passed as one through the checks and the choice of receivers. Without
// a number `arg` stays empty.
struct Event {
	CombatEntity *attacker, *target;
	ConditionType type;
	ConditionArg arg = {};
};

const SkillConditionCfg *RowOf(int id) {
	return JXLite::VadoZavu::TableMgr().GetTable<SkillConditionCfg>().Find(id);
}

// All must hold, and there must be some. The id 0 always does.
bool CheckCondition(const BaseSkill &skill, std::span<const int> ids, const Event &event) {
	// The test stops at the first id that fails, so a chance listed after it isn't rolled. Cheap
	// or certain conditions may therefore go first without changing the odds of the whole.
	return !ids.empty() && std::ranges::all_of(ids, [&](int id) {
		const SkillConditionCfg *row = RowOf(id);
		const CombatEntity *entity = row && row->Target == OnAttacker ? event.attacker : event.target;
		return id == 0 || SkillConditionManager::CheckCondition(skill.Battle.GetEngine().random, entity, row,
																event.type, event.arg);
	});
}

// With no event, no target and no luck needed.
bool HoldsAtOnce(int id, CombatEntity &attacker) {
	const SkillConditionCfg *row = RowOf(id);
	// Rows for the attacker or with no side named qualify, and both are tested on the attacker,
	// the only entity at hand.
	if (!row || (row->Target != 0 && row->Target != OnAttacker))
		return false;
	// A chance counts only when it is the full PERCENT_W, which is certain. It is compared instead
	// of rolled, so the answer is the same each time.
	if (ConditionKind{row->Type} == ConditionKind::Chance)
		return !row->Params.empty() && row->Params[0] == Main::GameConfig::PERCENT_W;
	// The row's own Condition is passed as the event, since nothing has happened that could supply
	// one.
	return SkillConditionManager::CheckCondition(attacker.Battle.GetEngine().random, &attacker, row,
												 ConditionType{row->Condition});
}

// The skill's own ball, or else the one that hit; if it is of the kind that the skill is for.
BaseBallEntity *BallOf(const BaseSkill &skill, const HitInfo &hitInfo) {
	// A ball that belongs to this skill instance wins over the one in the hit, even if the hit
	// came from another ball.
	BaseBallEntity *own = skill.Battle.Entities().GetBallBySkillInsId(skill.InsID);
	BaseBallEntity *ball = own ? own : hitInfo.Ball.Get();
	if (!ball)
		return nullptr;
	const EBallType type = ball->BallType();
	// A ball of the wrong kind gives null, and then nobody receives the buff; there is no search
	// for another ball.
	switch (EAttackTargetType{skill.Config.TargetType}) {
		case EAttackTargetType::MiniBall: return type == EBallType::Mini ? ball : nullptr;
		// Relies on the order of EBallType: everything from Normal to Mix counts, so a kind
		// inserted between them is included too.
		case EAttackTargetType::NormalBall: return type >= EBallType::Normal && type <= EBallType::Mix ? ball : nullptr;
		default: return ball;
	}
}

// Turns the row's TargetType into the buff components that receive. The list may be empty, which
// just means that no buff is given.
Receivers GetTarget(const BaseSkill &skill, const Event &event, const HitInfo &hitInfo) {
	Receivers receivers;
	// Takes heroes, balls and other entities alike and skips null, so the cases below needn't
	// check what they found.
	const auto add = [&](auto *entity) {
		if (entity)
			receivers.push_back(&entity->GetBuffComponent());
	};
	using enum EAttackTargetType;
	switch (EAttackTargetType{skill.Config.TargetType}) {
		case Enemy: add(event.target); break;
		case Self: add(skill.Owner.Get()); break;
		case Ball:
		case MiniBall:
		case NormalBall: add(BallOf(skill, hitInfo)); break;
		case Hero: std::ranges::for_each(skill.Battle.Entities().Heros(), add); break;
		// Teammates are those of the attacker's camp, not the owner's, and only a hero's skill has
		// them.
		case Teammate:
			if (skill.Owner->Type == EntityType::Hero && event.attacker)
				std::ranges::for_each(skill.Battle.Entities().GetHerosByCamp(event.attacker->Camp), add);
			break;
		case Grid: break;
	}
	return receivers;
}

// The event's number is for the skill's own conditions: a buff's that needs one doesn't hold.
void TriggerBuff(const BaseSkill &skill, const Event &event, const HitInfo &hitInfo) {
	// Each buff is judged by itself: one whose conditions fail doesn't hold back the next.
	// Receivers are looked up again for each buff that holds.
	for (const auto &[conds, buffID] : skill.GetBuffCfg())
		if (CheckCondition(skill, conds, {event.attacker, event.target, event.type}))
			for (BuffComponent *receiver : GetTarget(skill, event, hitInfo))
				receiver->AddBuff(buffID, event.attacker, skill.InsID, skill.ID);
}

}

bool BaseSkill::TriggerCondition(CombatEntity *attacker, CombatEntity *target, ConditionType condType,
								 const HitInfo &hitInfo, std::optional<int> argument) {
	const Event event{attacker, target, condType, argument};
	// The cool-down is asked first, so while it runs no condition is tested and no chance is
	// rolled.
	if (!CheckCD() || !CheckCondition(*this, Config.Condition, event))
		return false;
	// The cast is only started here, not awaited. The buffs follow at once and don't depend on
	// whether its hits land; CollisionSkill::OnHit leaves them out for passive skills so that they
	// aren't given twice.
	StartCast(hitInfo, target);
	TriggerBuff(*this, event, hitInfo);
	return true;
}

void BaseSkill::TriggerCondition(CombatEntity &attacker) {
	for (const auto &[conds, buffID] : GetBuffCfg()) {
		if (conds.empty() || !std::ranges::all_of(conds, [&](int id) { return HoldsAtOnce(id, attacker); }))
			return;
		// The conditions were tested on the attacker, but the owner gets the buff and also counts
		// as its giver.
		Owner->AddBuff(buffID, Owner.Get(), InsID, ID);
	}
}

// Only asks: it neither looks at the cool-down nor starts a cast, so the caller decides what
// follows.
bool BaseSkill::TriggerSpecialSkill(CombatEntity *attacker, CombatEntity *target, ConditionType condType) const {
	return CheckCondition(*this, Config.Condition, {attacker, target, condType});
}

bool BaseSkill::CheckNextSkillCondition(int condID) const {
	// A follow-up's condition is tested on the owner, whichever side its row names, and without an
	// event.
	return SkillConditionManager::CheckCondition(Battle.GetEngine().random, Owner.Get(), RowOf(condID));
}

}
