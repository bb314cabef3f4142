#pragma once

struct SDL_Window;

namespace engine {

// Whether any of the window lies on a display. Tiling window managers never minimise: they hide what is on another
// workspace, or move it off the displays. Behind other windows, and where no X server can tell, it counts as seen.
bool IsInSight(SDL_Window *window);

}
