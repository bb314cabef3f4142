/*
 * Lobs a trap to a fixed point and arms it there. InitialSet turns collisions off, picks the point
 * and starts the arc; Update follows the arc until it has passed the point, then drops it and
 * turns collisions on, so that OnTriggerEnter can cast the skill. An empty _flight therefore means
 * that the trap has landed.
 */
#include "battle/shots/areas/trap_bullet.h"

#include "battle/entities/components/mono_component.h"
#include "battle/layers.h"
#include "battle/shots/support/calc_object.h"
#include "battle/skills/base_skill.h"
#include "battle/skills/skill_component.h"
#include "battle/skills/target_factory.h"
#include "battle/systems/base_battle.h"

namespace DOvid {

void TrapBullet::Read(Settings &read) {
	ShotCollFlux::Read(read);
	read("SkillID", SkillID);
	read("TargetPosition", TargetPosition);
	read("ParabolicSpeed", ParabolicSpeed);
}

void TrapBullet::InitialSet() {
	constexpr float height = 0.5f;
	ShotCollFlux::InitialSet();
	SetColliding(false);
	_targetPos = LandingPoint();
	_flight.emplace(Position(), ParabolicSpeed, height);
}

// Without a target for its skill the trap comes down where it started. Otherwise a marker on the
// field goes before the target's own position.
Vec2 TrapBullet::LandingPoint() const {
	if (!Skill().Target)
		return Position();
	const std::vector<Vec2> marked = Skill().Battle.Targets().GetPositions(TargetPosition, 1, Owner().Camp);
	return marked.empty() ? Skill().Target->Position() : marked.front();
}

void TrapBullet::Update(float seconds) {
	if (!_flight)
		return;
	GetNode().SetWorldPosition(_flight->Step(_targetPos, seconds));
	if (!_flight->HasPassed(glm::distance(Position(), _targetPos)))
		return;
	_flight.reset();
	SetColliding(true);
}

// It ends with its first monster, so no hurt type needs to keep it from a second. What else it lies on doesn't count.
void TrapBullet::OnTriggerEnter(engine::Node &other) {
	if (SkillID == 0 || Owner().Type != EntityType::Hero || other.Layer() != LayerUtility::MonsterLayer)
		return;
	const std::array place{Position()};
	Owner().GetSkillComponent().OnDoNextSkill(SkillID, MonoComponent::EntityOf(other), {}, place);
	RePoolOrDestroy();
}

}
