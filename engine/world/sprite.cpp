#include "engine/world/sprite.h"

#include "engine/app/engine.h"

namespace engine {

void Sprite::SetPicture(std::string_view name) {
	Pictures &pictures = GetEngine().pictures;
	const Picture *picture = pictures.Find(name);
	SetPicture(picture ? *picture : pictures.Missing());
}

void Sprite::SetPicture(const Picture &picture) {
	_picture = &picture;
	if (size.x == 0)
		size = picture.size / UnitsPerWorldUnit;
}

// sprite monster-sootling size=1.95 pivot=0.5,1 order=2,10 tint=rose light
void Sprite::Load(const TextLine &line) {
	SetPicture(GetEngine().pictures.Get(line.Word(1), line));
	if (line.Find("w")) // the height follows
		size *= line.Number("w") / size.x;
	size = line.Pair("size", size);
	pivot = line.Pair("pivot", pivot);
	tint = GetEngine().palette.Get(line, "tint");
	blend = line.Flag("light") ? Blend::Add : Blend::Normal;
	LoadOrder(line);
}

Rect Sprite::Bounds() const {
	return Around(GetNode().WorldTransform(), {-pivot.x * size.x, (pivot.y - 1) * size.y, size.x, size.y});
}

void Sprite::Draw(Canvas &canvas, const DrawState &state) {
	if (!_picture)
		return;
	const Rect area{-pivot.x * size.x, -pivot.y * size.y, size.x, size.y};
	DrawState downwards = state.Under(Affine::Scale(1, -1)); // as pictures run
	downwards.cover = cover;
	if (_picture->slice.IsEmpty())
		canvas.DrawPicture(*_picture, area, downwards, blend);
	else
		canvas.DrawSliced(*_picture, area, downwards, 1 / UnitsPerWorldUnit, blend);
}

}
