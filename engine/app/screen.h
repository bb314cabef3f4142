#pragma once

#include <filesystem>
#include <memory>
#include <optional>
#include <string>
#include <vector>

#include <SDL.h>

#include "engine/app/attention.h"
#include "engine/app/session_lock.h"
#include "engine/graphics/canvas.h"

namespace engine {

class Input;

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
	Vec2 ToRoot(Vec2 pixel) const { return (pixel - _origin) / _pixelsPerUnit; }
	Affine ToPixels() const { return {_pixelsPerUnit, 0, 0, _pixelsPerUnit, _origin.x, _origin.y}; }

	// Hands the system's events on. False once the player closes the window.
	bool ReadEvents(Input &input);
	bool AwaitEvents(Input &input);					  // the same, once there are any or a moment has passed
	bool IsMinimised() const { return _isMinimised; } // or otherwise out of the player's sight
	bool HasNewSize() const { return _hasNewSize; }	  // since something was last shown

	// For a hidden screen and tests
	void Resize(int width, int height);
	void SetMinimised(bool isMinimised) { _isMinimised = isMinimised; }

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
	bool HasDrawn() const { return _canvas != nullptr; }

private:
	void Measure(int width, int height);
	void FeedFinger(const SDL_TouchFingerEvent &touch, Vec2 position, Input &input);
	bool IsTouched() const;
	void LoseFingers(Input &input);
	bool IsSeen();
	void LookWhetherSeen();
	bool Open();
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
	std::vector<std::optional<SDL_FingerID>> _fingers; // by pointer number
	Vec2 _rootSize{}, _origin{};
	std::optional<Rect> _typingArea;
	float _pixelsPerUnit = 1, _detail = 1;
	bool _hasFailed = false, _isMinimised = false, _hasNewSize = false;
	bool _isSeen = true; // at the last look
	Attention _attention;
	SessionLock _lock;
	Uint64 _nextLook = 0;	   // SDL's milliseconds
	bool _missesPress = false; // the mouse's next one isn't told of
};

}
