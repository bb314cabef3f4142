#include "engine/app/x_errors.h"

#include "engine/core/log.h"

#include <array>

#include <X11/Xlib.h>

namespace engine {
namespace {

int TellOf(Display *display, XErrorEvent *error) {
	std::array<char, 200> text{};
	XGetErrorText(display, error->error_code, text.data(), text.size());
	LogWarning("The window system: {} (request {}.{})", text.data(), error->request_code, error->minor_code);
	return 0;
}

}

XErrorsTolerated::XErrorsTolerated() : _before(reinterpret_cast<void *>(XSetErrorHandler(TellOf))) {}

XErrorsTolerated::~XErrorsTolerated() {
	XSetErrorHandler(reinterpret_cast<XErrorHandler>(_before));
}

}
