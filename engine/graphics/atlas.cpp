#include "engine/graphics/atlas.h"

#include <algorithm>

#include "engine/core/log.h"

namespace engine {
namespace {

constexpr int Border = 1; // clear pixels around each piece, so that smoothing doesn't fetch its neighbour

// The part of the surface that isn't fully clear.
SDL_Rect VisiblePart(const SDL_Surface &surface) {
	int left = surface.w, top = surface.h, right = -1, bottom = -1;
	for (int y = 0; y < surface.h; ++y) {
		const auto *row =
			reinterpret_cast<const uint32_t *>(static_cast<const char *>(surface.pixels) + y * surface.pitch);
		for (int x = 0; x < surface.w; ++x) {
			if (row[x] >> 24 == 0)
				continue;
			left = std::min(left, x);
			right = std::max(right, x);
			top = std::min(top, y);
			bottom = y;
		}
	}
	return {left, top, right - left + 1, bottom - top + 1};
}

// Copies the part with a clear border whose hidden colour is that of the nearest pixel: no dark rim when smoothed.
std::vector<uint32_t> WithBorder(const SDL_Surface &surface, const SDL_Rect &part) {
	const int w = part.w + 2 * Border, h = part.h + 2 * Border;
	std::vector<uint32_t> pixels(static_cast<size_t>(w) * h);
	const auto at = [&](int x, int y) {
		const auto *row = reinterpret_cast<const uint32_t *>(static_cast<const char *>(surface.pixels) +
															 (part.y + y) * surface.pitch);
		return row[part.x + x];
	};
	for (int y = 0; y < h; ++y)
		for (int x = 0; x < w; ++x) {
			const int sx = x - Border, sy = y - Border;
			const bool inside = sx >= 0 && sy >= 0 && sx < part.w && sy < part.h;
			const uint32_t nearest = at(std::clamp(sx, 0, part.w - 1), std::clamp(sy, 0, part.h - 1));
			pixels[static_cast<size_t>(y) * w + x] = inside ? nearest : nearest & 0xFFFFFF;
		}
	// Clear pixels inside take the colour of a visible neighbour.
	for (int y = 1; y < h - 1; ++y)
		for (int x = 1; x < w - 1; ++x) {
			uint32_t &pixel = pixels[static_cast<size_t>(y) * w + x];
			if (pixel >> 24)
				continue;
			for (const int step : {-1, 1, -w, w})
				if (const uint32_t neighbour = (&pixel)[step]; neighbour >> 24) {
					pixel = neighbour & 0xFFFFFF;
					break;
				}
		}
	return pixels;
}

}

Region Atlas::Add(const SDL_Surface &surface) {
	const SDL_Rect part = VisiblePart(surface);
	if (part.w <= 0)
		return {};
	const int w = part.w + 2 * Border, h = part.h + 2 * Border;
	if (w > PageSize || h > PageSize) {
		LogError("A picture of {} x {} pixels is too large to be drawn", surface.w, surface.h);
		return {};
	}
	SDL_Point place{};
	Page *page = nullptr;
	for (Page &candidate : _pages)
		if (!page && FindRoom(candidate, w, h, place))
			page = &candidate;
	if (!page) {
		page = &MakePage();
		FindRoom(*page, w, h, place);
	}
	const std::vector<uint32_t> pixels = WithBorder(surface, part);
	const SDL_Rect target{place.x, place.y, w, h};
	SDL_UpdateTexture(page->texture.get(), &target, pixels.data(), w * 4);

	constexpr float size = PageSize;
	const auto fullW = static_cast<float>(surface.w), fullH = static_cast<float>(surface.h);
	return {page->texture.get(),
			{(place.x + Border) / size, (place.y + Border) / size, part.w / size, part.h / size},
			{part.x / fullW, part.y / fullH, part.w / fullW, part.h / fullH}};
}

Region Atlas::White() {
	if (!_white.texture) {
		const Surface spot(SDL_CreateRGBSurfaceWithFormat(0, 4, 4, 32, SDL_PIXELFORMAT_ARGB8888));
		SDL_FillRect(spot.get(), nullptr, 0xFFFFFFFF);
		_white = Add(*spot);
		_white.uv = {_white.uv.x + 2.0f / PageSize, _white.uv.y + 2.0f / PageSize, 0, 0};
	}
	return _white;
}

void Atlas::Clear() {
	_pages.clear();
	_white = {};
}

Atlas::Page &Atlas::MakePage() {
	Texture texture(
		SDL_CreateTexture(_renderer, SDL_PIXELFORMAT_ARGB8888, SDL_TEXTUREACCESS_STATIC, PageSize, PageSize));
	if (!texture)
		LogError("No texture to draw with: {}", SDL_GetError());
	SDL_SetTextureScaleMode(texture.get(), SDL_ScaleModeLinear);
	_pages.push_back({std::move(texture)});
	return _pages.back();
}

bool Atlas::FindRoom(Page &page, int w, int h, SDL_Point &place) {
	if (page.shelfX + w > PageSize) {
		page.shelfY += page.shelfHeight;
		page.shelfX = page.shelfHeight = 0;
	}
	if (page.shelfY + h > PageSize)
		return false;
	place = {page.shelfX, page.shelfY};
	page.shelfX += w;
	page.shelfHeight = std::max(page.shelfHeight, h);
	return true;
}

}
