/*
 * Gives a component a pressed look and lets a click turn a controller. Touches and code set flags,
 * TurnPage turns them into a page of "button", and Update and Draw sink the whole element around
 * its middle.
 */
#include "engine/ui/button.h"

#include <algorithm>

namespace engine::ui {
namespace {
constexpr float SinkSeconds = 0.06f, SunkenScale = 0.95f;
}

Button::Button(Root &root) : Component(root) {
	AddController("button", {"up", "down", "selected"});
}

void Button::SetSelected(bool selected) {
	_isSelected = selected;
	TurnPage();
}

void Button::TakeTouch(TouchStep step) {
	if (step == TouchStep::Press || step == TouchStep::Cancel || step == TouchStep::Release)
		ShowPressed(step == TouchStep::Press);
	// Without a set page it goes to the next one, and from the last to page 0.
	if (step == TouchStep::Click && _turned)
		_turned->SetPage(_turnedPage.value_or((_turned->Page() + 1) % _turned->PageCount()));
	Component::TakeTouch(step);
}

void Button::ShowPressed(bool pressed) {
	_isPressed = pressed;
	_releaseIn = 0;
	TurnPage();
}

void Button::ShowPressedFor(float seconds) {
	ShowPressed(true);
	// Set after ShowPressed, which clears it.
	_releaseIn = seconds;
}

void Button::TurnPage() {
	// Page numbers follow the list in the constructor; selected wins over pressed.
	GetController("button").SetPage(_isSelected ? 2 : _isPressed ? 1 : 0);
}

void Button::Update(float seconds) {
	Component::Update(seconds);
	if (_releaseIn > 0 && (_releaseIn -= seconds) <= 0)
		ShowPressed(false);
	const float goal = _isPressed && _sinks ? 1.0f : 0.0f;
	if (_pressDepth == goal)
		return;
	const float step = seconds / SinkSeconds;
	// Moves at most one step towards the goal: 0.015 seconds make a step of 0.25, so full depth
	// takes 0.06 seconds.
	_pressDepth = std::clamp(goal, _pressDepth - step, _pressDepth + step);
}

void Button::Draw(Canvas &canvas, const DrawState &state) {
	const float depth = 1 + (SunkenScale - 1) * _pressDepth;
	const Vec2 middle = _size / 2.0f;
	Component::Draw(canvas, _pressDepth == 0 ? state
											 : state.Under(Affine::Move(middle) * Affine::Scale(depth, depth) *
														   Affine::Move(-middle)));
}

bool Button::SetAttribute(std::string_view key, std::string_view value) {
	if (key == "sinks")
		_sinks = value != "no";
	else if (key == "selected")
		SetSelected(value != "no");
	else
		return Component::SetAttribute(key, value);
	return true;
}

}
