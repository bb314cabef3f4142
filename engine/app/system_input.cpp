#include "engine/app/system_input.h"

#include <algorithm>
#include <utility>

#include "engine/app/screen.h"
#include "engine/input/input.h"

namespace engine {
namespace {

bool IsMouseHeld() {
	return (SDL_GetGlobalMouseState(nullptr, nullptr) & SDL_BUTTON_LMASK) != 0;
}

// The mouse was let go over another window. SDL didn't hear of it, and will take the next press for the old one.
bool IsMouseThoughtHeld() {
	return (SDL_GetMouseState(nullptr, nullptr) & SDL_BUTTON_LMASK) != 0 && !IsMouseHeld();
}

}

void SystemInput::Follow(const SDL_Event &event) {
	using Kind = InputEvent::Kind;
	switch (event.type) {
		case SDL_MOUSEBUTTONDOWN:
		case SDL_MOUSEBUTTONUP: FollowButton(event.button); break;
		case SDL_MOUSEMOTION:
			if (event.motion.state != 0 || !IsTouched()) // a palm on the touchpad must not turn a finger's aim
				_input.Feed({Kind::Move, _screen.PlaceOfMouse(event.motion.x, event.motion.y)});
			break;
		case SDL_MOUSEWHEEL:
			_input.Feed({.kind = Kind::Wheel, .position = _input.Pointer(), .wheel = event.wheel.preciseY * 0.1f});
			break;
		case SDL_FINGERDOWN:
		case SDL_FINGERUP:
		case SDL_FINGERMOTION: FollowFinger(event.tfinger); break;
		case SDL_TEXTINPUT: _input.Feed({.kind = Kind::Text, .text = event.text.text}); break;
		case SDL_TEXTEDITING: _input.Feed({.kind = Kind::Composition, .text = event.edit.text}); break;
		case SDL_KEYDOWN:
			_input.SetKeyDown(event.key.keysym.sym, true);
			_input.Feed({.kind = Kind::Key,
						 .key = event.key.keysym.sym,
						 .isShift = (event.key.keysym.mod & KMOD_SHIFT) != 0,
						 .isControl = (event.key.keysym.mod & KMOD_CTRL) != 0});
			break;
		case SDL_KEYUP: _input.SetKeyDown(event.key.keysym.sym, false); break;
		case SDL_WINDOWEVENT:
			if (!_missesPress && IsMouseThoughtHeld()) {
				_missesPress = true;
				_input.LetGo();
			}
			break;
		default: break;
	}
}

void SystemInput::FollowButton(const SDL_MouseButtonEvent &button) {
	using Kind = InputEvent::Kind;
	LoseFingers();
	if (button.button != SDL_BUTTON_LEFT)
		return;
	const Vec2 position = _screen.PlaceOfMouse(button.x, button.y);
	if (std::exchange(_missesPress, false) && button.type == SDL_MOUSEBUTTONUP)
		_input.Feed({Kind::Press, position});
	_input.Feed({button.type == SDL_MOUSEBUTTONDOWN ? Kind::Press : Kind::Release, position});
}

void SystemInput::FindMissedPress() {
	if (!_missesPress || !SDL_GetMouseFocus() || !IsMouseHeld())
		return;
	_missesPress = false;
	int x = 0, y = 0;
	SDL_GetMouseState(&x, &y);
	_input.Feed({InputEvent::Kind::Press, _screen.PlaceOfMouse(x, y)});
}

// A finger keeps its number until it is lifted, whichever others come and go.
void SystemInput::FollowFinger(const SDL_TouchFingerEvent &touch) {
	using Kind = InputEvent::Kind;
	const Kind kind = touch.type == SDL_FINGERDOWN ? Kind::Press
					  : touch.type == SDL_FINGERUP ? Kind::Release
												   : Kind::Move;
	auto place = std::find(_fingers.begin(), _fingers.end(), touch.fingerId);
	if (place == _fingers.end()) {
		if (kind != Kind::Press)
			return; // one that was lost
		place = std::find(_fingers.begin(), _fingers.end(), std::nullopt);
		if (place == _fingers.end())
			place = _fingers.insert(_fingers.end(), std::nullopt);
		*place = touch.fingerId;
	}
	if (kind == Kind::Release)
		place->reset();
	_input.Feed({.kind = kind,
				 .position = _screen.PlaceOfFinger(touch.x, touch.y),
				 .pointer = static_cast<int>(place - _fingers.begin()),
				 .isFinger = true});
}

bool SystemInput::IsTouched() const {
	return std::ranges::any_of(_fingers, [](const auto &finger) { return finger.has_value(); });
}

// SDL holds on to the pointer while a button is pressed, and then X never says that the fingers lift.
void SystemInput::LoseFingers() {
	if (!IsTouched())
		return;
	_fingers.clear();
	_input.LetGo();
}

}
