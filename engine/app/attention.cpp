#include "engine/app/attention.h"

#include <utility>

namespace engine {
namespace {

// Milliseconds
constexpr Uint32 AtOnce = 200;
constexpr Uint32 Glance = 500;		 // a notification that is clicked away has the keyboard meanwhile
constexpr Uint32 Soon = 1000;		 // some desktops let the focus follow late
constexpr Uint32 OutOfMind = 20'000; // sooner than that a battle asks for the mouse

}

void Attention::Follow(const SDL_Event &event) {
	const Uint32 now = event.common.timestamp;
	if (event.type == SDL_MOUSEMOTION || event.type == SDL_MOUSEBUTTONDOWN || event.type == SDL_MOUSEBUTTONUP)
		FollowMouse(event);
	if (event.type != SDL_WINDOWEVENT)
		return;
	switch (event.window.event) {
		case SDL_WINDOWEVENT_FOCUS_GAINED:
			if (std::exchange(_hasKeyboard, true))
				break; // a new window gets it wherever the mouse is
			_gained = now;
			_cameByMouse = now - _moved < Soon && now - _pressed > Soon;
			break;
		case SDL_WINDOWEVENT_FOCUS_LOST:
			_focusFollowsMouse |= std::exchange(_cameByMouse, false);
			_wentWithMouse = _isDragging || !_hasMouse || now - _touched < AtOnce;
			_hasKeyboard = false;
			_lost = now;
			_moved = 0;
			break;
		case SDL_WINDOWEVENT_ENTER:
			_hasMouse = _isArriving = true;
			_touched = now;
			break;
		case SDL_WINDOWEVENT_LEAVE: // at rest it was only hidden by the desktop, or covered by a notification
			_hasMouse = !_isDragging && now - _touched > AtOnce;
			break;
		default: break;
	}
}

void Attention::FollowMouse(const SDL_Event &event) {
	const Uint32 now = _touched = event.common.timestamp;
	_hasMouse = true; // some desktops don't say when it enters
	_isDragging = event.type == SDL_MOUSEBUTTONDOWN || (event.type == SDL_MOUSEMOTION && event.motion.state != 0);
	if (event.type == SDL_MOUSEBUTTONDOWN) {
		_pressed = now;
		_cameByMouse &= now - _gained > AtOnce; // or the click brought it
	}
	// The first motion only says where the mouse is: the window may have come to it.
	if (event.type != SDL_MOUSEMOTION || _isDragging || std::exchange(_isArriving, false))
		return;
	_moved = now;
	_cameByMouse |= now - _gained < AtOnce && now - _pressed > Soon;
}

bool Attention::IsElsewhere(Uint32 now) const {
	const Uint32 patience = _focusFollowsMouse && _wentWithMouse ? OutOfMind : Glance;
	return !_hasKeyboard && now - _lost > patience;
}

}
