#include "engine/app/window_sight.h"

#include <SDL.h>
#include <SDL_syswm.h>
#include <X11/Xutil.h>

#include <memory>

namespace engine {
namespace {

// Some window managers leave a window of another workspace mapped, and only note that it is put away.
bool IsPutAway(Display *display, Window window) {
	const Atom state = XInternAtom(display, "WM_STATE", False);
	Atom type = None;
	int format = 0;
	unsigned long count = 0, left = 0;
	unsigned char *bytes = nullptr;
	XGetWindowProperty(display, window, state, 0, 1, False, state, &type, &format, &count, &left, &bytes);
	const std::unique_ptr<unsigned char, decltype(&XFree)> value(bytes, &XFree);
	return count == 1 && format == 32 && *reinterpret_cast<const long *>(value.get()) == IconicState;
}

}

bool IsInSight(SDL_Window *window) {
	SDL_SysWMinfo system{};
	SDL_VERSION(&system.version);
	if (!SDL_GetWindowWMInfo(window, &system) || system.subsystem != SDL_SYSWM_X11)
		return true;
	Display *display = system.info.x11.display;
	// The root is asked, too: the size that Xlib remembers misses displays that were plugged in later.
	XWindowAttributes own{}, all{};
	if (!XGetWindowAttributes(display, system.info.x11.window, &own) || !XGetWindowAttributes(display, own.root, &all))
		return true;
	int left = 0, top = 0;
	Window child = 0;
	XTranslateCoordinates(display, system.info.x11.window, own.root, 0, 0, &left, &top, &child);
	return own.map_state == IsViewable && !IsPutAway(display, system.info.x11.window) && left < all.width &&
		   top < all.height && left + own.width > 0 && top + own.height > 0;
}

}
