#include "engine/input/input.h"

#include <algorithm>

namespace engine {

void Input::BeginFrame() {
	_events.clear();
	std::swap(_events, _next);
	_wentDown = _wentUp = false;
	_wheel = 0;
	for (Touch &touch : _touches)
		touch.hasMoved = false;
	for (const InputEvent &event : _events) {
		if (event.isFinger)
			Track(event);
		if (event.kind == InputEvent::Kind::Wheel)
			_wheel += event.wheel;
		if (event.kind > InputEvent::Kind::Release || event.pointer != 0)
			continue;
		_pointer = event.position;
		if (event.kind == InputEvent::Kind::Press)
			_wentDown = _isDown = true;
		if (event.kind == InputEvent::Kind::Release) {
			_wentUp = _isDown;
			_isDown = false;
		}
	}
}

void Input::LetGo() {
	for (const Touch &touch : _touches)
		Feed({.kind = InputEvent::Kind::Release,
			  .position = touch.position,
			  .pointer = touch.pointer,
			  .isFinger = true,
			  .isLost = true});
	Feed({.kind = InputEvent::Kind::Release, .position = _pointer, .isLost = true});
	_keys.clear();
}

void Input::Track(const InputEvent &finger) {
	const auto touch = std::find_if(_touches.begin(), _touches.end(),
									[&](const Touch &known) { return known.pointer == finger.pointer; });
	if (finger.kind == InputEvent::Kind::Press)
		_touches.push_back({finger.pointer, finger.position, false});
	else if (touch != _touches.end() && finger.kind == InputEvent::Kind::Release)
		_touches.erase(touch);
	else if (touch != _touches.end())
		*touch = {finger.pointer, finger.position, true};
}

bool Input::IsKeyDown(SDL_Keycode key) const {
	return std::find(_keys.begin(), _keys.end(), key) != _keys.end();
}

bool Input::WentKeyDown(SDL_Keycode key) const {
	return std::any_of(_events.begin(), _events.end(), [&](const InputEvent &event) {
		return event.kind == InputEvent::Kind::Key && event.key == key;
	});
}

void Input::SetKeyDown(SDL_Keycode key, bool isDown) {
	std::erase(_keys, key);
	if (isDown)
		_keys.push_back(key);
}

}
