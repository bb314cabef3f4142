#pragma once

#include <vector>

#include "battle/entities/components/death_component.h"

namespace DOvid {

// A dead hero is hit no more, and the last one's death loses the battle.
class HeroDeathComponent final : public DeathComponent {
public:
	explicit HeroDeathComponent(CombatEntity &hero) : _hero(hero) {}

	std::vector<int> Resurrections; // what skills have granted; no battle redeems them

	void OnActive() override;

private:
	void DoDeath(bool isUnscaleTime) override;

	CombatEntity &_hero;
};

}
