#pragma once

#include <future>
#include <optional>

#include <SDL_events.h>

#include "engine/app/attention.h"
#include "engine/app/session_lock.h"
#include "engine/app/x_server.h"

namespace engine {

// Whether the player can see more than a tenth of the window: it isn't minimised, on another workspace, off the
// displays or covered by other windows. On a Wayland desktop X can't tell, so attention and session lock are asked as
// well.
//
// No event tells of a window that others cover or another workspace hides, so the system is asked now and then. It
// takes two looks to be lost, since the desktop's own switcher covers all for a moment. A look at each event finds the
// return.
class WindowSight {
public:
	static constexpr int LookMilliseconds = 240;

	void Follow(const SDL_Event &event) { _attention.Follow(event); }
	void Look(SDL_Window *window);
	bool IsLost() const { return _isLost; }
	void SetLost(bool isLost) { _isLost = isLost; } // for a hidden screen and tests

private:
	std::future<bool> AskX(SDL_Window *window);
	bool IsSeen(SDL_Window *window); // by all that others than X can tell

	Attention _attention;
	SessionLock _lock;
	std::optional<XServer> _x; // for the thread that makes the answer
	std::future<bool> _answer; // none between two looks
	Uint64 _nextLook = 0;	   // SDL's milliseconds
	bool _isSeen = true;	   // at the last look
	bool _isLost = false;
};

}
