#pragma once

#include "engine/core/living.h"
#include "engine/world/component.h"

namespace engine::ui {
class Text;
}

namespace Main {

// Shows how many frames a second the game has. For developers: F3 switches it on and off.
class FPSTool final : public engine::Component {
public:
	void OnFrame() override;

private:
	void Toggle();
	void Count(double now);

	engine::Ref<engine::ui::Text> _label; // there while it is shown
	int _frames = 0;
	double _countedSince = 0; // seconds
};

}
