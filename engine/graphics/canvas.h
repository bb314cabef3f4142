#pragma once

#include "engine/graphics/font.h"
#include "engine/graphics/painter.h"
#include "engine/graphics/pictures.h"
#include "engine/graphics/rasters.h"

namespace engine {

// How one thing is drawn: where, how strongly, in which tint.
struct DrawState {
	Affine transform; // to pixels
	Color tint;
	bool isGrey = false;
	Color cover{1, 1, 1, 0}; // lies over pictures, as strongly as it is opaque

	DrawState Under(const Affine &local) const { return {transform * local, tint, isGrey, cover}; }
};

// How many pixels a unit has, of the UI root or of the camera's world, when nothing is scaled by itself: on the screen,
// and in the pixels that are made. While the first changes in every frame, the second stays and they are stretched.
struct PixelScale {
	float seen = 1, made = 1;

	PixelScale operator*(const PixelScale &inner) const { return {seen * inner.seen, made * inner.made}; }
};

// Draws pictures, shapes and text in a picture's own units. It chooses the size in which each is made into pixels, so
// that things are crisp at every window size and a growing window doesn't make new pixels in every frame.
class Canvas {
public:
	Canvas(SDL_Renderer *renderer, Pictures &pictures, Font &font);

	void SetPixelScale(const PixelScale &scale) { _scale = scale; }
	const PixelScale &GetPixelScale() const { return _scale; }
	bool takesAnySize = false; // a picture that has pixels of another size is drawn with these

	void DrawPicture(const Picture &picture, const Rect &area, const DrawState &state, Blend blend = Blend::Normal);
	// `unit` is the length of one of the picture's own units: margins of nine slices keep that size.
	void DrawSliced(const Picture &picture, const Rect &area, const DrawState &state, float unit = 1,
					Blend blend = Blend::Normal);
	void DrawPicturePart(const Picture &picture, int part, const Rect &area, const DrawState &state);
	// Only the share `shown` (0 to 1 in both directions) of the picture, in its share of the area.
	void DrawPictureCut(const Picture &picture, const Rect &shown, const Rect &area, const DrawState &state,
						Blend blend = Blend::Normal);
	void FillRect(const Rect &area, const Color &color, const DrawState &state, Blend blend = Blend::Normal);
	// Fills the area except for a hole with round corners.
	void FillAround(const Rect &area, const Rect &hole, float round, const Color &color, const DrawState &state);
	void DrawGlyph(char32_t character, float size, float outline, Vec2 pen, const Color &top, const Color &bottom,
				   const DrawState &state);

	// The picture's pixels for drawing it many times in about this size, as particles and lines do by themselves.
	Region PixelsOf(const Picture &picture, Vec2 size, const DrawState &state);

	// A few small pictures that lack pixels get them on the spot. From the first other one on nothing more is drawn:
	// MakeMissing then makes all at once, and answers whether there were any, so that everything must be drawn again.
	void BeginTrial(bool isUnseen = false);
	bool MakeMissing();

	void TidyPixels();	 // once a frame: when there are many, frees those that haven't been used for a while
	void ForgetPixels(); // all of them

	size_t MadeCount() const { return _rasters.MadeCount(); } // of pictures, so far: a steady scene makes none

	Atlas &GetAtlas() { return _atlas; }
	Painter &GetPainter() { return _painter; }
	Pictures &GetPictures() { return _pictures; }
	Font &GetFont() { return _font; }

private:
	float OwnScale(const Affine &transform) const;
	const Region *FindPixels(Raster raster, Vec2 size, float ownScale) const;
	Region Pixels(const Picture &picture, int part, Vec2 size, const DrawState &state, PixelLook look);
	bool IsWorthMakingNow(const Raster &raster);
	void DrawPixels(const Picture &picture, int part, const Rect &area, const DrawState &state, Blend blend);

	Painter _painter;
	Atlas _atlas;
	Rasters _rasters{_atlas};
	Pictures &_pictures;
	Font &_font;
	PixelScale _scale;
	std::vector<Raster> _missing;
	bool _isTrial = false;
	int _madeInTrial = 0; // pixels
};

}
