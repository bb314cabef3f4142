#pragma once

#include "engine/ui/progress_bar.h"

namespace engine::ui {

// A progress bar that the player sets, by a tap or a drag anywhere on it. The child "grip" stands at the end of the
// bar.
class Slider final : public ProgressBar {
public:
	explicit Slider(Root &root) : ProgressBar(root) {}

	float step = 1;		// values between are never taken; 0: any value is
	Signal<> onChanged; // by the player

	bool SetAttribute(std::string_view key, std::string_view value) override;

private:
	bool TakesTouches() const override { return true; }
	void TakeTouch(TouchStep step) override;
	void ArrangeChildren() override;
	void Follow(Vec2 local);
};

}
