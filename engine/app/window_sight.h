#pragma once

struct SDL_Window;

namespace engine {

// Whether any of the window can be seen: it isn't minimised, on another workspace, off the displays or covered whole by
// other windows. Where no X server can tell, it counts as seen.
bool IsInSight(SDL_Window *window);

}
