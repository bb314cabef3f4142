/*
 * Draws a picture about its node's place and measures the room it takes. An offset comes before
 * all else in drawing and cuts the picture into parts; without one, a picture that has a slice is
 * drawn sliced and any other whole.
 */
#include "engine/world/sprite.h"

#include <glm/common.hpp>

#include "engine/app/engine.h"

namespace engine {

void Sprite::SetPicture(std::string_view name) {
	Pictures &pictures = GetEngine().pictures;
	const Picture *picture = pictures.Find(name);
	SetPicture(picture ? *picture : pictures.Missing());
}

void Sprite::SetPicture(const Picture &picture) {
	_picture = &picture;
	// A size that is already set outlives a change of picture.
	if (size.x == 0)
		size = picture.size / UnitsPerWorldUnit;
}

// sprite monster-sootling size=1.95 pivot=0.5,1 order=2,10 tint=rose light
void Sprite::Load(const TextLine &line) {
	SetPicture(GetEngine().pictures.Get(line.Word(1), line));
	// Needs the size that SetPicture has just filled in: 2 by 1 with w=3 is multiplied by 1.5 and
	// becomes 3 by 1.5.
	if (line.Find("w")) // the height follows
		size *= line.Number("w") / size.x;
	size = line.Pair("size", size);
	pivot = line.Pair("pivot", pivot);
	tint = GetEngine().palette.Get(line, "tint");
	blend = line.Flag("light") ? Blend::Add : Blend::Normal;
	LoadOrder(line);
}

Rect Sprite::Bounds() const {
	// Here y runs up, so the rectangle starts at its lower edge; a pivot of 0.5,1 puts that edge
	// on the node.
	return Around(GetNode().WorldTransform(), {-pivot.x * size.x, (pivot.y - 1) * size.y, size.x, size.y});
}

void Sprite::Draw(Canvas &canvas, const DrawState &state) {
	if (!_picture)
		return;
	const Rect area{-pivot.x * size.x, -pivot.y * size.y, size.x, size.y};
	DrawState downwards = state.Under(Affine::Scale(1, -1)); // as pictures run
	downwards.cover = cover;
	if (offset != Vec2(0, 0))
		DrawShifted(canvas, area, downwards);
	else if (_picture->slice.IsEmpty())
		canvas.DrawPicture(*_picture, area, downwards, blend);
	else
		canvas.DrawSliced(*_picture, area, downwards, 1 / UnitsPerWorldUnit, blend);
}

// In up to four parts, which meet where the picture's rims do.
void Sprite::DrawShifted(Canvas &canvas, const Rect &area, const DrawState &state) const {
	// An offset of 0.25,0 gives two parts: the right 0.75 of the picture, begun 0.25 widths
	// further left, and its left 0.25, begun 0.75 widths further right. The other two have no
	// height and are skipped.
	const Vec2 cut = glm::fract(offset * Vec2(1, -1));
	for (const Vec2 part : {Vec2(0, 0), Vec2(1, 0), Vec2(0, 1), Vec2(1, 1)}) {
		const Vec2 from = cut * (1.0f - part), size = glm::mix(1.0f - cut, cut, part);
		const Vec2 place = Vec2(area.x, area.y) + (part - cut) * Vec2(area.w, area.h);
		if (size.x > 0 && size.y > 0)
			canvas.DrawPictureCut(*_picture, {from.x, from.y, size.x, size.y}, {place.x, place.y, area.w, area.h},
								  state, blend);
	}
}

}
