#include "engine/app/x_server.h"

#include <X11/Xutil.h>
#include <xcb/shape.h>
#include <xcb/xinerama.h>

#include <cstdlib>
#include <span>
#include <string_view>
#include <type_traits>

namespace engine {
namespace {

struct AnswerDeleter {
	void operator()(void *answer) const { std::free(answer); }
};
template <class T> using Answer = std::unique_ptr<T, AnswerDeleter>;

// XCB has two functions for each question: one sends it, the other waits for the answer.
template <class T, class Question, class... Words>
Answer<T> Ask(xcb_connection_t *x, Question (*send)(xcb_connection_t *, Words...),
			  T *(*wait)(xcb_connection_t *, Question, xcb_generic_error_t **), std::type_identity_t<Words>... words) {
	return Answer<T>(wait(x, send(x, words...), nullptr));
}

bool IsShown(const Answer<xcb_get_window_attributes_reply_t> &attributes) {
	return attributes && attributes->map_state == XCB_MAP_STATE_VIEWABLE &&
		   attributes->_class == XCB_WINDOW_CLASS_INPUT_OUTPUT;
}

void Add(XServer::Area &area, XRectangle part) {
	XUnionRectWithRegion(&part, area.get(), area.get());
}

// One of a window's shapes, seen from its own corner.
XServer::Area ShapeOf(xcb_connection_t *x, XServer::Window window, xcb_shape_kind_t kind) {
	XServer::Area area(XCreateRegion());
	if (const auto shape = Ask(x, xcb_shape_get_rectangles, xcb_shape_get_rectangles_reply, window, kind))
		for (const auto &part : std::span(xcb_shape_get_rectangles_rectangles(shape.get()), shape->rectangles_len))
			Add(area, {part.x, part.y, part.width, part.height});
	return area;
}

}

void XServer::AreaDeleter::operator()(_XRegion *area) const {
	XDestroyRegion(area);
}

void XServer::ConnectionDeleter::operator()(xcb_connection_t *connection) const {
	xcb_disconnect(connection);
}

XServer::XServer() : _connection(xcb_connect(nullptr, nullptr)) {}

XServer::Family XServer::FamilyOf(Window window) const {
	const auto tree = Ask(_connection.get(), xcb_query_tree, xcb_query_tree_reply, window);
	if (!tree)
		return {};
	const std::span children(xcb_query_tree_children(tree.get()), tree->children_len);
	return {tree->root, tree->parent, {children.begin(), children.end()}};
}

// A desktop with many programs has hundreds that never are. So all questions go out before the first answer is read.
std::vector<XServer::Window> XServer::ShownOf(const std::vector<Window> &windows) const {
	std::vector<xcb_get_window_attributes_cookie_t> questions;
	for (const Window window : windows)
		questions.push_back(xcb_get_window_attributes(_connection.get(), window));
	std::vector<Window> shown;
	for (size_t i = 0; i < windows.size(); ++i) {
		const Answer<xcb_get_window_attributes_reply_t> attributes(
			xcb_get_window_attributes_reply(_connection.get(), questions[i], nullptr));
		if (IsShown(attributes))
			shown.push_back(windows[i]);
	}
	return shown;
}

// Some window managers leave a window of another workspace mapped, and only note that it is put away.
bool XServer::IsPutAway(Window window) const {
	constexpr std::string_view name = "WM_STATE";
	const auto state = Ask(_connection.get(), xcb_intern_atom, xcb_intern_atom_reply, false, name.size(), name.data());
	const xcb_atom_t atom = state ? state->atom : XCB_ATOM_NONE;
	const auto value =
		Ask(_connection.get(), xcb_get_property, xcb_get_property_reply, false, window, atom, atom, 0, 1);
	return value && value->format == 32 && value->value_len == 1 &&
		   *static_cast<const uint32_t *>(xcb_get_property_value(value.get())) == IconicState;
}

XServer::Area XServer::TouchArea(Window window) const {
	xcb_connection_t *x = _connection.get();
	const auto corner =
		Ask(x, xcb_translate_coordinates, xcb_translate_coordinates_reply, window, FamilyOf(window).root, 0, 0);
	if (!corner || !IsShown(Ask(x, xcb_get_window_attributes, xcb_get_window_attributes_reply, window)))
		return Area(XCreateRegion());
	Area area = ShapeOf(x, window, XCB_SHAPE_SK_INPUT);
	// The frame that a screen recorder lays around what it records is one window with a hole.
	XIntersectRegion(area.get(), ShapeOf(x, window, XCB_SHAPE_SK_BOUNDING).get(), area.get());
	XOffsetRegion(area.get(), corner->dst_x, corner->dst_y);
	return area;
}

// Between monitors of different sizes, and where one was unplugged, none shows the root.
XServer::Area XServer::MonitorArea(Window root) const {
	xcb_connection_t *x = _connection.get();
	const xcb_query_extension_reply_t *xinerama = xcb_get_extension_data(x, &xcb_xinerama_id);
	if (!xinerama || !xinerama->present) // asking without it would end the connection
		return TouchArea(root);
	const auto monitors = Ask(x, xcb_xinerama_query_screens, xcb_xinerama_query_screens_reply);
	if (!monitors || monitors->number == 0)
		return TouchArea(root);
	Area area(XCreateRegion());
	for (const auto &monitor : std::span(xcb_xinerama_query_screens_screen_info(monitors.get()), monitors->number))
		Add(area, {monitor.x_org, monitor.y_org, monitor.width, monitor.height});
	return area;
}

}
