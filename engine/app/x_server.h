#pragma once

#include <cstdint>
#include <memory>
#include <vector>

struct _XRegion;
struct xcb_connection_t;

namespace engine {

// What an X server tells of its windows. Any of them may close before it is asked about: the answer is empty then, and
// no error. The connection isn't SDL's, so that another thread can wait for the answers.
class XServer {
public:
	using Window = uint32_t;
	struct Family {
		Window root = 0, parent = 0;
		std::vector<Window> children; // the topmost last
	};
	struct AreaDeleter {
		void operator()(_XRegion *area) const;
	};
	using Area = std::unique_ptr<_XRegion, AreaDeleter>; // part of the root; Xlib adds and subtracts them

	XServer(); // the one that shows SDL's windows

	Family FamilyOf(Window window) const;
	std::vector<Window> ShownOf(const std::vector<Window> &windows) const;
	bool IsPutAway(Window window) const;
	Area TouchArea(Window window) const; // where it takes clicks; nowhere if it isn't shown
	Area MonitorArea(Window root) const; // what monitors show

private:
	struct ConnectionDeleter {
		void operator()(xcb_connection_t *connection) const;
	};
	std::unique_ptr<xcb_connection_t, ConnectionDeleter> _connection;
};

}
