#pragma once

#include "battle/skills/collision_skill.h"

namespace DOvid {

class MonsterEntity;

// The blow of a monster that stays before the hero: its figure lunges at him and back, and the hit lands as it arrives.
class MonsterMeleeSkill final : public CollisionSkill {
public:
	using CollisionSkill::CollisionSkill;

	bool CanRelease() override;

private:
	engine::Task<> DoSkill(HitInfo hitInfo, engine::Ref<CombatEntity> target) override;
	engine::Task<> Execute(HitInfo hitInfo, engine::Ref<CombatEntity> target) override;
	engine::Task<> Lunge(MonsterEntity &monster);
	void Strike();
};

}
