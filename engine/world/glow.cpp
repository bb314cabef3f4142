/*
 * Draws a picture as added light whose size and strength swing with the clock.
 */
#include "engine/world/glow.h"

#include <cmath>

#include "engine/app/engine.h"

namespace engine {

void Glow::Load(const TextLine &line) {
	size = line.Pair("size", size);
	flicker = line.Number("flicker", flicker);
	tint = GetEngine().palette.Get(line, "color");
	LoadOrder(line);
	_picture = GetEngine().pictures.Find("effect-light");
	_phase = GetEngine().visualRandom.Real(0, 100);
}

void Glow::Draw(Canvas &canvas, const DrawState &state) {
	if (!_picture)
		return;
	const double time = GetEngine().clock.Now(TimeKind::Scaled) + _phase;
	// The weights add up to 1, so the breath stays between -1 and 1. A flicker of 0.06 then gives
	// sizes from 0.94 to 1.06 and an alpha from 0.88 to 1 of the tint's own.
	const auto breath =
		static_cast<float>(std::sin(time * 7) * 0.5 + std::sin(time * 11.3) * 0.3 + std::sin(time * 2.1) * 0.2);
	const Vec2 now = size * (1 + flicker * breath);
	DrawState own = state;
	own.tint.a *= 1 + flicker * breath - flicker;
	// The pixels are those of its size at rest: new ones for every breath would flood the atlas.
	canvas.GetPainter().Draw(canvas.PixelsOf(*_picture, size, own), own.transform,
							 {-now.x / 2, -now.y / 2, now.x, now.y}, own.tint, Blend::Add);
}

}
