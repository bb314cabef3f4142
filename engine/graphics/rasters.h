#pragma once

#include <map>
#include <span>

#include "engine/graphics/atlas.h"

namespace engine {

struct Picture;

// Which colours a picture is drawn in.
enum class PixelLook {
	Own,
	Grey,
	White // its outline filled: tinted, it lies over the picture as an even layer of colour
};

// A picture, or one part of it within the whole picture's frame, as it is made into pixels.
struct Raster {
	static constexpr int Whole = -1;

	const Picture *picture = nullptr;
	int part = Whole;
	PixelLook look = PixelLook::Own;
	int width = 1, height = 1; // pixels

	auto operator<=>(const Raster &) const = default;
};

// The pixels of drawings, each in exactly the size at which it is shown.
class Rasters {
public:
	explicit Rasters(Atlas &atlas) : _atlas(atlas) {}

	const Region *Find(const Raster &raster) const; // nothing while it hasn't been made
	const Region *FindInAnySize(const Raster &raster) const;
	void Make(std::span<const Raster> rasters); // on all cores

	size_t MadeCount() const { return _madeCount; }

	void Forget() { _regions.clear(); }
	void Forget(const SDL_Texture *page); // those on it

private:
	Atlas &_atlas;
	std::map<Raster, Region> _regions;
	size_t _madeCount = 0;
};

}
