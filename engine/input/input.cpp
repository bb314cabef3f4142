#include "engine/input/input.h"

#include <algorithm>

namespace engine {

void Input::BeginFrame() {
	_events.clear();
	std::swap(_events, _next);
	_wentDown = _wentUp = false;
	_wheel = 0;
	for (const InputEvent &event : _events) {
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

bool Input::IsKeyDown(SDL_Keycode key) const { return std::find(_keys.begin(), _keys.end(), key) != _keys.end(); }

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
