/*
 * Each fixed step first ages the splashes already there, then judges from the node's movement
 * since the last step whether to add one, so a new splash keeps its first size and alpha until the
 * next step. Splashes hang under the world's root, not under this node: they stay where they were
 * made, and have to be destroyed when it is.
 */
#include "engine/world/splash_script.h"

#include <glm/geometric.hpp>

#include "engine/app/engine.h"
#include "engine/core/text_tree.h"
#include "engine/world/sprite.h"

namespace engine {

void SplashScript::Load(const TextLine &line) {
	splashObject = line.Word(1);
	jumpingObject = line.Flag("leaps");
	splashSpawnRate = line.Number("rate", splashSpawnRate);
	splashSize = line.Number("size", splashSize);
	transparencyIncrease = line.Number("fading", transparencyIncrease);
	sizeIncrease = line.Number("growth", sizeIncrease);
}

void SplashScript::OnStart() {
	_lastPos = GetNode().WorldPosition();
}

void SplashScript::OnFixedStep() {
	UpdateSplashes();
	CheckSplashSpawn();
}

void SplashScript::CheckSplashSpawn() {
	const Vec2 place = GetNode().WorldPosition();
	const double now = GetEngine().clock.FixedNow();
	const bool isMovingUp = place.y > _lastPos.y;
	const float moved = glm::distance(place, _lastPos);
	// At a rate of 0.01, moving 0.05 units in a step means a wait of 0.2 seconds, and 0.1 units
	// one of 0.1. A leap counts once, on the step where rising begins.
	if (jumpingObject ? isMovingUp && !_lastMovingUp
					  : moved > 0 && now >= _lastSplashSpawnTime + splashSpawnRate / moved)
		SpawnNewSplash();
	_lastMovingUp = isMovingUp;
	_lastPos = place;
}

void SplashScript::SpawnNewSplash() {
	_lastSplashSpawnTime = GetEngine().clock.FixedNow();
	Node &splash = GetEngine().templates.Instantiate(splashObject);
	splash.SetWorldPosition(GetNode().WorldPosition());
	splash.SetLocalScale(splashSize);
	_splashes.emplace_back(splash);
}

void SplashScript::UpdateSplashes() {
	for (const Ref<Node> &splash : _splashes) {
		auto *sprite = splash ? splash->Get<Sprite>() : nullptr;
		if (!sprite)
			continue;
		splash->SetLocalScale(splash->LocalScale() * sizeIncrease);
		sprite->tint.a -= transparencyIncrease;
		if (sprite->tint.a <= transparencyIncrease)
			splash->Destroy();
	}
	std::erase(_splashes, nullptr);
}

void SplashScript::OnDestroyed() {
	for (const Ref<Node> &splash : _splashes)
		if (splash)
			splash->Destroy();
}

}
