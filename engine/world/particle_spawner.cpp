/*
 * Throws bursts of template nodes out of a cone around its node's up and carries them along until
 * their time is up. OnFrame() spawns when the scaled clock reaches the next burst, moves all
 * particles, new ones included, and then drops the entries whose node is gone. Nodes are held by
 * references that read empty after Destroy(), so nodes destroyed elsewhere drop out the same way.
 */
#include "engine/world/particle_spawner.h"

#include <glm/trigonometric.hpp>

#include "engine/app/engine.h"
#include "engine/core/text_tree.h"

namespace engine {

void ParticleSpawner::Load(const TextLine &line) {
	for (const TextLine &prefab : line.children)
		prefabsWithProbabilities.push_back({prefab.Word(1), prefab.Number("probability", 1)});
	if (prefabsWithProbabilities.empty())
		line.Complain("a spawner needs a prefab");
	particleCount = static_cast<int>(line.Number("count", static_cast<float>(particleCount)));
	coneAngle = line.Number("cone", coneAngle);
	spawnRadius = line.Number("radius", spawnRadius);
	particleSpeed = line.Number("speed", particleSpeed);
	spawnRate = line.Number("every", spawnRate);
	particleLifetime = line.Number("life", particleLifetime);
	gravity = line.Number("gravity", gravity);
}

void ParticleSpawner::OnFrame() {
	const double now = GetEngine().clock.Now(TimeKind::Scaled);
	if (now >= _nextSpawnTime && !prefabsWithProbabilities.empty()) {
		SpawnParticles();
		_nextSpawnTime = now + spawnRate;
	}
	for (Particle &particle : _particles)
		MoveParticle(particle, GetEngine().clock.Delta());
	std::erase_if(_particles, [](const Particle &particle) { return !particle.node; });
}

void ParticleSpawner::SpawnParticles() {
	for (int i = 0; i < particleCount; ++i) {
		const float aside = GetEngine().visualRandom.Real(-coneAngle / 2, coneAngle / 2);
		const Vec2 direction = Affine::Turn(glm::radians(aside)).Direction(GetNode().Up());
		Node &particle = GetEngine().templates.Instantiate(ChoosePrefab());
		particle.SetWorldPosition(GetNode().WorldPosition() + direction * spawnRadius);
		_particles.push_back({particle, direction});
	}
}

const std::string &ParticleSpawner::ChoosePrefab() const {
	float all = 0, sum = 0;
	for (const PrefabWithProbability &entry : prefabsWithProbabilities)
		all += entry.probability;
	const float chosen = GetEngine().visualRandom.Real(0, all);
	// With weights 3 and 1, a draw of 2.5 out of 4 takes the first and 3.2 the second. The
	// fallback to the first is for a draw that no sum exceeds, as when all weights are 0.
	for (const PrefabWithProbability &entry : prefabsWithProbabilities)
		if ((sum += entry.probability) > chosen)
			return entry.prefab;
	return prefabsWithProbabilities.front().prefab;
}

void ParticleSpawner::MoveParticle(Particle &particle, float seconds) const {
	if (!particle.node)
		return;
	if (particle.age >= particleLifetime) {
		particle.node->Destroy();
		return;
	}
	particle.node->SetWorldPosition(particle.node->WorldPosition() + particle.direction * particleSpeed * seconds);
	// The direction is multiplied by the speed, so at speed 5 a gravity of -5 changes the velocity
	// by 25 units a second each second.
	particle.direction.y += gravity * seconds;
	particle.age += seconds;
}

void ParticleSpawner::OnDestroyed() {
	for (const Particle &particle : _particles)
		if (particle.node)
			particle.node->Destroy();
}

}
