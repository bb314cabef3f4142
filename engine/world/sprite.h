#pragma once

#include "engine/core/text_tree.h"
#include "engine/graphics/pictures.h"
#include "engine/world/drawable.h"

namespace engine {

// A picture in the world. 100 of its own units are one of the world's unless a size is given.
class Sprite final : public Drawable {
public:
	static constexpr float UnitsPerWorldUnit = 100;

	Vec2 size{0, 0};		// in world units
	Vec2 pivot{0.5f, 0.5f}; // the point that stands on the node, from the picture's upper left
	Blend blend = Blend::Normal;
	Vec2 offset{0, 0};		 // shares by which the picture is shifted to the left and down; it comes back in opposite
	Color cover{1, 1, 1, 0}; // lies over the picture, as strongly as it is opaque; not over a nine slice

	void SetPicture(std::string_view name);
	void SetPicture(const Picture &picture);
	const Picture *GetPicture() const { return _picture; }
	Rect Bounds() const; // the upright rectangle round it, in the world

	void Load(const TextLine &line);
	void Draw(Canvas &canvas, const DrawState &state) override;

private:
	void DrawShifted(Canvas &canvas, const Rect &area, const DrawState &state) const;

	const Picture *_picture = nullptr;
};

}
