#pragma once

#include <filesystem>
#include <memory>
#include <optional>
#include <string>

#include <SDL.h>

#include "engine/graphics/canvas.h"

namespace engine {

struct ScreenSettings {
	std::string title;
	int width = 540, height = 1170; // pixels
	bool isVisible = true;
	std::filesystem::path icon; // for the desktop's lists of windows
};

// The window and how its pixels relate to the game's one reference size: a root 1080 units wide whose height follows
// the window, between 9:16 and 9:21. Whatever is wider or taller gets a dark border. A hidden screen makes its window
// only when something is really drawn.
class Screen {
public:
	static constexpr float RootWidth = 1080;
	static constexpr float LeastHeight = 1920, MostHeight = 2520;

	Screen(const ScreenSettings &settings, Pictures &pictures, Font &font);
	~Screen();

	Vec2 RootSize() const { return _rootSize; }
	float PixelsPerUnit() const { return _pixelsPerUnit; }
	PixelScale Scale() const { return {_pixelsPerUnit, _isBeingResized ? _madePerUnit : _pixelsPerUnit}; }
	Affine ToPixels() const { return {_pixelsPerUnit, 0, 0, _pixelsPerUnit, _origin.x, _origin.y}; }
	// In root units, from what the system says of the mouse or a finger
	Vec2 PlaceOfMouse(int x, int y) const;
	Vec2 PlaceOfFinger(float x, float y) const;

	SDL_Window *Window() const { return _settings.isVisible ? _window.get() : nullptr; } // none of a hidden screen

	void Follow(const SDL_Event &event);			// to the window's new size
	int RefreshRate() const;						// of the window's display, 60 if it doesn't say
	bool HasNewSize() const { return _hasNewSize; } // since something was last shown
	// Its border is dragged, or was a moment ago: pictures keep the pixels that they have.
	bool IsBeingResized() const { return _isBeingResized; }
	void Resize(int width, int height); // for a hidden screen and tests

	// While the player writes at this place (root units), the system's input methods and keyboards open beside it.
	void StartTyping(const Rect &rootArea);
	void StopTyping();
	const std::optional<Rect> &TypingArea() const { return _typingArea; }

	// Something to draw on, or nothing where the system has no means at all.
	Canvas *BeginDrawing(const Color &background);
	void EndDrawing();
	void Show();										 // what was drawn; may wait until the display is ready for it
	void SetDetail(float share) { _detail = share; }	 // draws with so many of the pixels on either side
	bool SavePicture(const std::filesystem::path &file); // of what was drawn last
	void KeepPicture();									 // of what was drawn last: it lies under all that follows
	bool KeepsPicture() const { return _kept != nullptr; }
	// Frees the pixels of all that was drawn so far, while nobody minds that what is still seen has to be made anew.
	void ForgetPixels();
	void KeepRoom(); // for what will be drawn: later it would take a frame's time and more
	bool HasDrawn() const { return _canvas != nullptr; }
	Canvas *GetCanvas() const { return _canvas.get(); } // none before something is drawn

private:
	void Measure(int width, int height);
	void MeasureWindow();
	Vec2 ToRoot(Vec2 pixel) const { return (pixel - _origin) / _pixelsPerUnit; }
	bool Open();
	void Close();
	void MakeWindow();
	void MakeRenderer();
	Surface ReadPixels(); // of what was drawn last
	void BeginCoarse();
	void EndCoarse();

	struct WindowDeleter {
		void operator()(SDL_Window *window) const { SDL_DestroyWindow(window); }
	};
	struct RendererDeleter {
		void operator()(SDL_Renderer *renderer) const { SDL_DestroyRenderer(renderer); }
	};

	ScreenSettings _settings;
	Pictures &_pictures;
	Font &_font;
	std::unique_ptr<SDL_Window, WindowDeleter> _window;
	Surface _memory; // drawn on where there is no window to be had
	std::unique_ptr<SDL_Renderer, RendererDeleter> _renderer;
	Texture _coarse; // drawn on in the place of the window while not all pixels are wanted
	Texture _kept;
	std::unique_ptr<Canvas> _canvas;
	Vec2 _size{}, _origin{}; // pixels
	Vec2 _rootSize{};
	std::optional<Rect> _typingArea;
	float _pixelsPerUnit = 1, _detail = 1;
	float _madePerUnit = 1;	 // pixels of a unit before the border was dragged
	Uint64 _sizeSettles = 0; // SDL's milliseconds
	bool _hasFailed = false, _hasNewSize = false, _isBeingResized = false;
};

}
