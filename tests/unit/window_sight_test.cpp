// What hides a window, on an X server that needs no display.
#include "engine/app/window_sight.h"

#include <SDL.h>
#include <gtest/gtest.h>
#include <xcb/shape.h>

#include <chrono>
#include <cstdio>
#include <cstdlib>
#include <memory>
#include <stdexcept>
#include <string>
#include <thread>
#include <vector>

using namespace std::chrono_literals;

namespace {

// Ends when the last program has left it.
class Server {
public:
	Server() {
		// The server writes the number of its display into the pipe once it has chosen one, so
		// this read also waits until it is there.
		int number = 0;
		if (std::fscanf(_server.get(), "%d", &number) != 1)
			throw std::runtime_error("Xvfb doesn't start");
		// SDL and xcb find the server by this variable, so it must be set before either connects.
		SDL_setenv("DISPLAY", (":" + std::to_string(number)).c_str(), 1);
		SDL_setenv("SDL_VIDEODRIVER", "x11", 1);
		::unsetenv("WAYLAND_DISPLAY");
	}
	~Server() { ::unsetenv("SDL_VIDEODRIVER"); }

private:
	// With -terminate the server ends when its last client has gone, and pclose waits for that. So
	// all connections have to be closed before this member is destroyed, or the destructor hangs.
	std::unique_ptr<FILE, decltype(&::pclose)> _server{
		::popen("exec Xvfb -displayfd 1 -terminate -screen 0 400x600x24 2>/dev/null", "r"), &::pclose};
};

using Shape = std::vector<xcb_rectangle_t>;
const Shape Nowhere, Everywhere{{0, 0, 400, 600}};

// Another program, whose windows fill the desktop
class Program {
public:
	xcb_window_t Make() {
		const xcb_window_t window = xcb_generate_id(_x.get());
		xcb_create_window(_x.get(), XCB_COPY_FROM_PARENT, window,
						  xcb_setup_roots_iterator(xcb_get_setup(_x.get())).data->root, 0, 0, 400, 600, 0,
						  XCB_WINDOW_CLASS_INPUT_OUTPUT, XCB_COPY_FROM_PARENT, 0, nullptr);
		return window;
	}
	// Over all others, but only drawn and touched in these parts
	xcb_window_t Show(const Shape &drawn, const Shape &touched) {
		// The bounding shape is where the window exists on the screen, the input shape where it
		// takes the pointer. Both are set before it is mapped, so that it doesn't cover everything
		// for a moment.
		const xcb_window_t window = Make();
		for (const auto &[kind, shape] : {std::pair(XCB_SHAPE_SK_BOUNDING, drawn), {XCB_SHAPE_SK_INPUT, touched}})
			xcb_shape_rectangles(_x.get(), XCB_SHAPE_SO_SET, kind, XCB_CLIP_ORDERING_UNSORTED, window, 0, 0,
								 shape.size(), shape.data());
		xcb_map_window(_x.get(), window);
		Finish();
		return window;
	}
	void Close(xcb_window_t window) {
		xcb_destroy_window(_x.get(), window);
		Finish();
	}
	void KeepServerToItself() {
		xcb_grab_server(_x.get());
		Finish();
	}

private:
	// The answer itself is of no use. But the server handles the requests of a connection in
	// order, so once it arrives, all earlier ones are done.
	void Finish() { std::free(xcb_get_input_focus_reply(_x.get(), xcb_get_input_focus(_x.get()), nullptr)); }

	// Closing the connection also destroys the windows of this program and ends its grab.
	const std::shared_ptr<xcb_connection_t> _x{xcb_connect(nullptr, nullptr), &xcb_disconnect};
};

class WindowSightTest : public ::testing::Test {
protected:
	WindowSightTest() {
		SDL_InitSubSystem(SDL_INIT_VIDEO);
		window = SDL_CreateWindow("", 50, 50, 300, 500, 0);
		if (!window)
			throw std::runtime_error(SDL_GetError());
	}
	~WindowSightTest() override {
		SDL_DestroyWindow(window);
		SDL_QuitSubSystem(SDL_INIT_VIDEO);
	}

	void LookUntilLost() {
		// The assertion leaves just this method, so a caller goes on after a timeout, with a
		// failure noted.
		for (const auto end = std::chrono::steady_clock::now() + 20s; !sight.IsLost();) {
			ASSERT_LT(std::chrono::steady_clock::now(), end);
			sight.Look(window);
			std::this_thread::sleep_for(1ms);
		}
	}

	// Declared first and so destroyed last, when the program below and the window of the fixture
	// have let go of the server.
	const Server server;
	Program other;
	SDL_Window *window = nullptr;
	engine::WindowSight sight;
};

TEST_F(WindowSightTest, IsLostUnderWhatTakesNearlyAllItsClicks) {
	for (int i = 0; i < 300; ++i)
		other.Make(); // and never shows them
	// Windows come and go on another connection while the sight looks at them. The thread is
	// joined at the end of the test, before the server goes.
	const std::jthread visitor([](const std::stop_token &stop) {
		for (Program program; !stop.stop_requested();)
			program.Close(program.Show(Nowhere, Nowhere));
	});
	// The window covers 50 to 350 across and 50 to 550 down. The lock screen leaves 30 of its 500
	// rows free, which is still hidden; the window over half of it leaves 250.
	const struct {
		const char *what;
		Shape drawn, touched;
		bool hides;
	} cases[] = {
		{"another window", Everywhere, Everywhere, true},
		{"a lock screen that leaves a strip free", {{0, 80, 400, 520}}, Everywhere, true},
		{"a window over half of it", {{0, 300, 400, 300}}, Everywhere, false},
		{"the frame around a recording", {{0, 0, 400, 5}, {0, 0, 5, 600}}, Everywhere, false},
		{"a dimmer", Everywhere, Nowhere, false},
	};
	for (const auto &[what, drawn, touched, hides] : cases) {
		// The lid makes the sight lost before each case, and the cover is there before the lid
		// goes. A single look must then tell whether that still holds.
		const xcb_window_t lid = other.Show(Everywhere, Everywhere);
		LookUntilLost();
		const xcb_window_t cover = other.Show(drawn, touched);
		other.Close(lid);
		sight.Look(window); // at once, as each event brings one
		EXPECT_EQ(sight.IsLost(), hides) << what;
		other.Close(cover);
	}
	// The screen is 400 wide, so 10 of the window's 300 columns stay on it.
	SDL_SetWindowPosition(window, 390, 50);
	LookUntilLost();
}

TEST_F(WindowSightTest, NoFrameWaitsForABusyServer) {
	auto busy = std::make_unique<Program>();
	// While the server is grabbed, it leaves the requests of other clients waiting. The thread
	// ends the grab after a second by closing the connection, and ten looks have to be done well
	// before that.
	busy->KeepServerToItself();
	std::jthread end([&] {
		std::this_thread::sleep_for(1s);
		busy.reset();
	});
	const auto begin = std::chrono::steady_clock::now();
	for (int frame = 0; frame < 10; ++frame)
		sight.Look(window);
	EXPECT_LT(std::chrono::steady_clock::now() - begin, 500ms);
}

}
