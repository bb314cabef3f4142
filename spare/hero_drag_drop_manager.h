#pragma once

#include <any>
#include <functional>

#include "engine/core/living.h"
#include "heroes/display/hero_labels.h"

namespace Main {

// Lets a finger carry a hero's card across the screen. Whatever has an OnDrop as its `data` takes a card that is let go
// on it or on one of its children. The roster is edited by taps, and starts no drag.
class HeroDragDropManager : public engine::Living {
public:
	using OnDrop = std::function<void(const std::any &sourceData, engine::ui::Element *source)>;

	~HeroDragDropManager() { Cancel(); }

	// While the finger is down on `source`. Ignored during another drag.
	void StartDrag(engine::ui::Element &source, const HeroItemShow &hero, std::any sourceData);
	void Cancel();
	bool IsDragging() const { return static_cast<bool>(_dragAgent); }

private:
	void Follow();
	void Drop();

	engine::Ref<engine::ui::Element> _dragAgent, _source;
	std::any _sourceData;
};

}
