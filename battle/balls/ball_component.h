#pragma once

#include "battle/entities/components/base_component.h"

namespace DOvid {

class HeroEntity;

// TO BUILD
class BallComponent final : public ComponentOf<HeroEntity> {
public:
	using ComponentOf::ComponentOf;
	void OnMiniBallNumbChange(int /* before */, int /* now */) {}
};

}
