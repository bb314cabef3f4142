#pragma once

#include <list>
#include <map>
#include <memory>
#include <optional>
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

// A picture's pixels as a page takes them: the visible part alone, with a border around it.
struct AtlasPiece {
	std::vector<uint32_t> pixels; // none: the picture is fully clear
	int width = 0, height = 0;	  // with the border
	Rect inner;					  // see Region

	AtlasPiece() = default;
	// The surface must be ARGB8888. What is soft will be stretched: its edges go on into the border, or they would
	// fade.
	explicit AtlasPiece(const SDL_Surface &surface, bool isSoft = false);
};

// Packs pictures and glyphs into few large textures, so that a whole screen is drawn in few calls.
class Atlas {
public:
	static constexpr int PageSize = 2048;
	static constexpr int MostSide = PageSize - 2; // of what a page can take

	explicit Atlas(SDL_Renderer *renderer) : _renderer(renderer) {}

	// An empty piece gives a region without a texture.
	Region Add(const AtlasPiece &piece);

	// A white spot, for plain colours.
	Region White();

	void BeginFrame() { ++_frame; }
	void Use(const Region &region); // in this frame: its page stays for a while

	void KeepRoom(double pixels); // for so many more at least

	size_t PageCount() const { return _pages.size(); }
	// Gives up the pages whose textures couldn't be made, after some seconds: there may be room for them by now. If
	// there were any, all regions without a texture must be forgotten.
	bool GiveUpLostPages();
	// Gives up the page that nobody has used for longest, if that is a while. Its regions must be forgotten.
	Texture TakeIdlePage();
	void Clear(); // but for the pages themselves, which take long to make

private:
	struct Page {
		Texture texture;
		std::map<int, int> filled{{0, 0}}; // down to which row, from this column on
		int lastUse = 0;				   // the frame

		std::optional<SDL_Point> TakeRoom(int w, int h);
	};

	std::list<Page>::iterator MakePage();

	SDL_Renderer *_renderer;
	std::list<Page> _pages; // their textures know them
	int _frame = 0;
	Region _white;
};

}
