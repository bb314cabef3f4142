#include "engine/app/window_sight.h"

#include <SDL.h>
#include <SDL_syswm.h>
#include <X11/Xutil.h>

#include <chrono>
#include <utility>
#include <vector>

namespace engine {
namespace {

using Window = XServer::Window;
using Area = XServer::Area;

// Whether a click could reach any of it. So what covers it whole is a window that the player has turned to, or a lock
// screen, and never what only lies over everything, like a dimmer or the layer of the notifications.
//
// A strip of up to a tenth doesn't count: some lock screens leave an edge free, and some window managers pull that much
// of a window back onto the display when its monitor is unplugged.
bool IsInReach(const XServer &x, Window root, Window window) {
	Window frame = window; // that of the window manager
	for (Window parent = window; parent != root && parent != None; parent = x.FamilyOf(frame).parent)
		frame = parent;
	const Area rest = x.TouchArea(window);
	XRectangle whole{};
	XClipBox(rest.get(), &whole);
	XIntersectRegion(rest.get(), x.TouchArea(frame).get(), rest.get());
	XIntersectRegion(rest.get(), x.MonitorArea(root).get(), rest.get());
	const std::vector<Window> all = x.ShownOf(x.FamilyOf(root).children);
	for (auto above = all.rbegin(); above != all.rend() && *above != frame; ++above)
		XSubtractRegion(rest.get(), x.TouchArea(*above).get(), rest.get());
	XShrinkRegion(rest.get(), whole.width / 20 + 1, whole.height / 20 + 1); // on either side
	return !XEmptyRegion(rest.get());
}

// As far as X knows. Where no X server can tell, it counts as in sight.
bool IsInSight(const XServer &x, Window window) {
	const Window root = x.FamilyOf(window).root;
	return root == None || (!x.IsPutAway(window) && IsInReach(x, root, window));
}

}

void WindowSight::Look(SDL_Window *window) {
	const Uint64 now = SDL_GetTicks64();
	if (!_answer.valid()) {
		if (!_isLost && now < _nextLook)
			return;
		_nextLook = now + LookMilliseconds;
		_answer = AskX(window);
	}
	// An X server may be busy or far away: no frame waits for it, only the return does.
	if (!_isLost && _answer.wait_for(std::chrono::seconds(0)) == std::future_status::timeout)
		return;
	const bool wasSeen = std::exchange(_isSeen, _answer.get() && IsSeen(window));
	_isLost = !_isSeen && !wasSeen;
}

std::future<bool> WindowSight::AskX(SDL_Window *window) {
	SDL_SysWMinfo system{};
	SDL_VERSION(&system.version);
	if (!SDL_GetWindowWMInfo(window, &system) || system.subsystem != SDL_SYSWM_X11)
		return std::async(std::launch::deferred, [] { return true; });
	return std::async([this, own = static_cast<Window>(system.info.x11.window)] {
		if (!_x)
			_x.emplace();
		return IsInSight(*_x, own);
	});
}

bool WindowSight::IsSeen(SDL_Window *window) {
	if (SDL_GetWindowFlags(window) & (SDL_WINDOW_MINIMIZED | SDL_WINDOW_HIDDEN))
		return false;
	const bool isWaylandDesktop = SDL_getenv("WAYLAND_DISPLAY") != nullptr;
	return !isWaylandDesktop || !(_attention.IsElsewhere(SDL_GetTicks()) || _lock.IsOn());
}

}
