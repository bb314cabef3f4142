#pragma once

#include "engine/core/geometry.h"
#include "engine/world/component.h"

namespace DOvid {

// For a light that is led by the mouse.
class LightFollow final : public engine::Component {
public:
	engine::Vec2 GetMousePosition() const; // in the world
	void SetPosition(engine::Vec2 position);
};

}
