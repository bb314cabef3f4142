#pragma once

namespace engine {

// Xlib ends the process at the first error, even at one that its caller could live with, like a missing OpenGL driver.
// While this lives, errors are only told in the log.
class XErrorsTolerated {
public:
	XErrorsTolerated();
	~XErrorsTolerated();
	XErrorsTolerated(const XErrorsTolerated &) = delete;
	XErrorsTolerated &operator=(const XErrorsTolerated &) = delete;

private:
	void *_before; // the handler, whose type would bring Xlib's macros into every file
};

}
