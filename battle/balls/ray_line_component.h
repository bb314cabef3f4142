#pragma once

#include "battle/battle_config.h"
#include "battle/entities/components/base_component.h"

namespace DOvid {

class HeroEntity;
class RayLine;

// Gives the hero an aim line, which is his while he is in play.
class RayLineComponent final : public ComponentOf<HeroEntity> {
public:
	explicit RayLineComponent(HeroEntity &hero);

	RayLine *GetRayLine() const { return _rayLine; }
	Vec2 GetRayDir() const; // where he throws

	void SetAiming(bool isAiming);

	void OnActive() override { SetAiming(true); }
	void OnRelease() override { SetAiming(false); }

private:
	RayLine *_rayLine = nullptr; // the world's; none where the template is at fault
};

}
