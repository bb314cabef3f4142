/*
 * Sets balls flying among walls and boxed monsters. The filler places walls, monsters and balls
 * once; after that each ball moves itself in the fixed step by casting rays at the box colliders.
 * A ball has no collider, so balls pass through one another.
 */
#include "tests/gallery/page.h"

#include "engine/physics/collider.h"
#include "engine/world/figure.h"
#include "engine/world/particles.h"
#include "engine/world/sprite.h"

#include <glm/geometric.hpp>

#include <cmath>

namespace gallery {

using namespace engine;

namespace {

constexpr int BallCount = 300;
constexpr float BallSpeed = 12, BallSize = 0.5f, BoxSize = 1.9f;

// Flies by rays, from surface to surface, as the balls of a battle do.
class Ball final : public Component {
public:
	explicit Ball(Vec2 direction) : _direction(direction) {}

	void OnFixedStep() override {
		Vec2 place = GetNode().LocalPosition();
		float way = BallSpeed * static_cast<float>(Clock::FixedStep);
		// `way` is the distance left in this step, and a hit spends part of it. With 0.2 left and
		// a wall 0.05 ahead, the ball turns at the wall and flies the other 0.15, so it can't skip
		// through a thin box.
		while (const Hit hit = GetEngine().physics.CastRay(place, _direction, way)) {
			place = hit.point;
			way -= hit.distance;
			_direction = glm::reflect(_direction, hit.normal);
			Strike(hit);
		}
		GetNode().SetLocalPosition(place + _direction * way);
		GetNode().SetUp(_direction);
	}

private:
	void Strike(const Hit &hit) const {
		auto *figure = hit.collider->GetNode().Get<Figure>();
		// Walls have no figure. A busy one is passed over, so a crowd of balls doesn't restart its
		// clip with each hit.
		if (!figure || figure->IsBusy())
			return;
		figure->PlayOnce("hit");
		figure->Flash({1, 1, 1, 0.5f}, 0.08f);
		Particles::PlayAt(GetEngine().world, "dust", hit.point, {3, 0});
	}

	Vec2 _direction;
};

Node &AddBox(Engine &engine, Vec2 place, Vec2 size) {
	Node &node = engine.world.Add("Box");
	node.SetLocalPosition(place);
	node.Add<BoxCollider>().SetSize(size);
	return node;
}

void AddMonster(Engine &engine, Vec2 place, std::string_view picture) {
	Node &node = AddBox(engine, place, Vec2(BoxSize));
	auto &box = node.Add<Sprite>();
	box.size = Vec2(BoxSize);
	box.SetPicture("panel-inset");
	auto &figure = node.Add<Figure>();
	figure.drawOrder = {1, 0};
	figure.size = Vec2(BoxSize);
	figure.SetPicture(picture);
}

}

void FillBalls(Engine &engine, const std::string &) {
	const Rect field = SetStage(engine);
	for (const float side : {-1.0f, 1.0f}) {
		// Walls are one unit thick and stand half a unit outside: for a width of 15.5 the centre
		// is at 8.25 and the inner face at 7.75. The extra length closes the corners.
		AddBox(engine, {side * (field.w + 1) / 2, 0}, {1, field.h + 2});
		AddBox(engine, {0, side * (field.h + 1) / 2}, {field.w + 2, 1});
	}
	constexpr std::array monsters{"monster-sootling", "monster-kegling", "monster-inkblot", "monster-pailface"};
	// Odd rows hold three monsters, shifted by half a column: row 0 begins at x = -5.7, row 1 at
	// -3.8.
	for (int row = 0; row < 6; ++row)
		for (int column = 0; column < 4 - row % 2; ++column)
			AddMonster(engine, Vec2(column * 3.8 + row % 2 * 1.9 - 5.7, row * 3.6 - 7), monsters[(row + column) % 4]);

	constexpr std::array balls{"ball-spark", "ball-fire", "ball-frost", "ball-storm", "ball-thorn"};
	for (int i = 0; i < BallCount; ++i) {
		Node &node = engine.world.Add("Ball");
		node.SetLocalPosition({0, field.y + 1});
		// Radians, kept 0.2 away from level on both sides, so all balls start upwards. The
		// direction has length 1, which lets `way` count world units.
		const float angle = engine.random.Real(0.2f, 2.94f);
		node.Add<Ball>(Vec2(std::cos(angle), std::sin(angle)));
		auto &sprite = node.Add<Sprite>();
		sprite.drawOrder = {2, 0};
		sprite.size = Vec2(BallSize);
		sprite.SetPicture(balls[i % balls.size()]);
	}
}

}
