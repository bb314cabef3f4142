#include "engine/app/window_sight.h"

#include <SDL.h>
#include <SDL_syswm.h>

namespace engine {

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
	return own.map_state == IsViewable && left < all.width && top < all.height && left + own.width > 0 &&
		   top + own.height > 0;
}

}
