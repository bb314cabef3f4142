/*
 * Renders drawings into pixels at the asked size and remembers where each lies in the atlas. Make
 * reserves map entries for rasters it doesn't know, renders them in parallel and then stores their
 * regions one by one. The two lookups read that map and render nothing. Regions point to a page's
 * texture, so Forget has to drop them when that page goes.
 */
#include "engine/graphics/rasters.h"

#include <algorithm>
#include <tuple>

#include <SDL_image.h>

#include "engine/async/all_cores.h"
#include "engine/core/log.h"
#include "engine/graphics/pictures.h"

namespace engine {
namespace {

Surface ToPixels(const Picture &picture, const std::string &source, int width, int height) {
	SDL_RWops *bytes = SDL_RWFromConstMem(source.data(), static_cast<int>(source.size()));
	Surface raw(picture.isVector ? IMG_LoadSizedSVG_RW(bytes, width, height) : IMG_Load_RW(bytes, 0));
	SDL_RWclose(bytes);
	if (!raw) {
		LogError("The picture {} can't be drawn: {}", picture.name, SDL_GetError());
		return nullptr;
	}
	// Recolor takes a pixel as one number with alpha in its top byte, whatever format the file
	// had.
	return Surface(SDL_ConvertSurfaceFormat(raw.get(), SDL_PIXELFORMAT_ARGB8888, 0));
}

uint32_t TurnGrey(uint32_t pixel) {
	// The weights add up to 256, so white keeps a light of 255 and comes out as 229, 224, 255.
	const uint32_t light = ((pixel >> 16 & 255) * 77 + (pixel >> 8 & 255) * 150 + (pixel & 255) * 29) >> 8;
	// A little violet, since plain grey looks dead beside the game's colours.
	return (pixel & 0xFF000000) | (light * 230 >> 8) << 16 | (light * 225 >> 8) << 8 | std::min(255u, light + 10);
}

void Recolor(SDL_Surface &surface, PixelLook look) {
	for (int y = 0; y < surface.h; ++y) {
		auto *row = reinterpret_cast<uint32_t *>(static_cast<char *>(surface.pixels) + y * surface.pitch);
		for (int x = 0; x < surface.w; ++x)
			row[x] = look == PixelLook::Grey ? TurnGrey(row[x]) : row[x] | 0xFFFFFF;
	}
}

AtlasPiece ToPiece(const Raster &raster) {
	const Picture &picture = *raster.picture;
	const std::string &source =
		raster.part == Raster::Whole ? picture.source : picture.parts[static_cast<size_t>(raster.part)].source;
	const Surface surface = ToPixels(picture, source, raster.width, raster.height);
	if (!surface)
		return {};
	if (raster.look != PixelLook::Own)
		Recolor(*surface, raster.look);
	return AtlasPiece(*surface, picture.enoughPixels > 0);
}

}

const Region *Rasters::Find(const Raster &raster) const {
	const auto found = _regions.find(raster);
	return found == _regions.end() ? nullptr : &found->second;
}

const Region *Rasters::FindInAnySize(const Raster &raster) const {
	const auto isSame = [&](const Raster &other) {
		return std::tie(other.picture, other.part, other.look) == std::tie(raster.picture, raster.part, raster.look);
	};
	// Sizes come last in the order of rasters, so those of one picture, part and look lie
	// together, by width first. With widths 50 and 200 made, asking for 100 finds 200, and asking
	// for 300 steps back to 200.
	const auto next = _regions.lower_bound(raster);
	if (next != _regions.end() && isSame(next->first))
		return &next->second;
	return next != _regions.begin() && isSame(std::prev(next)->first) ? &std::prev(next)->second : nullptr;
}

void Rasters::Make(std::span<const Raster> rasters) {
	std::vector<std::pair<Raster, AtlasPiece>> pieces;
	// The entry is made at once, so a raster listed twice or already known isn't rendered again;
	// nor is one that failed, until it is forgotten.
	for (const Raster &raster : rasters)
		if (_regions.try_emplace(raster).second)
			pieces.emplace_back(raster, AtlasPiece());
	// The largest first, so that no core has to wait long for the last one.
	std::ranges::sort(pieces, std::greater(), [](const auto &piece) { return piece.first.width * piece.first.height; });
	OnAllCores(pieces.size(), [&](size_t i) { pieces[i].second = ToPiece(pieces[i].first); });
	_madeCount += pieces.size();
	for (const auto &[raster, piece] : pieces)
		_regions[raster] = _atlas.Add(piece);
}

void Rasters::Forget(const SDL_Texture *page) {
	std::erase_if(_regions, [page](const auto &entry) { return entry.second.texture == page; });
}

}
