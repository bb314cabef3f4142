#include "engine/graphics/painter.h"

#include <algorithm>
#include <cmath>

#include <glm/common.hpp>
#include <glm/geometric.hpp>

namespace engine {
namespace {

// Without a graphics processor, fetching texels is most of a frame, and smoothing fetches four for each pixel. From
// this size on, sparing them is worth a draw call.
constexpr float LargePixels = 50'000;

Vec2 SizeOf(std::span<const SDL_Vertex, 4> quad) {
	return {quad[2].position.x - quad[0].position.x, quad[2].position.y - quad[0].position.y};
}

Vec2 TexelsOf(const Region &region) {
	return Vec2(region.uv.w, region.uv.h) * static_cast<float>(Atlas::PageSize);
}

// A backdrop lies across the whole view, a texel to a pixel. This moves one onto whole pixels, where it needs no
// smoothing, and leaves anything else alone.
bool SnapBackdrop(std::span<SDL_Vertex, 4> quad, const Region &region, const Rect &view) {
	const Vec2 size = SizeOf(quad), texels = TexelsOf(region);
	if (size.x < view.w || std::abs(size.x - texels.x) >= 1 || std::abs(size.y - texels.y) >= 1)
		return false;
	const float left = std::round(quad[0].position.x), top = std::round(quad[0].position.y);
	quad[0].position = {left, top};
	quad[1].position = {left + texels.x, top};
	quad[2].position = {left + texels.x, top + texels.y};
	quad[3].position = {left, top + texels.y};
	return true;
}

// SDL's software renderer cuts a straight area's place and size down to whole pixels, each for itself: between two that
// meet, a line would stay open. So the parts of a picture have their common edges on whole pixels, as have plain
// colours. A whole picture does without: another size would blur it.
Rect OnWholePixels(const Affine &transform, const Rect &area, bool meetsAcross, bool meetsDown) {
	Vec2 from = transform * Vec2(area.x, area.y), to = transform * Vec2(area.Right(), area.Bottom());
	if (meetsAcross)
		from.x = std::round(from.x), to.x = std::round(to.x);
	if (meetsDown)
		from.y = std::round(from.y), to.y = std::round(to.y);
	return {from.x, from.y, to.x - from.x, to.y - from.y};
}

// A veil lies faintly over the whole view, like the red edges of being hurt. Nobody can tell whether it is smoothed, if
// it has about a texel to a pixel.
bool IsVeil(Vec2 size, const Region &region, const Color &color, const Rect &view) {
	constexpr float mostAlpha = 0.5f;
	return color.a <= mostAlpha && size.x >= view.w && size.y >= view.h && TexelsOf(region).x >= size.x * 0.7f;
}

// SDL's software renderer counts wrong in triangles of 600 pixels or more: it reads beyond the texture, or draws
// nothing. One picture is cut into so many pieces across and down to stay below that.
Vec2 SafePieces(const Affine &transform, const Rect &area) {
	constexpr float safePixels = 400, most = 50;
	const auto pieces = [&](Vec2 side) {
		return std::clamp(std::ceil(glm::length(transform.Direction(side)) / safePixels), 1.0f, most);
	};
	return {pieces({area.w, 0}), pieces({0, area.h})};
}

bool IsSoftware(SDL_Renderer *renderer) {
	SDL_RendererInfo info{};
	return SDL_GetRendererInfo(renderer, &info) == 0 && (info.flags & SDL_RENDERER_SOFTWARE);
}

// Turned quads are drawn as triangles, and straight ones too where SDL 2 is a layer over SDL 3: from 2.32.50 on.
bool HasOnlyTriangles() {
	SDL_version version;
	SDL_GetVersion(&version);
	return SDL_VERSIONNUM(version.major, version.minor, version.patch) >= SDL_VERSIONNUM(2, 32, 50);
}

bool IsInFullDetail(SDL_Renderer *renderer) {
	return !SDL_GetRenderTarget(renderer);
}

// SDL changes the mode at once, also for what still waits in its queue.
void SetScaleMode(SDL_Renderer *renderer, SDL_Texture *texture, SDL_ScaleMode mode) {
	SDL_RenderFlush(renderer);
	SDL_SetTextureScaleMode(texture, mode);
}

}

SDL_Color ToBytes(const Color &color) {
	const auto byte = [](float part) { return static_cast<Uint8>(std::clamp(part, 0.0f, 1.0f) * 255 + 0.5f); };
	return {byte(color.r), byte(color.g), byte(color.b), byte(color.a)};
}

Painter::Painter(SDL_Renderer *renderer) : _renderer(renderer), _isSoftware(IsSoftware(renderer)) {}

void Painter::BeginFrame(const Color &background) {
	_drawCalls = 0;
	_clips.clear();
	SDL_RenderSetClipRect(_renderer, nullptr);
	const SDL_Color color = ToBytes(background);
	SDL_SetRenderDrawColor(_renderer, color.r, color.g, color.b, 255);
	SDL_RenderClear(_renderer);
}

void Painter::EndFrame() {
	Flush();
}

void Painter::Draw(const Region &region, const Affine &transform, const Rect &area, const Color &color, Blend blend) {
	if (isIdle || !region.texture || color.a <= 0)
		return;
	if (_isSoftware && (!transform.IsStraight() || HasOnlyTriangles()))
		if (const Vec2 pieces = SafePieces(transform, area); pieces.x * pieces.y > 1)
			return DrawInPieces(region, transform, area, color, blend, pieces);
	const float left = area.x + region.inner.x * area.w, top = area.y + region.inner.y * area.h;
	const float right = left + region.inner.w * area.w, bottom = top + region.inner.h * area.h;
	const Rect &uv = region.uv;
	const SDL_Color bytes = ToBytes(color);
	const bool isPlainColor = uv.w == 0 && uv.h == 0,
			   needsWholePixels = _isSoftware && isPlainColor && transform.IsStraight();
	const auto corner = [&](float x, float y, float u, float v) {
		const Vec2 exact = transform * Vec2(x, y), p = needsWholePixels ? glm::round(exact) : exact;
		return SDL_Vertex{{p.x, p.y}, bytes, {u, v}};
	};
	SDL_Vertex quad[] = {corner(left, top, uv.x, uv.y), corner(right, top, uv.Right(), uv.y),
						 corner(right, bottom, uv.Right(), uv.Bottom()), corner(left, bottom, uv.x, uv.Bottom())};

	const Vec2 size = SizeOf(quad);
	const bool isLarge = transform.IsStraight() && size.x * size.y >= LargePixels;
	const bool skipsSmoothing =
		isLarge && !isPlainColor && !_clips.empty() && IsInFullDetail(_renderer) &&
		(SnapBackdrop(quad, region, _clips.front()) || IsVeil(size, region, color, _clips.front()));
	if (skipsSmoothing) {
		Flush();
		SetScaleMode(_renderer, region.texture, SDL_ScaleModeNearest);
	}
	Select(isLarge && isPlainColor ? nullptr : region.texture, blend);
	for (const int index : {0, 1, 2, 0, 2, 3})
		_indices.push_back(static_cast<int>(_corners.size()) + index);
	_corners.insert(_corners.end(), std::begin(quad), std::end(quad));
	if (skipsSmoothing) {
		Flush();
		SetScaleMode(_renderer, region.texture, SDL_ScaleModeLinear);
	}
}

void Painter::DrawInPieces(const Region &region, const Affine &transform, const Rect &area, const Color &color,
						   Blend blend, Vec2 pieces) {
	const Vec2 part = Vec2(1, 1) / pieces, size = Vec2(area.w, area.h) / pieces;
	for (float row = 0; row < pieces.y; ++row)
		for (float column = 0; column < pieces.x; ++column)
			DrawPart(region, {column * part.x, row * part.y, part.x, part.y}, transform,
					 {area.x + column * size.x, area.y + row * size.y, size.x, size.y}, color, blend);
}

void Painter::DrawPart(const Region &region, const Rect &part, const Affine &transform, const Rect &area,
					   const Color &color, Blend blend) {
	const Rect seen = part.CutTo(region.inner);
	if (seen.w <= 0 || seen.h <= 0 || part.w <= 0 || part.h <= 0)
		return;
	const Vec2 scale = Vec2(area.w, area.h) / Vec2(part.w, part.h);
	const Rect target{area.x + (seen.x - part.x) * scale.x, area.y + (seen.y - part.y) * scale.y, seen.w * scale.x,
					  seen.h * scale.y};
	Region cut = region;
	cut.uv = {region.uv.x + (seen.x - region.inner.x) / region.inner.w * region.uv.w,
			  region.uv.y + (seen.y - region.inner.y) / region.inner.h * region.uv.h,
			  seen.w / region.inner.w * region.uv.w, seen.h / region.inner.h * region.uv.h};
	cut.inner = {0, 0, 1, 1};
	if (_isSoftware && transform.IsStraight())
		Draw(cut, {}, OnWholePixels(transform, target, part.w < 1, part.h < 1), color, blend);
	else
		Draw(cut, transform, target, color, blend);
}

void Painter::DrawTriangles(SDL_Texture *texture, std::span<const SDL_Vertex> corners, Blend blend) {
	if (isIdle)
		return;
	Select(texture, blend);
	for (const SDL_Vertex &corner : corners) {
		_indices.push_back(static_cast<int>(_corners.size()));
		_corners.push_back(corner);
	}
}

void Painter::PushClip(const Rect &area) {
	Flush();
	_clips.push_back(_clips.empty() ? area : area.CutTo(_clips.back()));
	ApplyClip();
}

void Painter::PopClip() {
	Flush();
	_clips.pop_back();
	ApplyClip();
}

void Painter::ApplyClip() {
	if (_clips.empty()) {
		SDL_RenderSetClipRect(_renderer, nullptr);
		return;
	}
	const Rect &clip = _clips.back();
	const int left = static_cast<int>(std::floor(clip.x)), top = static_cast<int>(std::floor(clip.y));
	const SDL_Rect area{left, top, static_cast<int>(std::ceil(clip.Right())) - left,
						static_cast<int>(std::ceil(clip.Bottom())) - top};
	SDL_RenderSetClipRect(_renderer, &area);
}

void Painter::Select(SDL_Texture *texture, Blend blend) {
	if (texture == _texture && blend == _blend)
		return;
	Flush();
	_texture = texture;
	_blend = blend;
}

void Painter::Flush() {
	if (_indices.empty())
		return;
	const SDL_BlendMode mode = _blend == Blend::Add ? SDL_BLENDMODE_ADD : SDL_BLENDMODE_BLEND;
	if (_texture)
		SDL_SetTextureBlendMode(_texture, mode);
	else
		SDL_SetRenderDrawBlendMode(_renderer, mode);
	SDL_RenderGeometry(_renderer, _texture, _corners.data(), static_cast<int>(_corners.size()), _indices.data(),
					   static_cast<int>(_indices.size()));
	++_drawCalls;
	_corners.clear();
	_indices.clear();
}

}
