#pragma once

#include "engine/world/component.h"

namespace DOvid {

// TO BUILD
class FlashEffect final : public engine::Component {
public:
	void ShowFlash() {}
	void RevertTurnRed() {}
};

}
