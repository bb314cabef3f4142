#include "battle/shots/kinds/shot_retention.h"

#include "battle/entities/combat_entity.h"
#include "battle/entities/components/mono_component.h"
#include "engine/physics/collider.h"

namespace DOvid {

void ShotRetention::Read(Settings &read) {
	ShotBaseColorizable::Read(read);
	read("Deceleration", Deceleration);
	read("TriggerInterval", TriggerInterval);
}

void ShotRetention::InitialSet() {
	ShotBaseColorizable::InitialSet();
	_moveTimer = _targetTimer = 0;
}

void ShotRetention::Update(float seconds) {
	_moveTimer += seconds;
	Move(Trajectory * seconds * std::max(ShotSpeed - _moveTimer * Deceleration, 0.0f));
	_targetTimer += seconds;
	if (_targetTimer <= TriggerInterval)
		return;
	_targetTimer = 0;
	for (const engine::Ref<CombatEntity> &touched : _list) // contacts are told only between the hooks
		OnHit(*touched->EntityObj, 0);
}

void ShotRetention::OnCollisionEnter(const engine::Contact &contact) {
	if (CombatEntity *monster = MonoComponent::MonsterOf(contact.other->GetNode()))
		_list.emplace_back(monster);
}

void ShotRetention::OnCollisionExit(engine::Node &other) {
	const auto left = std::ranges::find(_list, MonoComponent::EntityOf(other), &engine::Ref<CombatEntity>::Get);
	if (left != _list.end())
		_list.erase(left);
}

void ShotRetention::OnHit(engine::Node &other, float) {
	if (CombatEntity *target = OnHitCheck(other))
		Hit(*target);
}

void ShotRetention::Forget() {
	ShotBaseColorizable::Forget();
	_list.clear();
}

}
