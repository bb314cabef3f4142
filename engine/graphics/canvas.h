#pragma once

#include "engine/graphics/font.h"
#include "engine/graphics/painter.h"
#include "engine/graphics/pictures.h"

namespace engine {

// How one thing is drawn: where, how strongly, in which tint.
struct DrawState {
	Affine transform; // to pixels
	Color tint;
	bool isGrey = false;
	Color cover{1, 1, 1, 0}; // lies over pictures, as strongly as it is opaque

	DrawState Under(const Affine &local) const { return {transform * local, tint, isGrey, cover}; }
};

// Draws pictures, shapes and text in a picture's own units. It chooses the size in which each is made into pixels, so
// that things are crisp at every window size and a growing window doesn't make new pixels in every frame.
class Canvas {
public:
	Canvas(SDL_Renderer *renderer, Pictures &pictures, Font &font);

	// Pixels a unit has when nothing is scaled by itself: of the UI root or of the camera.
	void SetPixelScale(float scale) { _pixelScale = scale; }
	float PixelScale() const { return _pixelScale; }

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

	// Frees all pixels when they have grown too many, or the window has a new size.
	void TidyPixels(bool all = false);

	Painter &GetPainter() { return _painter; }
	Pictures &GetPictures() { return _pictures; }
	Font &GetFont() { return _font; }

private:
	float ScaleFor(const Affine &transform) const;
	void DrawPixels(const Picture &picture, int part, const Rect &area, const DrawState &state, Blend blend);
	Painter _painter;
	Atlas _atlas;
	Pictures &_pictures;
	Font &_font;
	float _pixelScale = 1;
};

}
