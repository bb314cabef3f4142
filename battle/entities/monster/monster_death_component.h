#pragma once

#include "battle/entities/components/death_component.h"

namespace DOvid {

class MonsterEntity;

// A monster leaves the grid and pays its killer at once. It leaves the battle, which that may win, when its soot has
// settled.
class MonsterDeathComponent final : public DeathComponent {
public:
	explicit MonsterDeathComponent(MonsterEntity &monster) : _monster(monster) {}

	void OnActive() override;

private:
	void DoDeath(bool isUnscaleTime) override;
	void SetSolid(bool isSolid);
	void CheckDropItem();
	void Leave();

	MonsterEntity &_monster;
};

}
