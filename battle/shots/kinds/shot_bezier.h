#pragma once

#include "battle/shots/base/shot_base_colorizable.h"

namespace DOvid {

// Sets out along its own up axis and curves in on its target, the more sharply the nearer it is.
class ShotBezier final : public ShotBaseColorizable {
public:
	enum class Aim { Target, Position }; // it follows the target, or flies to where that stood
	BOOST_DESCRIBE_NESTED_ENUM(Aim, Target, Position)

	Aim TargetType = Aim::Target;

	void Forget() override;

private:
	void Read(Settings &read) override;
	void InitialSet() override;
	void Update(float seconds) override;

	engine::Ref<CombatEntity> _target;
	Vec2 _targetPos{0, 0};
};

}
