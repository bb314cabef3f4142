// When an entity's skills are cast: in their turn, by an event, or as what follows another.
#include "battle/skills/skill_component.h"

#include "battle/balls/ball_component.h"
#include "battle/balls/base_ball_entity.h"
#include "battle/entities/entity_manager.h"
#include "battle/entities/hero/hero_entity.h"
#include "battle/skills/base_skill.h"
#include "battle/skills/skill_ai_component.h"
#include "battle/skills/skill_factory.h"
#include "battle/systems/base_battle.h"
#include "engine/app/engine.h"
#include "engine/core/on_exit.h"

using engine::Task;

namespace DOvid {
namespace {

constexpr int HeroCastSpread = 100; // milliseconds over which heroes that would cast together are spread

}

// Active skills

void SkillComponent::SetAIActive(bool isActive) {
	if (AIComponent)
		AIComponent->IsActive = isActive;
}

void SkillComponent::ResetSkillsCDTime() {
	for (const auto &skill : _skillList)
		skill->ResetCDTime();
}

void SkillComponent::SetSkillCDInit() {
	for (const auto &skill : _skillList)
		skill->SetCDTimeInit();
}

void SkillComponent::ProcessSkill() {
	if (!Enabled || !_entity.CanAttack())
		return;
	for (const SkillList *list : {&_skillList, &_passiveSkillList})
		for (const auto &skill : *list)
			skill->UpdateCDTime();

	Snapshot ready = GetReleaseSkill(); // asked during a cast too, whose targets so stay fresh
	if (!ready.empty() && !_isAttacking)
		_entity.Start(CastInTurn(std::move(ready)));
}

// A ball's skill is cast only while the ball flies.
SkillComponent::Snapshot SkillComponent::GetReleaseSkill() const {
	Snapshot ready;
	for (const auto &skill : _skillList) {
		if (!skill->CanRelease())
			continue;
		const BaseBallEntity *ball = Hero() ? Hero()->GetBallComponent().GetBallBySkillInsID(skill->InsID) : nullptr;
		if (!ball || ball->Status == EBallStatus::Fly)
			ready.push_back(skill);
	}
	return ready;
}

Task<> SkillComponent::CastInTurn(Snapshot skills) {
	for (const auto &skill : skills) {
		if (!_entity.IsActive() || !_entity.Battle.InBattle())
			co_return;
		co_await DoSkill(skill);
		skill->ResetCDTime();
		EndAttack(*skill);
		skill->SkillTargets.clear();
	}
}

void SkillComponent::EndAttack(BaseSkill &skill) {
	ComboSkillProcess(skill, skill.LastHitInfo, skill.Target.Get());
	if (const auto companions = _comboSkills.find(skill.ID); companions != _comboSkills.end())
		for (const auto &companion : SkillList(companions->second))
			companion->OnEndAttack();
	if (_entity.Battle.InBattle())
		skill.OnEndAttack();
	if (_entity.IsActive()) // the cast may have ended its own caster's life
		LastSkill = skill.shared_from_this();
}

Task<> SkillComponent::DoSkill(std::shared_ptr<BaseSkill> skill) {
	const auto isCasting = [](const HeroEntity *hero) { return hero->GetSkillComponent().IsAttacking(); };
	const bool mustGiveWay = Hero() && std::ranges::any_of(_entity.Battle.Entities().Heros(), isCasting);
	_isAttacking = true;
	const engine::OnExit endAttack([&] {
		if (skill->Owner) // a cancelled cast may unwind after the battle
			_isAttacking = false;
	});
	if (mustGiveWay)
		co_await engine::Milliseconds(_entity.Battle.GetEngine().random.Int(0, HeroCastSpread));
	co_await skill->Cast({}, nullptr);
}

// The first that summons monsters, out of turn: its cool-down runs on.
Task<> SkillComponent::DoSummonSkillAsync() {
	if (BaseSkill *summon = GetSummonSkill()) {
		const std::shared_ptr<BaseSkill> skill = summon->shared_from_this();
		co_await DoSkill(skill);
		EndAttack(*skill);
	}
}

// Passive skills

// Some kinds act at once, and may raise the very event for which they wait.
template <class Action> void SkillComponent::UnlessStarting(int skillID, Action start) {
	if (std::ranges::count(_starting, skillID) > 0)
		return;
	_starting.push_back(skillID);
	const engine::OnExit started([this] { _starting.pop_back(); });
	start();
}

bool SkillComponent::CheckPassiveSkill(CombatEntity *attacker, CombatEntity *target, ConditionType condType,
									   const HitInfo &hitInfo, std::optional<int> argument) {
	bool hasCast = false;
	for (const auto &skill : Snapshot(_passiveSkillList.begin(), _passiveSkillList.end())) {
		if (hitInfo.Ball && skill->Flag == ESkillFlag::Ball &&
			std::ranges::count(hitInfo.Ball->SkillInsIDS, skill->InsID) == 0)
			continue; // another ball's
		UnlessStarting(skill->ID, [&] {
			if (!skill->TriggerCondition(attacker, target, condType, hitInfo, argument))
				return;
			hasCast = true;
			skill->ResetCDTime();
			DoNextSkill(*skill, target);
		});
	}
	return hasCast;
}

std::span<const int> SkillComponent::CheckSpecialSkill(CombatEntity *attacker, CombatEntity *target,
													   ConditionType condType, ESkillType skillType) const {
	for (const auto &skill : _passiveSkillList)
		if (skill->Type() == skillType && skill->TriggerSpecialSkill(attacker, target, condType))
			return skill->GetAttrDamageCfg();
	return {};
}

// Follow-ups. Each is a skill of its own that nobody holds but its cast and its shots.

void SkillComponent::StartFollowUp(BaseSkill &skill, const HitInfo &hitInfo, CombatEntity *target) {
	UnlessStarting(skill.ID, [&] { skill.StartCast(hitInfo, target); });
}

void SkillComponent::DoNextSkill(BaseSkill &skill, CombatEntity *target) {
	if (!skill.NextSkillConditionCfg())
		return;
	const auto [condID, skillID] = skill.GetNextIDCfg();
	if (!skill.CheckNextSkillCondition(condID))
		return;
	if (const auto next = SkillFactory::GenSkill(skillID, _entity)) {
		next->IsNextSkill = true;
		StartFollowUp(*next, skill.LastHitInfo, target);
	}
}

void SkillComponent::OnDoNextSkill(int skillID, CombatEntity *target, const HitInfo &hitInfo,
								   std::optional<std::span<const Vec2>> posList) {
	if (!_entity.Battle.InBattle())
		return;
	constexpr Vec2 nowhere[] = {{0, 0}};
	for (const Vec2 position : posList.value_or(nowhere))
		if (const auto next = SkillFactory::GenSkill(skillID, _entity)) {
			next->IsNextSkill = true;
			next->NextSkillPos = position;
			StartFollowUp(*next, posList ? hitInfo : HitInfo{}, target);
			ComboSkillProcess(*next, hitInfo, target, position);
		}
}

// The combos of a follow-up, which has a position, are follow-ups too.
void SkillComponent::ComboSkillProcess(const BaseSkill &skill, const HitInfo &hitInfo, CombatEntity *target,
									   std::optional<Vec2> position) {
	for (const std::vector<int> &row : skill.Config.ComboSklls) {
		if (row.size() < 2 || !skill.CheckNextSkillCondition(row[0]))
			continue;
		if (const auto combo = SkillFactory::GenSkill(row[1], _entity)) {
			combo->IsNextSkill = position.has_value();
			combo->NextSkillPos = position.value_or(Vec2{0, 0});
			StartFollowUp(*combo, hitInfo, target);
		}
	}
}

}
