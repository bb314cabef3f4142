#include "engine/world/reflection.h"
#include "engine/world/sprite.h"
#include "tests/gallery/page.h"

namespace gallery {

using namespace engine;

// A quay at night: everything on it lies in the water once more.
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
