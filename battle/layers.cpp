/*
 * Names the physics layers and decides which pairs see each other: all pairs are switched off
 * first, then the three kinds of shots get their targets.
 */
#include "battle/layers.h"

namespace DOvid::LayerUtility {

// The names stand in the order of the Layer enum, whose values serve as the layer numbers.
void SetUp(engine::Layers &layers) {
	layers.SetNames({"Default", "Player", "Hero", "Enemy", "Pet", "Summon", "PlayerBullet", "EnemyBullet",
					 "SpeEnemyBullet", "Effect", "Obstacle", "Wall", "HitBox", "Ball"});
	for (int layer = DefaultLayer; layer <= BallLayer; ++layer)
		for (int other = layer; other <= BallLayer; ++other)
			layers.SetSeeing(layer, other, false);

	for (const Layer other : {MonsterLayer, AirWallLayer, ObstacleLayer})
		layers.SetSeeing(PlayerBulletLayer, other, true);
	for (const Layer other : {PlayerLayer, PetLayer, BallLayer, AirWallLayer, ObstacleLayer})
		layers.SetSeeing(EnemyBulletLayer, other, true);
	for (const Layer other : {PlayerLayer, PetLayer})
		layers.SetSeeing(SpeEnemyBulletLayer, other, true);
}

}
