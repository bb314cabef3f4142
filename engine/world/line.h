#pragma once

#include <vector>

#include "engine/graphics/ribbon.h"
#include "engine/world/drawable.h"

namespace engine {

class Palette;
class Pictures;

// What a line is made of: ribbons on top of each other, such as a wide glow and a thin white core. Content files write
//
//	strand line-soft width=0.9 color=flame,flame/0 scroll=2 flicker=0.2 light
struct Strands {
	struct Strand {
		RibbonStyle style;
		float scroll = 0;  // world units a second in which the picture flows along
		float flicker = 0; // by what share the width trembles
	};
	std::vector<Strand> list;

	void Load(const TextLine &parent, const Palette &palette, Pictures &pictures);
	void Draw(Canvas &canvas, std::span<const Vec2> points, double now, float width, const DrawState &state) const;
};

// A line through any number of points, in its node's own space: an aim line, a laser, a chain.
class Line final : public Drawable {
public:
	std::vector<Vec2> points;
	float width = 1; // how wide its strands are, in their written widths
	Strands strands;

	void SetPoint(size_t index, Vec2 place); // there are as many as the highest index needs

	void Load(const TextLine &line); // line points=0,0;0,4 order=2,5, with strands below it
	void Draw(Canvas &canvas, const DrawState &state) override;
};

// Lightning from one point to another, in its node's own space. It strikes whenever its node is switched on.
class LightningBolt final : public Drawable {
public:
	Vec2 from{0, 0}, to{0, 4};
	float duration = 0.4f;	  // seconds
	float jaggedness = 0.22f; // how far it strays, in parts of its length
	Strands strands;

	void Strike();

	void Load(const TextLine &line); // bolt to=0,4 duration=0.4 order=2,5, with strands below it
	void OnEnabled() override { Strike(); }
	void OnFrame() override;
	void Draw(Canvas &canvas, const DrawState &state) override;

private:
	void FindWay();

	std::vector<Vec2> _way, _branch;
	float _age = 0, _sinceShape = 0;
};

}
