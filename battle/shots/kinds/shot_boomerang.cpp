#include "battle/shots/kinds/shot_boomerang.h"

#include "battle/entities/components/mono_component.h"
#include "battle/shots/patterns/fire_base.h"
#include "battle/shots/support/calc_object.h"
#include "battle/skills/base_skill.h"
#include "engine/app/engine.h"

namespace DOvid {

void ShotBoomerang::Read(Settings &read) {
	ShotBaseColorizable::Read(read);
	read("returnLimit", returnLimit);
	read("ReturnLimitAutoScale", ReturnLimitAutoScale);
	read("IsStayAtTheTargetPoint", IsStayAtTheTargetPoint);
	read("ReturnSpeed", ReturnSpeed);
}

void ShotBoomerang::InitialSet() {
	ShotBaseColorizable::InitialSet();
	_returnTimer.Reset();
	_isCanMove = true;
}

void ShotBoomerang::Update(float seconds) {
	_returnTimer.Flag ? FlyBack(seconds) : FlyOut(seconds);
}

void ShotBoomerang::FlyOut(float seconds) {
	constexpr float level = 0.2f;
	if (_isCanMove)
		Move(Trajectory * ScaledSpeed() * seconds);
	const bool isScaled = ReturnLimitAutoScale && ScaledSpeed() > 0;
	_returnTimer.Run(returnLimit * (isScaled ? returnLimit / ScaledSpeed() : 1), seconds);

	const CombatEntity *target = IsStayAtTheTargetPoint ? Skill().FirstSkillTarget() : nullptr;
	if (target && !target->IsDead() &&
		std::abs(Position().y - target->Position().y) <= level * GetEngine().clock.timeScale)
		_isCanMove = false;
}

void ShotBoomerang::FlyBack(float seconds) {
	constexpr float home = 0.1f;
	if (!Emitter() || !Emitter()->IsEnabled())
		return RePoolOrDestroy();
	const Vec2 emitter = Emitter()->GetNode().WorldPosition();
	const float step = std::min(ScaledSpeed() * ReturnSpeed * seconds, glm::distance(Position(), emitter));
	Move(CalcObject::DirectionTo(Position(), emitter) * step);
	if (glm::distance(Position(), emitter) < home)
		RePoolOrDestroy();
}

void ShotBoomerangDerive::OnTriggerExit(engine::Node &other) {
	if (CombatEntity *left = MonoComponent::EntityOf(other))
		Skill().OnCollisionLeave(left);
}

}
