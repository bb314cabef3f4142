#include "engine/app/window_sight.h"

#include <SDL.h>
#include <SDL_syswm.h>
#include <X11/Xutil.h>
#include <X11/extensions/Xinerama.h>
#include <X11/extensions/shape.h>

#include "engine/app/x_errors.h"

#include <algorithm>
#include <memory>
#include <span>
#include <utility>
#include <vector>

namespace engine {
namespace {

template <class T> using SystemMemory = std::unique_ptr<T, decltype(&XFree)>;
using Area = std::unique_ptr<std::remove_pointer_t<Region>, decltype(&XDestroyRegion)>;

// Some window managers leave a window of another workspace mapped, and only note that it is put away.
bool IsPutAway(Display *display, Window window) {
	const Atom state = XInternAtom(display, "WM_STATE", False);
	Atom type = None;
	int format = 0;
	unsigned long count = 0, left = 0;
	unsigned char *bytes = nullptr;
	XGetWindowProperty(display, window, state, 0, 1, False, state, &type, &format, &count, &left, &bytes);
	const SystemMemory<unsigned char> value(bytes, &XFree);
	return count == 1 && format == 32 && *reinterpret_cast<const long *>(value.get()) == IconicState;
}

// One of a window's shapes, seen from its own corner.
Area ShapeOf(Display *display, Window window, int kind) {
	Area area(XCreateRegion(), &XDestroyRegion);
	int count = 0, order = 0;
	const SystemMemory<XRectangle> parts(XShapeGetRectangles(display, window, kind, &count, &order), &XFree);
	for (XRectangle part : std::span(parts.get(), static_cast<size_t>(parts ? count : 0)))
		XUnionRectWithRegion(&part, area.get(), area.get());
	return area;
}

// The part of the root in which a window takes clicks; none if it isn't shown.
Area TouchArea(Display *display, Window window) {
	XWindowAttributes attributes{};
	int left = 0, top = 0;
	Window child = None;
	if (!XGetWindowAttributes(display, window, &attributes) || attributes.map_state != IsViewable ||
		attributes.c_class != InputOutput ||
		!XTranslateCoordinates(display, window, attributes.root, 0, 0, &left, &top, &child))
		return {XCreateRegion(), &XDestroyRegion};
	Area area = ShapeOf(display, window, ShapeInput);
	// The frame that a screen recorder lays around what it records is one window with a hole.
	XIntersectRegion(area.get(), ShapeOf(display, window, ShapeBounding).get(), area.get());
	XOffsetRegion(area.get(), left, top);
	return area;
}

// The part of the root that a monitor shows. Between those of different sizes, and where one was unplugged, none does.
Area ShownArea(Display *display, Window root) {
	int count = 0;
	const bool isKnown = XineramaIsActive(display); // asking without it would fill the terminal with complaints
	const SystemMemory<XineramaScreenInfo> monitors(isKnown ? XineramaQueryScreens(display, &count) : nullptr, &XFree);
	if (!monitors)
		return TouchArea(display, root);
	Area area(XCreateRegion(), &XDestroyRegion);
	for (const XineramaScreenInfo &monitor : std::span(monitors.get(), static_cast<size_t>(count))) {
		XRectangle part{monitor.x_org, monitor.y_org, static_cast<unsigned short>(monitor.width),
						static_cast<unsigned short>(monitor.height)};
		XUnionRectWithRegion(&part, area.get(), area.get());
	}
	return area;
}

struct Family {
	Window parent = None;
	std::vector<Window> children; // the topmost last
};

Family FamilyOf(Display *display, Window window) {
	Family family;
	Window root = None, *list = nullptr;
	unsigned count = 0;
	if (!XQueryTree(display, window, &root, &family.parent, &list, &count))
		return family;
	const SystemMemory<Window> children(list, &XFree);
	family.children.assign(list, list + count);
	return family;
}

// Whether a click could reach any of it. So what covers it whole is a window that the player has turned to, or a lock
// screen, and never what only lies over everything, like a dimmer or the layer of the notifications.
//
// A strip of up to a tenth doesn't count: some lock screens leave an edge free, and some window managers pull that much
// of a window back onto the display when its monitor is unplugged.
bool IsInReach(Display *display, Window root, Window window) {
	Window frame = window; // that of the window manager
	for (Window parent = window; parent != root && parent != None; parent = FamilyOf(display, frame).parent)
		frame = parent;
	const Area rest = TouchArea(display, window);
	XRectangle whole{};
	XClipBox(rest.get(), &whole);
	XIntersectRegion(rest.get(), TouchArea(display, frame).get(), rest.get());
	XIntersectRegion(rest.get(), ShownArea(display, root).get(), rest.get());
	const std::vector<Window> all = FamilyOf(display, root).children;
	for (auto above = all.rbegin(); above != all.rend() && *above != frame; ++above)
		XSubtractRegion(rest.get(), TouchArea(display, *above).get(), rest.get());
	XShrinkRegion(rest.get(), whole.width / 20 + 1, whole.height / 20 + 1); // on either side
	return !XEmptyRegion(rest.get());
}

// As far as X knows. Where no X server can tell, it counts as in sight.
bool IsInSight(SDL_Window *window) {
	SDL_SysWMinfo system{};
	SDL_VERSION(&system.version);
	if (!SDL_GetWindowWMInfo(window, &system) || system.subsystem != SDL_SYSWM_X11)
		return true;
	const XErrorsTolerated tolerance; // any other window may close meanwhile
	Display *display = system.info.x11.display;
	const Window own = system.info.x11.window;
	XWindowAttributes attributes{};
	return !XGetWindowAttributes(display, own, &attributes) ||
		   (!IsPutAway(display, own) && IsInReach(display, attributes.root, own));
}

}

void WindowSight::Look(SDL_Window *window) {
	const Uint64 now = SDL_GetTicks64();
	if (!_isLost && now < _nextLook)
		return;
	_nextLook = now + LookMilliseconds;
	const bool wasSeen = std::exchange(_isSeen, IsSeen(window));
	_isLost = !_isSeen && !wasSeen;
}

bool WindowSight::IsSeen(SDL_Window *window) {
	const bool isPutAway = SDL_GetWindowFlags(window) & (SDL_WINDOW_MINIMIZED | SDL_WINDOW_HIDDEN);
	if (isPutAway || !IsInSight(window))
		return false;
	const bool isWaylandDesktop = SDL_getenv("WAYLAND_DISPLAY") != nullptr;
	return !isWaylandDesktop || !(_attention.IsElsewhere(SDL_GetTicks()) || _lock.IsOn());
}

}
