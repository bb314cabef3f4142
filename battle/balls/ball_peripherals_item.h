// What skills put on the field to act for them on touch. Their templates lie in "BallPeripherals/".
#pragma once

#include <memory>

#include "engine/world/component.h"

namespace engine {
struct TextLine;
}

namespace DOvid {

class BaseSkill;
class HeroEntity;

// Flies with a ball, for one of its skills. A plain one is only seen.
class BallPeripheralsItem : public engine::Component {
public:
	void Init(HeroEntity &master, int skillInsId);

protected:
	engine::Ref<HeroEntity> _master; // of the ball on whose node it hangs
	int _skillInsId = 0;
};

// Casts the skill on every monster that comes into its collider.
class AureoleBallPeripheralsItem final : public BallPeripheralsItem {
public:
	void OnContactBegan(const engine::Contact &contact) override;
};

// Lies where a skill has left it, and runs that skill on every monster that comes into its collider.
class DerivativeItem final : public engine::Component {
public:
	float Lifecycle = -1; // seconds; at 0 or less it stays

	void Init(std::shared_ptr<BaseSkill> skill);

	void Load(const engine::TextLine &line); // derivative life=14
	void OnFrame() override;
	void OnDisabled() override;
	void OnContactBegan(const engine::Contact &contact) override;

private:
	std::shared_ptr<BaseSkill> _skill;
	float _currTime = 0;
};

}
