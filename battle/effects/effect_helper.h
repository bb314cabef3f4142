#pragma once

#include <string_view>

#include "battle/entities/components/base_component.h"
#include "engine/core/living.h"

namespace engine {
class Node;
}

namespace DOvid {

class CombatEntity;

// The signs that a fighter wears. Each is made when it is first shown and stays with him from then on.
class EffectHelper final : public ComponentOf<CombatEntity> {
public:
	using ComponentOf::ComponentOf;

	void ShowWarningPicAnimation(bool isShow); // he is about to attack
	void ShowEventFlag(bool isShow);

	// His own looks
	void SetAlpha(float alpha);

	void OnRelease() override;

	// Asleep: the game calls none of these.
	void ShowAimEffect(bool isShow);
	void ShowShieldEffect(bool isShow, float scale);
	void ShowShieldNumEffect(bool isShow, float scale);
	void SetShow(bool isShow);
	void InitSkin(std::string_view picture);
	void DoHitScaling(); // he shrinks a little and snaps back, twice

private:
	engine::Node *Show(engine::Node *&sign, std::string_view location, bool isShow);
	void ShowShield(engine::Node *&shield, bool isShow, float scale);

	engine::Node *_goWarningPic = nullptr, *_aimEffect = nullptr, *_eventFlag = nullptr;
	engine::Node *_shieldEffect = nullptr, *_shieldNumEffect = nullptr;
	bool _isPulsing = false;
};

}
