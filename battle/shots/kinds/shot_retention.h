#pragma once

#include "battle/shots/base/shot_base_colorizable.h"

namespace DOvid {

// Slides to a halt, and again and again hurts the monsters that its solid collider touches. Hurt types don't apply.
class ShotRetention final : public ShotBaseColorizable {
public:
	float Deceleration = 1;		  // speed that it loses in a second
	float TriggerInterval = 0.5f; // seconds

	void Forget() override;

private:
	void Read(Settings &read) override;
	void InitialSet() override;
	void Update(float seconds) override;
	void OnCollisionEnter(const engine::Contact &contact) override;
	void OnCollisionExit(engine::Node &other) override;
	void OnHit(engine::Node &other, float) override;

	std::vector<engine::Ref<CombatEntity>> _list; // once for each contact
	float _moveTimer = 0, _targetTimer = 0;
};

}
