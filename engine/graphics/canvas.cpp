#include "engine/graphics/canvas.h"

#include <algorithm>
#include <bit>
#include <cmath>
#include <numbers>

namespace engine {
namespace {

constexpr size_t PagesToKeep = 6;

int WholePixels(float size) {
	return std::max(1, static_cast<int>(std::lround(size)));
}

// What is soft has the same few pixels in many sizes.
int SideOf(const Picture &picture, float size) {
	const int side = std::min(WholePixels(size), Atlas::MostSide);
	if (picture.enoughPixels == 0)
		return side;
	return std::min(static_cast<int>(std::bit_ceil(static_cast<unsigned>(side))), picture.enoughPixels);
}

}

Canvas::Canvas(SDL_Renderer *renderer, Pictures &pictures, Font &font)
	: _painter(renderer), _atlas(renderer), _pictures(pictures), _font(font) {
	_font.ForgetPixels();
}

// Scales of its own count in steps of two, so that a picture that grows or shrinks is made into pixels only now and
// then.
float Canvas::OwnScale(const Affine &transform) const {
	const float own = transform.MeanScale() / _scale.seen;
	return std::exp2(std::round(std::log2(std::clamp(own, 0.125f, 4.0f))));
}

const Region *Canvas::FindPixels(Raster raster, Vec2 size, float ownScale) const {
	const Region *region = nullptr;
	do { // what has shrunk is drawn with the pixels of its full size
		const Vec2 pixels = size * (_scale.made * ownScale);
		raster.width = SideOf(*raster.picture, pixels.x);
		raster.height = SideOf(*raster.picture, pixels.y);
		region = _rasters.Find(raster);
		ownScale *= 2;
	} while (!region && ownScale <= 1);
	return region || !takesAnySize ? region : _rasters.FindInAnySize(raster);
}

Region Canvas::Pixels(const Picture &picture, int part, Vec2 size, const DrawState &state, PixelLook look) {
	const float scale = OwnScale(state.transform);
	const Vec2 pixels = size * (_scale.made * scale);
	const Raster raster{&picture, part, look, SideOf(picture, pixels.x), SideOf(picture, pixels.y)};
	const Region *region = FindPixels(raster, size, scale);
	if (!region && _isTrial && !IsWorthMakingNow(raster)) {
		_missing.push_back(raster);
		_painter.isIdle = true;
		return {};
	}
	if (!region) {
		_rasters.Make({&raster, 1});
		region = _rasters.Find(raster);
	}
	_atlas.Use(*region);
	return *region;
}

bool Canvas::IsWorthMakingNow(const Raster &raster) {
	constexpr int fewPixels = 128 * 128; // of a frame: they take less time than to draw all of it again
	return !_painter.isIdle && (_madeInTrial += raster.width * raster.height) <= fewPixels;
}

Region Canvas::PixelsOf(const Picture &picture, Vec2 size, const DrawState &state) {
	return Pixels(picture, Raster::Whole, size, state, state.isGrey ? PixelLook::Grey : PixelLook::Own);
}

void Canvas::DrawPixels(const Picture &picture, int part, const Rect &area, const DrawState &state, Blend blend) {
	const Vec2 size(area.w, area.h);
	if (state.cover.a < 1) // its rims would shine through
		_painter.Draw(Pixels(picture, part, size, state, state.isGrey ? PixelLook::Grey : PixelLook::Own),
					  state.transform, area, state.tint, blend);
	if (state.cover.a > 0)
		_painter.Draw(Pixels(picture, part, size, state, PixelLook::White), state.transform, area,
					  state.cover.WithAlpha(state.cover.a * state.tint.a));
}

void Canvas::DrawPicture(const Picture &picture, const Rect &area, const DrawState &state, Blend blend) {
	if (picture.slice.IsEmpty())
		DrawPixels(picture, Raster::Whole, area, state, blend);
	else
		DrawSliced(picture, area, state, 1, blend);
}

void Canvas::DrawPicturePart(const Picture &picture, int part, const Rect &area, const DrawState &state) {
	DrawPixels(picture, part, area, state, Blend::Normal);
}

void Canvas::DrawPictureCut(const Picture &picture, const Rect &shown, const Rect &area, const DrawState &state,
							Blend blend) {
	const Rect target{area.x + shown.x * area.w, area.y + shown.y * area.h, shown.w * area.w, shown.h * area.h};
	_painter.DrawPart(PixelsOf(picture, {area.w, area.h}, state), shown, state.transform, target, state.tint, blend);
}

void Canvas::DrawSliced(const Picture &picture, const Rect &area, const DrawState &state, float unit, Blend blend) {
	const Region region = PixelsOf(picture, picture.size * unit, state);
	const Margins &m = picture.slice;
	// Where there is less room than the margins need, they shrink together.
	const float fit =
		std::min({unit, area.w / std::max(1.0f, m.left + m.right), area.h / std::max(1.0f, m.top + m.bottom)});
	const float columns[] = {0, m.left, picture.size.x - m.right, picture.size.x};
	const float rows[] = {0, m.top, picture.size.y - m.bottom, picture.size.y};
	const float xs[] = {area.x, area.x + m.left * fit, area.Right() - m.right * fit, area.Right()};
	const float ys[] = {area.y, area.y + m.top * fit, area.Bottom() - m.bottom * fit, area.Bottom()};
	for (int row = 0; row < 3; ++row)
		for (int column = 0; column < 3; ++column) {
			const Rect part{columns[column] / picture.size.x, rows[row] / picture.size.y,
							(columns[column + 1] - columns[column]) / picture.size.x,
							(rows[row + 1] - rows[row]) / picture.size.y};
			const Rect target{xs[column], ys[row], xs[column + 1] - xs[column], ys[row + 1] - ys[row]};
			if (target.w > 0 && target.h > 0)
				_painter.DrawPart(region, part, state.transform, target, state.tint, blend);
		}
}

void Canvas::FillRect(const Rect &area, const Color &color, const DrawState &state, Blend blend) {
	_painter.Draw(_atlas.White(), state.transform, area, color * state.tint, blend);
}

void Canvas::FillAround(const Rect &area, const Rect &hole, float round, const Color &color, const DrawState &state) {
	const Rect open = hole.CutTo(area);
	if (open.w <= 0 || open.h <= 0) {
		FillRect(area, color, state);
		return;
	}
	FillRect({area.x, area.y, area.w, open.y - area.y}, color, state);
	FillRect({area.x, open.Bottom(), area.w, area.Bottom() - open.Bottom()}, color, state);
	FillRect({area.x, open.y, open.x - area.x, open.h}, color, state);
	FillRect({open.Right(), open.y, area.Right() - open.Right(), open.h}, color, state);

	// Each corner is a fan between the hole's arc and its square corner, with a soft rim of one pixel inside.
	const Region white = _atlas.White();
	const float radius = std::min({round, open.w / 2, open.h / 2}), soft = 1 / state.transform.MeanScale();
	const SDL_Color full = ToBytes(color * state.tint), clear = ToBytes((color * state.tint).WithAlpha(0));
	const auto vertex = [&](Vec2 point, const SDL_Color &tint) {
		const Vec2 pixel = state.transform * point;
		return SDL_Vertex{{pixel.x, pixel.y}, tint, {white.uv.x, white.uv.y}};
	};
	for (const Vec2 side : {Vec2(0, 0), Vec2(1, 0), Vec2(1, 1), Vec2(0, 1)}) {
		const Vec2 outwards = side * 2.0f - 1.0f;
		const Vec2 corner = Vec2(open.x, open.y) + side * Vec2(open.w, open.h), middle = corner - outwards * radius;
		constexpr int steps = 12;
		const auto at = [&](int step, float distance) {
			const float angle = std::numbers::pi_v<float> / 2 * static_cast<float>(step) / steps;
			return middle + outwards * Vec2(std::cos(angle), std::sin(angle)) * distance;
		};
		for (int i = 0; i < steps; ++i) {
			const SDL_Vertex a = vertex(at(i, radius), full), b = vertex(at(i + 1, radius), full);
			const SDL_Vertex c = vertex(at(i, radius - soft), clear), d = vertex(at(i + 1, radius - soft), clear);
			const SDL_Vertex triangles[] = {vertex(corner, full), a, b, a, b, c, b, c, d};
			_painter.DrawTriangles(white.texture, triangles);
		}
	}
}

void Canvas::DrawGlyph(char32_t character, float size, float outline, Vec2 pen, const Color &top, const Color &bottom,
					   const DrawState &state) {
	const float scale = _scale.made * OwnScale(state.transform);
	const int pixelSize = WholePixels(size * scale);
	const Font::Glyph &glyph = _font.Pixels(_atlas, character, pixelSize, outline * scale);
	if (!glyph.region.texture)
		return;
	const float toUnits = size / static_cast<float>(pixelSize);
	const Rect area{pen.x + glyph.offset.x * toUnits, pen.y + glyph.offset.y * toUnits, glyph.size.x * toUnits,
					glyph.size.y * toUnits};
	Affine transform = state.transform;
	if (transform.IsStraight()) // whole pixels keep horizontal strokes sharp
		transform.y += std::round(transform.y + transform.d * area.y) - (transform.y + transform.d * area.y);
	if (top == bottom) {
		_painter.Draw(glyph.region, transform, area, top * state.tint);
		return;
	}
	// Two colours run down the letter's height, in bands that are fine enough for text.
	constexpr int Bands = 6;
	for (int i = 0; i < Bands; ++i) {
		const Rect part{0, static_cast<float>(i) / Bands, 1, 1.0f / Bands};
		const Rect band{area.x, area.y + part.y * area.h, area.w, part.h * area.h};
		const float height = std::clamp((band.y + band.h / 2 - (pen.y - size * 0.75f)) / (size * 0.8f), 0.0f, 1.0f);
		_painter.DrawPart(glyph.region, part, transform, band, Mix(top, bottom, height) * state.tint);
	}
}

void Canvas::BeginTrial(bool isUnseen) {
	_isTrial = true;
	_madeInTrial = 0;
	_painter.isIdle = isUnseen;
}

bool Canvas::MakeMissing() {
	_isTrial = _painter.isIdle = false;
	if (_missing.empty())
		return false;
	_rasters.Make(std::exchange(_missing, {}));
	return true;
}

void Canvas::TidyPixels() {
	_atlas.BeginFrame();
	if (_atlas.GiveUpLostPages()) {
		_rasters.Forget(nullptr);
		_font.ForgetPixels(nullptr);
	}
	if (_atlas.PageCount() <= PagesToKeep)
		return;
	if (const Texture page = _atlas.TakeIdlePage()) {
		_rasters.Forget(page.get());
		_font.ForgetPixels(page.get());
	}
}

void Canvas::ForgetPixels() {
	_rasters.Forget();
	_font.ForgetPixels();
	_atlas.Clear();
}

}
