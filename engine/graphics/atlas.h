#pragma once

#include <memory>
#include <span>
#include <vector>

#include <SDL.h>

#include "engine/core/geometry.h"

namespace engine {

struct SurfaceDeleter {
	void operator()(SDL_Surface *surface) const { SDL_FreeSurface(surface); }
};
using Surface = std::unique_ptr<SDL_Surface, SurfaceDeleter>;

struct TextureDeleter {
	void operator()(SDL_Texture *texture) const { SDL_DestroyTexture(texture); }
};
using Texture = std::unique_ptr<SDL_Texture, TextureDeleter>;

// A piece of an atlas page, ready to be drawn.
struct Region {
	SDL_Texture *texture = nullptr;
	Rect uv;				// parts of the page, 0 to 1
	Rect inner{0, 0, 1, 1}; // where the piece lies in the picture it was cut from: empty borders take no room
};

// Packs pictures and glyphs into few large textures, so that a whole screen is drawn in few calls.
class Atlas {
public:
	static constexpr int PageSize = 2048;

	explicit Atlas(SDL_Renderer *renderer) : _renderer(renderer) {}

	// The surface must be ARGB8888. An empty one gives a region without a texture.
	Region Add(const SDL_Surface &surface);

	// A white spot, for plain colours.
	Region White();

	int PageCount() const { return static_cast<int>(_pages.size()); }
	void Clear();

private:
	struct Page {
		Texture texture;
		int shelfX = 0, shelfY = 0, shelfHeight = 0;
	};

	Page &MakePage();
	static bool FindRoom(Page &page, int w, int h, SDL_Point &place);

	SDL_Renderer *_renderer;
	std::vector<Page> _pages;
	Region _white;
};

}
