#pragma once

#include <string>
#include <vector>

#include <SDL.h>

#include "engine/core/geometry.h"

namespace engine {

// One thing that the player did, in the order in which it was done. Positions are in root units, y down.
struct InputEvent {
	enum class Kind { Press, Move, Release, Wheel, Text, Composition, Key };

	Kind kind;
	Vec2 position{};	 // of the pointer
	int pointer = 0;	 // 0 is the mouse or the first finger
	float wheel = 0;	 // one notch is 0.1, away from the player is positive
	std::string text;	 // typed, or being composed by an input method
	SDL_Keycode key = 0; // with Key
	bool isShift = false, isControl = false;
	bool isFinger = false; // on the screen itself
	bool isLost = false;   // a release that nobody made, so it clicks nothing
};

struct Touch {
	int pointer;
	Vec2 position;
	bool hasMoved; // in this frame
};

// What the player does, frame by frame. SystemInput feeds it; tests feed it themselves.
class Input {
public:
	void Feed(InputEvent event) { _next.push_back(std::move(event)); }
	void LetGo(); // of all that is held: the system doesn't tell a window that has gone when that ends

	// Makes what was fed since the last frame this frame's input.
	void BeginFrame();

	const std::vector<InputEvent> &Events() const { return _events; }

	// The primary pointer. A press and release within one frame count both.
	bool WentDown() const { return _wentDown; }
	bool IsDown() const { return _isDown; }
	bool WentUp() const { return _wentUp; }
	Vec2 Pointer() const { return _pointer; }
	float Wheel() const { return _wheel; }

	const std::vector<Touch> &Touches() const { return _touches; } // the fingers on the screen, as they came

	bool IsKeyDown(SDL_Keycode key) const;
	bool WentKeyDown(SDL_Keycode key) const;
	void SetKeyDown(SDL_Keycode key, bool isDown);

private:
	void Track(const InputEvent &finger);

	std::vector<InputEvent> _next, _events;
	std::vector<Touch> _touches;
	std::vector<SDL_Keycode> _keys;
	Vec2 _pointer{};
	float _wheel = 0;
	bool _wentDown = false, _isDown = false, _wentUp = false;
};

}
