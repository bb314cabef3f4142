#pragma once

#include <string>
#include <vector>

#include "engine/world/component.h"
#include "engine/world/node.h"

namespace engine {

struct TextLine;

// Throws out bursts of things, each a template of its own, in arcs along its node's up: spray and pebbles that are more
// than the dots of `Particles`.
class ParticleSpawner final : public Component {
public:
	struct PrefabWithProbability {
		std::string prefab;	   // a template
		float probability = 1; // beside those of the others
	};

	std::vector<PrefabWithProbability> prefabsWithProbabilities;
	int particleCount = 10; // in a burst
	float coneAngle = 30;	// degrees
	float spawnRadius = 1;	// world units from the node at which they appear
	float particleSpeed = 5;
	float spawnRate = 0.5f;		// seconds from burst to burst
	float particleLifetime = 5; // seconds
	float gravity = -5;			// by which their direction sinks in a second

	// spawner count=10 cone=30 radius=1 speed=5 every=0.5 life=5 gravity=-5
	//	prefab DOvid/Effects/drop probability=3
	void Load(const TextLine &line);
	void OnFrame() override;
	void OnDestroyed() override;

	const std::string &ChoosePrefab() const; // there must be one

private:
	struct Particle {
		Ref<Node> node;
		Vec2 direction;
		float age = 0;
	};

	void SpawnParticles();
	void MoveParticle(Particle &particle, float seconds) const;

	std::vector<Particle> _particles;
	double _nextSpawnTime = 0;
};

}
