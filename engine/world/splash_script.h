#pragma once

#include <string>
#include <vector>

#include "engine/world/component.h"
#include "engine/world/node.h"

namespace engine {

struct TextLine;

// Leaves splashes behind its node as that moves over water: the faster, the more. They grow and fade where they lie.
class SplashScript final : public Component {
public:
	std::string splashObject;			// a template with a sprite
	bool jumpingObject = false;			// splashes only as it leaps up
	float splashSpawnRate = 0.01f;		// seconds from one to the next, for each unit a step that it doesn't move
	float splashSize = 1;				// scale of a new one
	float transparencyIncrease = 0.05f; // alpha that each loses in a step
	float sizeIncrease = 1.05f;			// times its size before the step

	void Load(const TextLine &line); // splashes DOvid/Effects/ripple rate=0.05 size=0.4 leaps
	void OnStart() override;
	void OnFixedStep() override;
	void OnDestroyed() override;

private:
	void CheckSplashSpawn();
	void SpawnNewSplash();
	void UpdateSplashes();

	double _lastSplashSpawnTime = 0;
	bool _lastMovingUp = false;
	Vec2 _lastPos{0, 0};
	std::vector<Ref<Node>> _splashes;
};

}
