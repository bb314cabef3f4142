#include "engine/world/water.h"
#include "engine/core/bezier_utils.h"
#include "engine/world/line.h"
#include "engine/world/reflection.h"
#include "engine/world/sprite.h"
#include "tests/gallery/page.h"

namespace gallery {

using namespace engine;

namespace {

constexpr const char *Waves = "water wave-opacity=0.2 wave-speed=0.3 foam-amount=14 order=1,1";

// A chain of lights along a curve.
void HangGarland(Engine &engine, const std::vector<Vec2> &curve) {
	auto &garland = engine.world.Add("Garland").Add<Line>();
	garland.Load(ParseTextTree("line order=2,0\n\tstrand line-dots width=0.2 color=amber,amber", "water").children[0]);
	garland.points = BezierUtils::GetBezierList(curve, 32);
	garland.points.insert(garland.points.begin(), curve.front());
}

}

// A quay at night: everything on it lies in the water once more, and garlands hang above it.
void FillWater(Engine &engine, const std::string &) {
	const Rect seen = SetStage(engine, 9.5f);
	Node &water = engine.world.Add("Water");
	water.SetLocalPosition({0, seen.y / 2});
	auto &surface = water.Add<Sprite>();
	surface.size = {seen.w, -seen.y};
	ShapeStyle dark;
	dark.fill = Color::FromHex(0x352B6B);
	dark.fill2 = Color::FromHex(0x17112E);
	surface.SetPicture(engine.pictures.Shape(dark));
	water.Add<Water>().Load(ParseTextTree(Waves, "water").children[0]);
	const float left = seen.x, right = seen.Right();
	HangGarland(engine, {{left, 7.5f}, {right, 7.2f}});
	HangGarland(engine, {{left, 6.8f}, {0, 5}, {right, 6.8f}});
	HangGarland(engine, {{left, 5.2f}, {-2, 2.5f}, {2, 6.5f}, {right, 4.5f}});
	float x = seen.x;
	for (const char *picture : {"hub-lamp-post", "hub-shop", "hero-wick", "city-lantern"}) {
		Node &node = engine.world.Add(picture);
		auto &sprite = node.Add<Sprite>();
		sprite.drawOrder = {2, 0};
		sprite.pivot = {0.5f, 1};
		sprite.SetPicture(picture);
		node.SetLocalPosition({x + sprite.size.x / 2, 0});
		x += sprite.size.x + 0.5f;
		node.Add<Reflection>().drawOrder = {1, 0};
	}
}

}
