/*
 * Limits a skill's hits in time and to one per target. ThrownBullet counts from Init and admits
 * touches until ColliderTime is over. DelayPeriodBullet reuses the timer and the list of those
 * hurt for repeated volleys, and opens and shuts the collider itself.
 */
#include "battle/shots/behaviours/thrown_bullet.h"

#include "battle/layers.h"
#include "battle/skills/base_skill.h"
#include "battle/skills/target_factory.h"
#include "engine/app/engine.h"
#include "engine/physics/collider.h"

namespace DOvid {

using namespace LayerUtility;

void ThrownBullet::Init(std::shared_ptr<BaseSkill> skill) {
	// Must come before the move below, which empties `skill`.
	InitLayer(*skill);
	SkillTouch::Init(std::move(skill));
	// A node used again starts with nobody hurt and a fresh time window.
	_hasHurtEntity.clear();
	_colliderTimer = 0;
}

void ThrownBullet::InitLayer(const BaseSkill &skill) {
	const std::vector<int> &filter = skill.GetFilterConditiontCfg();
	// Only the first filter entry counts, and an empty list means not at random.
	const bool isAtRandom = !filter.empty() && EFilterCondition{filter[0]} == EFilterCondition::Random;
	// The camp is asked first, so an opponent's layer does not depend on its type.
	if (skill.Owner->Camp == ECamp::Opponent)
		GetNode().SetLayer(SpeEnemyBulletLayer);
	else if (skill.Owner->Type == EntityType::Monster)
		GetNode().SetLayer(isAtRandom ? SpeEnemyBulletLayer : EnemyBulletLayer);
	else
		GetNode().SetLayer(PlayerBulletLayer);
}

void ThrownBullet::OnFrame() {
	_colliderTimer += GetEngine().clock.Delta();
}

bool ThrownBullet::Admit(const engine::Node &touched, const CombatEntity &target) {
	const EntityType owner = Skill()->Owner->Type;
	const int layer = touched.Layer();
	const bool isEnemy = (owner == EntityType::Hero && layer == MonsterLayer) ||
						 (owner == EntityType::Monster && (layer == PlayerLayer || layer == PetLayer));
	// IsFirstTouch stands last because it records the target. Asked earlier, it would use up the
	// one hit of someone whom the other tests refuse.
	return _colliderTimer < ColliderTime && isEnemy && IsFirstTouch(target);
}

bool ThrownBullet::IsFirstTouch(const CombatEntity &target) {
	if (std::ranges::count(_hasHurtEntity, target.InsID) > 0)
		return false;
	_hasHurtEntity.push_back(target.InsID);
	return true;
}

void DelayPeriodBullet::Read(Settings &read) {
	ThrownBullet::Read(read);
	read("DelayTime", DelayTime);
	read("Times", Times);
	read("Interval", Interval);
}

void DelayPeriodBullet::Init(std::shared_ptr<BaseSkill> skill) {
	ThrownBullet::Init(std::move(skill));
	_delayTimer = _intervalTimer = 0;
	_times = 0;
	SetOpen(false);
}

void DelayPeriodBullet::OnFrame() {
	const float seconds = GetEngine().clock.Delta();
	// The delay timer is not reset between volleys, so DelayTime is waited out once after Init.
	if (!Skill() || _times >= Times || (_delayTimer += seconds) < DelayTime)
		return;
	_colliderTimer += seconds;
	SetOpen(_colliderTimer < ColliderTime);
	// The pause begins when the collider shuts. With ColliderTime 0.2 and Interval 0.5 a volley
	// starts about every 0.7 seconds.
	if (_colliderTimer < ColliderTime || (_intervalTimer += seconds) < Interval)
		return;
	++_times;
	_colliderTimer = _intervalTimer = 0;
	// Each volley may hurt the same targets again.
	_hasHurtEntity.clear();
}

bool DelayPeriodBullet::Admit(const engine::Node &, const CombatEntity &target) {
	// No time check is needed, as OnFrame keeps the collider off outside a volley.
	return target.Camp != Skill()->Owner->Camp && IsFirstTouch(target);
}

void DelayPeriodBullet::SetOpen(bool isOpen) {
	if (auto *collider = GetNode().Get<engine::Collider>(); collider && collider->IsActive() != isOpen)
		collider->SetActive(isOpen);
}

}
