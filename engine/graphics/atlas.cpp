#include "engine/graphics/atlas.h"

#include <algorithm>
#include <ranges>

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

// Copies the part with a border of the nearest pixels' colours: no dark rim when smoothed. It is clear, but for what is
// soft.
std::vector<uint32_t> WithBorder(const SDL_Surface &surface, const SDL_Rect &part, bool isSoft) {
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
			pixels[static_cast<size_t>(y) * w + x] = inside || isSoft ? nearest : nearest & 0xFFFFFF;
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

AtlasPiece::AtlasPiece(const SDL_Surface &surface, bool isSoft) {
	const SDL_Rect part = VisiblePart(surface);
	if (part.w <= 0)
		return;
	pixels = WithBorder(surface, part, isSoft);
	width = part.w + 2 * Border;
	height = part.h + 2 * Border;
	const auto fullW = static_cast<float>(surface.w), fullH = static_cast<float>(surface.h);
	inner = {part.x / fullW, part.y / fullH, part.w / fullW, part.h / fullH};
}

Region Atlas::Add(const AtlasPiece &piece) {
	const int w = piece.width, h = piece.height;
	if (piece.pixels.empty())
		return {};
	if (w > PageSize || h > PageSize) {
		LogError("A picture of {} x {} pixels is too large to be drawn", w, h);
		return {};
	}
	std::optional<SDL_Point> place;
	auto page =
		std::ranges::find_if(_pages, [&](Page &candidate) { return (place = candidate.TakeRoom(w, h)).has_value(); });
	if (page == _pages.end()) {
		page = MakePage();
		place = page->TakeRoom(w, h);
	}
	const SDL_Rect target{place->x, place->y, w, h};
	SDL_UpdateTexture(page->texture.get(), &target, piece.pixels.data(), w * 4);

	constexpr float size = PageSize;
	const Region region{
		page->texture.get(),
		{(place->x + Border) / size, (place->y + Border) / size, (w - 2 * Border) / size, (h - 2 * Border) / size},
		piece.inner};
	Use(region);
	return region;
}

Region Atlas::White() {
	if (!_white.texture) {
		const Surface spot(SDL_CreateRGBSurfaceWithFormat(0, 4, 4, 32, SDL_PIXELFORMAT_ARGB8888));
		SDL_FillRect(spot.get(), nullptr, 0xFFFFFFFF);
		_white = Add(AtlasPiece(*spot));
		_white.uv = {_white.uv.x + 2.0f / PageSize, _white.uv.y + 2.0f / PageSize, 0, 0};
	}
	Use(_white);
	return _white;
}

void Atlas::Use(const Region &region) {
	if (region.texture)
		static_cast<Page *>(SDL_GetTextureUserData(region.texture))->lastUse = _frame;
}

bool Atlas::GiveUpLostPages() {
	constexpr int framesToWait = 300;
	return _pages.remove_if(
			   [this](const Page &page) { return !page.texture && _frame - page.lastUse >= framesToWait; }) > 0;
}

Texture Atlas::TakeIdlePage() {
	constexpr int framesToKeep = 1800; // half a minute
	const auto idlest = std::ranges::min_element(_pages, {}, &Page::lastUse);
	if (idlest == _pages.end() || _frame - idlest->lastUse < framesToKeep)
		return nullptr;
	Texture texture = std::move(idlest->texture);
	_pages.erase(idlest);
	if (_white.texture == texture.get())
		_white = {};
	return texture;
}

void Atlas::KeepRoom(double pixels) {
	for (const Page &page : _pages)
		pixels -= PageSize * (PageSize - std::ranges::max(page.filled | std::views::values));
	for (; pixels > 0; pixels -= PageSize * PageSize)
		MakePage();
}

void Atlas::Clear() {
	_pages.remove_if([](const Page &page) { return !page.texture; });
	for (Page &page : _pages)
		page.filled = {{0, 0}};
	_white = {};
}

std::list<Atlas::Page>::iterator Atlas::MakePage() {
	Texture texture(
		SDL_CreateTexture(_renderer, SDL_PIXELFORMAT_ARGB8888, SDL_TEXTUREACCESS_STATIC, PageSize, PageSize));
	if (!texture)
		LogError("No texture to draw with: {}", SDL_GetError());
	SDL_SetTextureScaleMode(texture.get(), SDL_ScaleModeLinear);
	const uint32_t clear = 0;
	const SDL_Rect corner{0, 0, 1, 1};
	SDL_UpdateTexture(texture.get(), &corner, &clear, sizeof clear); // drivers take the memory at the first use
	_pages.push_back({.texture = std::move(texture), .lastUse = _frame});
	SDL_SetTextureUserData(_pages.back().texture.get(), &_pages.back());
	return std::prev(_pages.end());
}

// Where it comes to lie highest.
std::optional<SDL_Point> Atlas::Page::TakeRoom(int w, int h) {
	SDL_Point place{0, PageSize};
	for (auto first = filled.begin(); first != filled.end() && first->first + w <= PageSize; ++first) {
		const auto end = filled.lower_bound(first->first + w);
		const int row = std::max_element(first, end, [](auto &a, auto &b) { return a.second < b.second; })->second;
		if (row < place.y)
			place = {first->first, row};
	}
	if (place.y + h > PageSize)
		return std::nullopt;
	const auto end = filled.lower_bound(place.x + w);
	if (place.x + w < PageSize && (end == filled.end() || end->first > place.x + w))
		filled[place.x + w] = std::prev(end)->second;
	filled.erase(filled.lower_bound(place.x), filled.lower_bound(place.x + w));
	filled[place.x] = place.y + h;
	return place;
}

}
