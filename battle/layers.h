#pragma once

#include "engine/physics/layers.h"

// The physics layers, as templates name them too. Only shots and auras see anything: balls find their way by rays.
namespace DOvid::LayerUtility {

enum Layer {
	DefaultLayer,
	PlayerLayer,
	HeroLayer,
	MonsterLayer, // "Enemy"
	PetLayer,
	SummonLayer,
	PlayerBulletLayer,
	EnemyBulletLayer,
	SpeEnemyBulletLayer,
	EffectLayer,
	ObstacleLayer,
	AirWallLayer, // "Wall"
	HitBoxLayer,
	BallLayer
};

template <class... Layers> constexpr engine::LayerMask MaskOf(Layers... layers) {
	return ((engine::LayerMask{1} << layers) | ...);
}

void SetUp(engine::Layers &layers);

}
