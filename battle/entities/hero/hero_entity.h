#pragma once

#include <span>

#include "battle/balls/ball_component.h"
#include "battle/entities/combat_entity.h"
#include "data/records/heroes/hero_system_data.h"

namespace Main {
struct HeroCfg;
}

namespace DOvid {

class HeroAnimatorComponent;
class RayLineComponent;
class SkillAIComponent;

// The keeper at the bottom of the field. He brings his attributes and gifts from the hub, owns the aim line and the
// balls, and with him the battle is lost.
class HeroEntity final : public CombatEntity {
public:
	HeroEntity(BaseBattle &battle, engine::Node &node, const Main::HeroData &data);

	const Main::HeroCfg &Config;
	int CurStar = 1;

	void OnActive() override;
	void PauseBattle() override;
	void UnPauseBattle() override;

	const Main::HeroData &GetHeroData() const { return _heroData; }
	BallComponent &GetBallComponent() const { return *_ballComponent; }
	HeroAnimatorComponent &GetAnimator() const { return *_heroAnimatorComponent; }
	RayLineComponent &GetRayLineComponent() const { return *_rayLineComponent; }

	std::vector<int> AddBallSkill(std::span<const int> skillIds); // answers their instance ids

	// Living heroes of the other camp. The campaign has none.
	std::vector<HeroEntity *> GetAttackTarget() const;
	HeroEntity *GetNearestAttackTarget() const;
	float GetAttackRange() const;

	void OnHealed(int amount) override;
	void OnHealthChanged(float before, float now) override;

	// Asleep: the game calls none of these.
	void DoShockWaveSkill();
	void SetFrozenState(bool isFrozen); // his figure is hidden meanwhile
	HeroEntity *GetLowestHpAttackTarget() const;

private:
	void InitAttribute();
	void AddPeriphery2AttrComponent();
	void AddSkill();
	void OnTakeHurt() override;

	const Main::HeroData _heroData;
	SkillAIComponent *_skillAIComponent = nullptr;
	HeroAnimatorComponent *_heroAnimatorComponent = nullptr;
	RayLineComponent *_rayLineComponent = nullptr;
	BallComponent *_ballComponent = nullptr;
};

}
