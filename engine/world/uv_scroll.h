#pragma once

#include "engine/world/component.h"

namespace engine {

struct TextLine;

// Lets the picture of its node's sprite drift on and on: clouds, a current.
class UVscroll final : public Component {
public:
	float scrollSpeedX = 0.5f, scrollSpeedY = 0.5f; // pictures a second, to the left and down

	void Load(const TextLine &line); // scrolls speed=0.1,0
	void OnFrame() override;
};

}
