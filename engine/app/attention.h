#pragma once

#include <SDL_events.h>

namespace engine {

// Whether the player is with the game, as far as keyboard and mouse tell. Needed on a Wayland desktop: the game is an X
// window there, and X never learns what hides it. So whoever takes the keyboard elsewhere counts as gone.
//
// But where the focus follows the mouse, a throw that ends beyond the window takes the keyboard along, and the player
// is still there. Such a desktop gives itself away when the keyboard comes to a moving mouse without a click.
class Attention {
public:
	void Follow(const SDL_Event &event);
	bool IsElsewhere(Uint32 now) const; // SDL's milliseconds

private:
	void FollowMouse(const SDL_Event &event);

	Uint32 _touched = 0, _pressed = 0; // when the mouse did anything, and when it clicked
	Uint32 _moved = 0;				   // when it moved over the window, since the keyboard left
	Uint32 _gained = 0, _lost = 0;	   // the keyboard
	bool _hasKeyboard = true;		   // a window has none before its first frame
	bool _hasMouse = true, _isArriving = false, _isDragging = false;
	bool _cameByMouse = false, _wentWithMouse = false, _focusFollowsMouse = false;
};

}
