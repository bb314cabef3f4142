#pragma once

#include "engine/tween/ease.h"

namespace engine::EaseManager {

constexpr float UsualOvershoot = 1.70158f; // takes a "back" a tenth beyond its end

// `Apply` in full: over any duration, and with a say in how far "back" overshoots, and how far and how fast "elastic"
// swings. A period of 0 is the usual one.
float Evaluate(EaseType easeType, float time, float duration, float overshootOrAmplitude = UsualOvershoot,
			   float period = 0);

}
