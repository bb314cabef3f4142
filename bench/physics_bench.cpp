#include "bench/support.h"
#include "engine/physics/collider.h"

#include <cmath>

#include <benchmark/benchmark.h>
#include <box2d/box2d.h>

using namespace engine;

namespace {

constexpr int Wall = 1, Monster = 2, Ball = 3; // layers

// A crowded battlefield: four walls, 150 monsters in rows and 200 balls among them.
class Field {
public:
	Engine engine{Hidden()};
	std::vector<Node *> balls, monsters;

	Field() {
		engine.physics.layers.SetSeeing(Ball, Monster, false); // balls find monsters by rays
		engine.physics.layers.SetSeeing(Ball, Ball, false);
		for (const Rect &wall : {Rect{-5, 0, 1, 20}, {5, 0, 1, 20}, {0, 10, 11, 1}, {0, -10, 11, 1}})
			AddBox({wall.x, wall.y}, {wall.w, wall.h}, Wall);
		for (int i = 0; i < 150; ++i)
			monsters.push_back(&AddBox({i % 10 * 0.9f - 4, i / 10 * 1.1f - 7}, {0.7f, 0.7f}, Monster));
		for (int i = 0; i < 200; ++i) {
			balls.push_back(&Add(Anywhere(), Ball));
			balls.back()->Add<CircleCollider>().SetTrigger(true);
		}
	}

	Vec2 Anywhere() { return {engine.random.Real(-4, 4), engine.random.Real(-9, 9)}; }

private:
	Node &Add(Vec2 at, int layer) {
		Node &node = engine.world.Add("node");
		node.SetLayer(layer);
		node.SetLocalPosition(at);
		return node;
	}
	Node &AddBox(Vec2 at, Vec2 size, int layer) {
		Node &node = Add(at, layer);
		node.Add<BoxCollider>().SetSize(size);
		return node;
	}
};

// The same colliders in a world of the physics library alone.
class BareField {
public:
	explicit BareField(Field &field) {
		const auto add = [&](const Node &node, const b2Shape &shape) {
			b2BodyDef place;
			place.position = {node.WorldPosition().x, node.WorldPosition().y};
			b2FixtureDef fixture;
			fixture.shape = &shape;
			fixture.filter.categoryBits = static_cast<uint16_t>(1 << node.Layer());
			_world.CreateBody(&place)->CreateFixture(&fixture);
		};
		for (const auto &node : field.engine.world.Root().Children())
			if (const auto *box = node->Get<BoxCollider>()) {
				b2PolygonShape shape;
				shape.SetAsBox(box->Size().x / 2, box->Size().y / 2);
				add(*node, shape);
			} else if (const auto *circle = node->Get<CircleCollider>()) {
				b2CircleShape shape;
				shape.m_radius = circle->Radius();
				add(*node, shape);
			}
	}

	float Cast(Vec2 from, Vec2 direction, float length, LayerMask layers) const {
		struct Nearest : b2RayCastCallback {
			LayerMask layers;
			float fraction = 1;

			float ReportFixture(b2Fixture *fixture, const b2Vec2 &, const b2Vec2 &, float met) override {
				return fixture->GetFilterData().categoryBits & layers ? fraction = met : -1;
			}
		} nearest;
		nearest.layers = layers;
		const Vec2 to = from + direction * length;
		_world.RayCast(&nearest, {from.x, from.y}, {to.x, to.y});
		return nearest.fraction * length;
	}

private:
	b2World _world{{0, 0}};
};

}

// Rays through the engine against the same rays through the library alone, turn by turn, so that both see the same
// noise. The argument is their length in tenths: a ball's step, and an aim across the field.
static void CastRays(benchmark::State &state) {
	Field field;
	const BareField bare(field);
	const float length = static_cast<float>(state.range(0)) / 10;
	const LayerMask layers = Layers::MaskOf(Wall) | Layers::MaskOf(Monster);
	std::vector<std::pair<Vec2, Vec2>> rays;
	for (int i = 0; i < 1000; ++i) {
		const float angle = field.engine.random.Real(0, 6.28f);
		rays.emplace_back(field.Anywhere(), Vec2(std::cos(angle), std::sin(angle)));
	}
	std::vector<double> ratios;
	for (auto _ : state) {
		const double library = Seconds([&] {
			for (const auto &[from, direction] : rays)
				benchmark::DoNotOptimize(bare.Cast(from, direction, length, layers));
		});
		const double ours = Seconds([&] {
			for (const auto &[from, direction] : rays)
				benchmark::DoNotOptimize(field.engine.physics.CastRay(from, direction, length, layers));
		});
		ratios.push_back(ours / library);
	}
	state.counters["ratio"] = Median(ratios);
}
BENCHMARK(CastRays)->Arg(2)->Arg(100)->Unit(benchmark::kMicrosecond);

// One fixed step in which everything moves, contacts included.
static void MoveColliders(benchmark::State &state) {
	Field field;
	float way = 0.2f; // of a ball in one step; there and back
	for (auto _ : state) {
		for (Node *monster : field.monsters)
			monster->SetWorldPosition(monster->WorldPosition() - Vec2(0, way / 30));
		for (Node *ball : field.balls)
			ball->SetWorldPosition(ball->WorldPosition() + Vec2(way, way));
		way = -way;
		field.engine.physics.RunFixedStep();
	}
}
BENCHMARK(MoveColliders)->Unit(benchmark::kMicrosecond);
