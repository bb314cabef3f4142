// The ways in which an effect is played. Each says only where its object goes and when it ends.
#pragma once

#include <vector>

#include "battle/effects/base_effect_node.h"

namespace engine {
class LightningBolt;
}

namespace DOvid {

// At one place.
class TargetEffect final : public BaseEffectNode {
public:
	using BaseEffectNode::BaseEffectNode;

private:
	bool Begin(const EffectArgs &args) override;
};

// Only keeps the time: whoever took it places and shows it.
class MulTargetEffect final : public BaseEffectNode {
public:
	using BaseEffectNode::BaseEffectNode;

private:
	bool Begin(const EffectArgs &) override { return EndAfterDuration(); }
};

// As a child of what it follows.
class FollowEffect final : public BaseEffectNode {
public:
	using BaseEffectNode::BaseEffectNode;

private:
	bool Begin(const EffectArgs &args) override;
};

// Between two fighters, until it is given back.
class LineEffect final : public BaseEffectNode {
public:
	using BaseEffectNode::BaseEffectNode;
	void OnRelease() override;

private:
	bool Begin(const EffectArgs &args) override;
};

// Flies to a fighter, wherever that goes meanwhile. If he dies first it never arrives.
class MoveTowardsEffect final : public BaseEffectNode {
public:
	using BaseEffectNode::BaseEffectNode;
	bool Advance(float seconds) override;
	void OnRelease() override;

private:
	bool Begin(const EffectArgs &args) override;

	Vec2 _start{0, 0};
	engine::Ref<CombatEntity> _target;
	float _flightTime = 0, _elapsed = 0;
	std::function<void()> _onArrival;
	bool _isFlying = false;
};

// A beam between two points, for as long as it is told. A child "Middle" is laid halfway, its y along the beam.
class LaserEffect final : public BaseEffectNode {
public:
	using BaseEffectNode::BaseEffectNode;

private:
	bool Begin(const EffectArgs &args) override;
};

// Lightning between two points, for as long as its first bolt lasts.
class ThunderEffect final : public BaseEffectNode {
public:
	using BaseEffectNode::BaseEffectNode;

private:
	bool Begin(const EffectArgs &args) override;

	std::vector<engine::LightningBolt *> _thunderScripts;
};

}
