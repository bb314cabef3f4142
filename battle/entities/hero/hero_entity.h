#pragma once

#include "battle/balls/ball_component.h"
#include "battle/entities/combat_entity.h"
#include "data/records/heroes/hero_system_data.h"

namespace DOvid {

// TO BUILD
class HeroEntity final : public CombatEntity {
public:
	HeroEntity(BaseBattle &battle, engine::Node &node, const Main::HeroData &data)
		: CombatEntity(battle, EntityType::Hero, node), _ballComponent(AddComponent<BallComponent>(*this)) {
		ID = data.Cid;
	}

	void OnActive() override {
		CombatEntity::OnActive();
		SetActive(true);
	}
	BallComponent &GetBallComponent() const { return _ballComponent; }

private:
	BallComponent &_ballComponent;
};

}
