/*
 * Gives telegraphs a common root, a scale factor for their width and a playing speed for their
 * particles.
 */
#include "battle/shots/warnings/warning_tools.h"

#include "engine/world/particles.h"
#include "engine/world/sprite.h"
#include "engine/world/world.h"
#include "framework/utility/scene_tools.h"

namespace DOvid {

engine::Node &WarningTools::Parent(engine::World &world) {
	return world.FindOrAdd("EarlyWarningRoot");
}

float WarningTools::FactorToWidth(const engine::Node &warning, float width) {
	const auto *sprite = warning.Get<engine::Sprite>();
	const float present = sprite ? sprite->Bounds().w : 0;
	// A sprite 2 wide that should be 3 wide needs 1.5. The check for 0 also keeps the division
	// sound.
	return present == 0 || width == 0 ? 1 : width / present;
}

void WarningTools::PlayOutOver(engine::Node &warning, float seconds) {
	const float length = Main::GetDuration(warning);
	warning.Each([&](engine::Node &node) {
		if (auto *particles = node.Get<engine::Particles>()) {
			// An effect of 2 s that has to fit into 0.5 s plays at speed 4.
			particles->speed = length > 0 && seconds > 0 ? length / seconds : 1;
			particles->Play();
		}
	});
}

}
