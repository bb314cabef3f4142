#include "engine/app/screen.h"

#include <algorithm>
#include <cmath>
#include <utility>

#include <SDL_image.h>

#include "engine/app/x_errors.h"
#include "engine/core/log.h"

namespace engine {

namespace {

// A phone's shape is taller than most displays: the window shrinks until all of it is seen, its title bar too. On those
// with finer pixels it grows, so that it looks no smaller. Returns the corner of its title bar: SDL's centre takes no
// heed of panels.
SDL_Point FitDisplay(ScreenSettings &settings) {
	constexpr int titleBar = 40, margin = 12, panel = 40; // as high as most
	constexpr int usualHeight = 1440;
	SDL_Rect display{}, room{};
	if (SDL_GetDisplayBounds(0, &display) != 0 || SDL_GetDisplayUsableBounds(0, &room) != 0)
		return {SDL_WINDOWPOS_CENTERED, SDL_WINDOWPOS_CENTERED};
	// Some desktops tell of one room for all displays, which may leave this one out or touch it by a strip.
	if (room.w < display.w / 2 || room.h < display.h * 3 / 4)
		room = {display.x, display.y + panel, display.w, display.h - 2 * panel};
	const int most = room.h - titleBar - 2 * margin;
	if (most <= 0)
		return {SDL_WINDOWPOS_CENTERED, SDL_WINDOWPOS_CENTERED};
	const int height = std::min(settings.height * std::max(room.h, usualHeight) / usualHeight, most);
	settings.width = settings.width * height / settings.height;
	settings.height = height;
	return {room.x + (room.w - settings.width) / 2, room.y + (room.h - titleBar - height) / 2};
}

// Without a display SDL falls back on a driver that shows nothing. That serves only those who have asked for it.
bool IsUnseenUnasked() {
	const std::string_view driver = SDL_GetCurrentVideoDriver();
	const char *asked = SDL_getenv("SDL_VIDEODRIVER");
	return (driver == "offscreen" || driver == "dummy" || driver == "evdev") && !(asked && *asked);
}

// Those that whatever fills the root reaches for certain. Any more would shine beside a dark veil.
Rect CoveredPixels(Vec2 corner, Vec2 end) {
	constexpr float almostHalf = 0.49f;
	const float left = std::ceil(corner.x - almostHalf), top = std::ceil(corner.y - almostHalf);
	return {left, top, std::floor(end.x + almostHalf) - left, std::floor(end.y + almostHalf) - top};
}

}

Screen::Screen(const ScreenSettings &settings, Pictures &pictures, Font &font)
	: _settings(settings), _pictures(pictures), _font(font) {
	Measure(settings.width, settings.height);
	if (settings.isVisible)
		Open();
}

Screen::~Screen() {
	Close();
	if (SDL_WasInit(SDL_INIT_VIDEO))
		SDL_QuitSubSystem(SDL_INIT_VIDEO);
}

void Screen::Measure(int width, int height) {
	const auto w = static_cast<float>(std::max(1, width)), h = static_cast<float>(std::max(1, height));
	const float rootHeight = std::clamp(RootWidth * h / w, LeastHeight, MostHeight);
	_pixelsPerUnit = std::min(w / RootWidth, h / rootHeight);
	_size = {w, h};
	_rootSize = {RootWidth, rootHeight};
	_origin = {(w - RootWidth * _pixelsPerUnit) / 2, (h - rootHeight * _pixelsPerUnit) / 2};
	_coarse.reset();
}

void Screen::MeasureWindow() {
	int width = _settings.width, height = _settings.height;
	SDL_GetRendererOutputSize(_renderer.get(), &width, &height);
	Measure(width, height);
}

void Screen::Follow(const SDL_Event &event) {
	if (event.type != SDL_WINDOWEVENT || event.window.event != SDL_WINDOWEVENT_SIZE_CHANGED)
		return;
	constexpr Uint64 momentToStand = 250;
	_sizeSettles = SDL_GetTicks64() + momentToStand;
	if (!std::exchange(_isBeingResized, true))
		_madePerUnit = _pixelsPerUnit;
	MeasureWindow();
	_hasNewSize = true;
}

Vec2 Screen::PlaceOfMouse(int x, int y) const {
	int pointsWide = 1, pixelsWide = 1, height = 1;
	SDL_GetWindowSize(_window.get(), &pointsWide, &height);
	SDL_GetRendererOutputSize(_renderer.get(), &pixelsWide, &height);
	const float density = static_cast<float>(pixelsWide) / static_cast<float>(std::max(1, pointsWide));
	return ToRoot(Vec2(x, y) * density);
}

Vec2 Screen::PlaceOfFinger(float x, float y) const {
	return ToRoot(Vec2(x, y) * _size);
}

void Screen::Resize(int width, int height) {
	_settings.width = width;
	_settings.height = height;
	Measure(width, height);
	if (_settings.isVisible) {
		if (_window)
			SDL_SetWindowSize(_window.get(), width, height);
		return;
	}
	// What nobody sees doesn't grow with its window: the next drawing opens another.
	Close();
}

// A window with a graphics processor, else without one. A hidden screen makes do with plain memory.
bool Screen::Open() {
	if (_canvas || _hasFailed)
		return _canvas != nullptr;
	MakeWindow();
	if (_window)
		MakeRenderer();
	if (!_renderer && !_settings.isVisible) {
		_window.reset();
		_memory.reset(
			SDL_CreateRGBSurfaceWithFormat(0, _settings.width, _settings.height, 32, SDL_PIXELFORMAT_ARGB8888));
		_renderer.reset(_memory ? SDL_CreateSoftwareRenderer(_memory.get()) : nullptr);
	}
	if (!_renderer) {
		_hasFailed = true;
		LogError("Nothing to draw on: {}", SDL_GetError());
		return false;
	}
	MeasureWindow();
	_canvas = std::make_unique<Canvas>(_renderer.get(), _pictures, _font);
	SDL_StopTextInput(); // until something wants it
	return true;
}

// Textures go before the renderer that made them.
void Screen::Close() {
	_canvas.reset();
	_kept.reset();
	_coarse.reset();
	_renderer.reset();
	_memory.reset();
	_window.reset();
}

void Screen::MakeWindow() {
	SDL_SetHint(SDL_HINT_VIDEO_ALLOW_SCREENSAVER, "1");
	SDL_SetHint(SDL_HINT_MOUSE_FOCUS_CLICKTHROUGH, "1"); // who comes back from a chat aims at once
	SDL_SetHint(SDL_HINT_MOUSE_TOUCH_EVENTS, "0");
	SDL_SetHint(SDL_HINT_TOUCH_MOUSE_EVENTS, "0");
	if (!_settings.isVisible && !SDL_getenv("SDL_VIDEODRIVER"))
		SDL_SetHint("SDL_VIDEODRIVER", "offscreen");
	SDL_setenv("SDL_VIDEO_X11_WMCLASS", _settings.title.c_str(), 0); // by which some desktops name it; read at once
	const bool hasVideo = SDL_InitSubSystem(SDL_INIT_VIDEO) == 0;
	if (hasVideo && _settings.isVisible && IsUnseenUnasked()) {
		SDL_SetError("there is no display");
	} else if (hasVideo) {
		const SDL_Point corner = _settings.isVisible ? FitDisplay(_settings) : SDL_Point{};
		const Uint32 flags = SDL_WINDOW_RESIZABLE | SDL_WINDOW_ALLOW_HIGHDPI |
							 (_settings.isVisible ? SDL_WINDOW_SHOWN : SDL_WINDOW_HIDDEN);
		_window.reset(
			SDL_CreateWindow(_settings.title.c_str(), corner.x, corner.y, _settings.width, _settings.height, flags));
	}
	if (const Surface icon(_settings.icon.empty() ? nullptr : IMG_Load(_settings.icon.c_str())); icon && _window)
		SDL_SetWindowIcon(_window.get(), icon.get());
}

void Screen::MakeRenderer() {
	const XErrorsTolerated tolerance;
	const Uint32 rhythm = _settings.isVisible ? SDL_RENDERER_PRESENTVSYNC : 0;
	_renderer.reset(SDL_CreateRenderer(_window.get(), -1, SDL_RENDERER_ACCELERATED | rhythm));
	if (_renderer)
		return;
	LogWarning("The game draws without a graphics driver, which is slow: {}", SDL_GetError());
	SDL_SetHint(SDL_HINT_FRAMEBUFFER_ACCELERATION, "0"); // or SDL shows the pixels through that same driver
	_renderer.reset(SDL_CreateRenderer(_window.get(), -1, SDL_RENDERER_SOFTWARE));
}

int Screen::RefreshRate() const {
	SDL_DisplayMode mode{};
	const bool isKnown = _window && SDL_GetCurrentDisplayMode(SDL_GetWindowDisplayIndex(_window.get()), &mode) == 0;
	return isKnown && mode.refresh_rate > 0 ? mode.refresh_rate : 60;
}

void Screen::StartTyping(const Rect &rootArea) {
	_typingArea = rootArea;
	if (!Window())
		return;
	int width = 1, height = 1, pixelsWide = 1, pixelsHigh = 1;
	SDL_GetWindowSize(_window.get(), &width, &height);
	SDL_GetRendererOutputSize(_renderer.get(), &pixelsWide, &pixelsHigh);
	const Affine toWindow = Affine::Scale(static_cast<float>(width) / static_cast<float>(pixelsWide),
										  static_cast<float>(height) / static_cast<float>(pixelsHigh));
	const Rect area = Around(toWindow * ToPixels(), rootArea);
	const SDL_Rect place{static_cast<int>(area.x), static_cast<int>(area.y), static_cast<int>(area.w),
						 static_cast<int>(area.h)};
	SDL_SetTextInputRect(&place);
	SDL_StartTextInput();
}

void Screen::StopTyping() {
	_typingArea.reset();
	if (_window)
		SDL_StopTextInput();
}

Canvas *Screen::BeginDrawing(const Color &background) {
	if (!Open())
		return nullptr;
	if (_isBeingResized && SDL_GetTicks64() >= _sizeSettles) {
		_isBeingResized = false;
		_canvas->ForgetPixels();
	}
	_canvas->takesAnySize = _isBeingResized;
	_canvas->TidyPixels();
	if (_detail < 1)
		BeginCoarse();
	_canvas->SetPixelScale(Scale());
	_canvas->GetPainter().BeginFrame(background);
	if (_kept)
		SDL_RenderCopy(_renderer.get(), _kept.get(), nullptr, nullptr);
	_canvas->GetPainter().PushClip(CoveredPixels(_origin, _origin + _rootSize * _pixelsPerUnit));
	return _canvas.get();
}

void Screen::EndDrawing() {
	_canvas->GetPainter().PopClip();
	_canvas->GetPainter().EndFrame();
	if (SDL_GetRenderTarget(_renderer.get()))
		EndCoarse();
	SDL_RenderFlush(_renderer.get());
}

// Everything is drawn as ever, only smaller, into the corner of a texture, and then stretched over the window.
void Screen::BeginCoarse() {
	int width = 0, height = 0;
	SDL_GetRendererOutputSize(_renderer.get(), &width, &height);
	if (!_coarse) {
		_coarse.reset(
			SDL_CreateTexture(_renderer.get(), SDL_PIXELFORMAT_ARGB8888, SDL_TEXTUREACCESS_TARGET, width, height));
		SDL_SetTextureScaleMode(_coarse.get(), SDL_ScaleModeLinear);
	}
	if (SDL_SetRenderTarget(_renderer.get(), _coarse.get()) == 0)
		SDL_RenderSetScale(_renderer.get(), _detail, _detail);
}

void Screen::EndCoarse() {
	SDL_Rect drawn{0, 0, 0, 0};
	SDL_QueryTexture(_coarse.get(), nullptr, nullptr, &drawn.w, &drawn.h);
	drawn.w = static_cast<int>(static_cast<float>(drawn.w) * _detail);
	drawn.h = static_cast<int>(static_cast<float>(drawn.h) * _detail);
	SDL_SetRenderTarget(_renderer.get(), nullptr); // with a scale of its own
	SDL_RenderCopy(_renderer.get(), _coarse.get(), &drawn, nullptr);
}

void Screen::Show() {
	_hasNewSize = false;
	if (_canvas && _settings.isVisible)
		SDL_RenderPresent(_renderer.get());
}

void Screen::KeepPicture() {
	const Surface picture = ReadPixels();
	_kept.reset(picture ? SDL_CreateTextureFromSurface(_renderer.get(), picture.get()) : nullptr);
	SDL_SetTextureBlendMode(_kept.get(), SDL_BLENDMODE_NONE); // a window's alpha means nothing
}

void Screen::ForgetPixels() {
	_kept.reset();
	if (_canvas)
		_canvas->ForgetPixels();
}

void Screen::KeepRoom() {
	constexpr double screens = 6; // full of new pictures, without the dark borders
	const Vec2 seen = _rootSize * _pixelsPerUnit;
	if (_canvas)
		_canvas->GetAtlas().KeepRoom(screens * seen.x * seen.y);
}

Surface Screen::ReadPixels() {
	if (!_renderer)
		return nullptr;
	int width = 0, height = 0;
	SDL_GetRendererOutputSize(_renderer.get(), &width, &height);
	Surface surface(SDL_CreateRGBSurfaceWithFormat(0, width, height, 32, SDL_PIXELFORMAT_ARGB8888));
	const bool isRead = surface && SDL_RenderReadPixels(_renderer.get(), nullptr, SDL_PIXELFORMAT_ARGB8888,
														surface->pixels, surface->pitch) == 0;
	return isRead ? std::move(surface) : nullptr;
}

bool Screen::SavePicture(const std::filesystem::path &file) {
	std::error_code error;
	if (file.has_parent_path())
		std::filesystem::create_directories(file.parent_path(), error);
	const Surface picture = ReadPixels();
	return picture && IMG_SavePNG(picture.get(), file.c_str()) == 0;
}

}
