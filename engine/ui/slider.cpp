/*
 * Turns the pointer's place along the full bar into a value and tells listeners only when that
 * differs from the one before.
 */
#include "engine/ui/slider.h"

#include <algorithm>
#include <cmath>

#include "engine/ui/root.h"

namespace engine::ui {

void Slider::TakeTouch(TouchStep touch) {
	if (touch == TouchStep::Press)
		_root.KeepTouch();
	if (touch == TouchStep::Press || touch == TouchStep::Drag)
		Follow(FromRoot(_root.Pointer()));
	ProgressBar::TakeTouch(touch);
}

void Slider::Follow(Vec2 local) {
	const Rect &bar = FullBar();
	if (bar.w <= 0)
		return;
	// With a bar from 10, 200 wide, and Max() 10, a touch at 95 gives 0.425 and so 4.25, which a
	// step of 1 rounds to 4.
	float value = std::clamp((local.x - bar.x) / bar.w, 0.0f, 1.0f) * Max();
	// Max() 10 with step 4 would round 2.5 up to 3 and give 12, hence the limit.
	if (step > 0)
		value = std::min(std::round(value / step) * step, Max());
	if (value == Value())
		return;
	SetValue(value);
	onChanged.Send();
}

void Slider::ArrangeChildren() {
	ProgressBar::ArrangeChildren();
	if (Element *grip = FindChild("grip")) {
		const Vec2 size = grip->Size();
		const float end = FullBar().x + FullBar().w * Share();
		PutChild(*grip, {end - size.x / 2, grip->Y(), size.x, size.y});
	}
}

bool Slider::SetAttribute(std::string_view key, std::string_view value) {
	if (key != "step")
		return ProgressBar::SetAttribute(key, value);
	step = NumberFrom(key, value, 1);
	return true;
}

}
