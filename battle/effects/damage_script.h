#pragma once

#include "battle/effects/damage_text_manager.h"
#include "engine/world/component.h"

namespace DOvid {

// The pop-ups: critical hits, misses and words. Each look is a child with a tips docker of its own, "normal",
// "critical", "player", "player-critical" and "miss".
class DamageScript final : public engine::Component {
public:
	void Preload();
	void SpawnPopup(const DamageTextManager::DamageTxtInfo &info);
};

}
