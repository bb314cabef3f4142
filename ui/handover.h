#pragma once

#include <memory>
#include <vector>

#include "engine/core/living.h"
#include "engine/core/recycling.h"

namespace engine::ui {
class Component;
}

namespace JXLite {

class BasePersenter;

// Lets no light through where one dark window follows another. What has closed stays in the picture, though nowhere
// else, until the next one is there, and that one's veil then stands at once in place of fading in. Where none follows,
// all this takes a frame.
class Handover {
public:
	void Leave(engine::ui::Component &closed);						   // before it is hidden
	void Come() { _hasCome = true; }								   // a window has opened
	void Expect(engine::Living &untilThen) { _expecting = untilThen; } // whatever else opens before
	bool Expects() const { return _expecting.Get() != nullptr; }
	void EndFrame(const std::vector<std::unique_ptr<BasePersenter>> &windows);

private:
	engine::RecycledVector<engine::Ref<engine::ui::Component>> _left;
	engine::Ref<engine::Living> _expecting;
	bool _hasLeft = false, _hasCome = false; // in this frame
};

}
