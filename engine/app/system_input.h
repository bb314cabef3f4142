#pragma once

#include <optional>
#include <vector>

#include <SDL_events.h>

namespace engine {

class Input;
class Screen;

// Feeds the game's input with what the system tells of mouse, fingers and keys. It doesn't tell all: neither that the
// mouse is let go over another window, nor that fingers are lifted after a click.
class SystemInput {
public:
	SystemInput(const Screen &screen, Input &input) : _screen(screen), _input(input) {}

	void Follow(const SDL_Event &event);
	void FindMissedPress(); // once all events are read
	void ForgetFingers() { _fingers.clear(); }

private:
	void FollowButton(const SDL_MouseButtonEvent &button);
	void FollowFinger(const SDL_TouchFingerEvent &touch);
	bool IsTouched() const;
	void LoseFingers();

	const Screen &_screen;
	Input &_input;
	std::vector<std::optional<SDL_FingerID>> _fingers; // by pointer number
	bool _missesPress = false;						   // the mouse's next one isn't told of
};

}
