#include "engine/app/engine.h"
#include "engine/core/files.h"
#include "engine/physics/collider.h"
#include "engine/physics/rigid_body.h"
#include "engine/world/tile_grid.h"
#include "tests/support/temporary_folder.h"

#include <cmath>
#include <functional>

#include <glm/geometric.hpp>
#include <gtest/gtest.h>

using namespace engine;

namespace {

EngineSettings Hidden() {
	EngineSettings settings;
	settings.screen.isVisible = false;
	settings.hasSound = false;
	settings.seed = 1;
	return settings;
}

// Writes down who begins and ceases to touch its node, and may do something about it.
class Witness : public Component {
public:
	std::string seen;
	Contact last;
	std::function<void(const Contact &)> answer;

	void OnContactBegan(const Contact &contact) override {
		seen += '+' + contact.other->GetNode().name;
		last = contact;
		if (answer)
			answer(contact);
	}
	void OnContactEnded(const Contact &contact) override { seen += '-' + contact.other->GetNode().name; }
};

class PhysicsTest : public testing::Test {
protected:
	BoxCollider &Box(std::string name, Vec2 at, Vec2 size) {
		Node &node = engine.world.Add(std::move(name));
		node.SetLocalPosition(at);
		auto &box = node.Add<BoxCollider>();
		box.SetSize(size);
		return box;
	}
	CircleCollider &Circle(std::string name, Vec2 at, float radius) {
		Node &node = engine.world.Add(std::move(name));
		node.SetLocalPosition(at);
		auto &circle = node.Add<CircleCollider>();
		circle.SetRadius(radius);
		return circle;
	}
	void Steps(int count) {
		for (int i = 0; i < count; ++i)
			engine.Step(Clock::FixedStep + 1e-9);
	}

	Engine engine{Hidden()};
	Physics &physics = engine.physics;
};

}

TEST_F(PhysicsTest, RayMeetsTheNearestColliderOfItsLayers) {
	physics.layers.SetNames({"Default", "Wall", "Enemy"});
	const LayerMask wall = physics.layers.Mask({"Wall"}), both = physics.layers.Mask({"Wall", "Enemy"});
	Box("far", {0, 9}, {4, 1}).GetNode().SetLayer(1);
	Circle("near", {0, 5}, 1).GetNode().SetLayer(2);
	Box("unseen", {0, 2}, {1, 1});

	const Hit hit = physics.CastRay({0, 0}, {0, 3}, 50, both); // the direction's length counts for nothing
	ASSERT_TRUE(hit);
	EXPECT_EQ(hit.collider->GetNode().name, "near");
	EXPECT_FLOAT_EQ(hit.distance, 4);
	EXPECT_FLOAT_EQ(hit.point.y, 4);
	EXPECT_FLOAT_EQ(hit.normal.y, -1);
	EXPECT_EQ(physics.CastRay({0, 0}, {0, 1}, 50, wall).collider->GetNode().name, "far");
	EXPECT_FALSE(physics.CastRay({0, 0}, {0, 1}, 3.9f, both));

	const Hits all = physics.CastRayThrough({0, 0}, {0, 1}, 50);
	ASSERT_EQ(all.size(), 3u);
	EXPECT_EQ(all[0].collider->GetNode().name, "unseen");
	EXPECT_EQ(all[2].collider->GetNode().name, "far");
}

TEST_F(PhysicsTest, RayPassesOverWhatItStartsOn) {
	Box("box", {0, 0}, {2, 2});
	Circle("circle", {5, 0}, 1);
	Box("wall", {0, 5}, {20, 1});
	const Vec2 up{0, 1};
	for (const Vec2 start : {Vec2(0, 0), Vec2(0.3f, -1), Vec2(-1, -1), Vec2(0, 1), Vec2(5, -1), Vec2(5.5f, 0.5f)})
		EXPECT_EQ(physics.CastRay(start, up, 50).collider->GetNode().name, "wall") << start.x << ' ' << start.y;
	// A way through everything goes on from each hit, however far away the ray began.
	for (float x = -1; x < 6; x += 0.01f) {
		const Vec2 far(x * 31 + 17, -80), direction = Vec2(x, 0) - far;
		const Hit hit = physics.CastRay(far, direction, 999);
		ASSERT_TRUE(hit);
		EXPECT_NE(physics.CastRay(hit.point, direction, 999).collider, hit.collider) << x;
	}
}

TEST_F(PhysicsTest, ReflectedBallNeverLeavesTheField) {
	Box("left", {-4, 0}, {1, 15});
	Box("right", {4, 0}, {1, 15});
	Box("top", {0, 7}, {9, 1});
	Box("bottom", {0, -7}, {9, 1});
	Circle("monster", {1, 3}, 0.8f);
	Box("crate", {-1.5f, 1}, {0.7f, 1.4f}).GetNode().SetLocalRotation(30);
	Vec2 ball(0, -5), direction(0.6f, 0.8f);
	for (int i = 0; i < 10000; ++i) {
		const Hit hit = physics.CastRay(ball, direction, 50);
		ASSERT_TRUE(hit) << "away after " << i << " casts";
		ball = hit.point;
		direction = glm::reflect(direction, hit.normal);
		ASSERT_TRUE(std::abs(ball.x) < 3.501f && std::abs(ball.y) < 6.501f) << i;
	}
}

TEST_F(PhysicsTest, QueriesFindWhatLiesThere) {
	Box("a", {0, 0}, {2, 2});
	Circle("b", {1.5f, 0}, 1);
	Box("c", {6, 1.3f}, {1, 1});
	Box("beside", {3, 3}, {1, 1});
	EXPECT_EQ(physics.FindAt({0.8f, 0}).size(), 2u);
	EXPECT_EQ(physics.FindAt({2.4f, 0.9f}).size(), 0u); // in the circle's surroundings only

	const Hits hits = physics.SweepBox({0, 0}, {1, 2}, {2, 0}, 10);
	ASSERT_EQ(hits.size(), 3u);
	EXPECT_EQ(hits[0].distance, 0); // it stood there
	EXPECT_EQ(hits[2].collider->GetNode().name, "c");
	EXPECT_NEAR(hits[2].distance, 5, 0.02f);
	EXPECT_NEAR(hits[2].normal.x, -1, 0.01f);
	EXPECT_EQ(physics.SweepBox({0, 0}, {1, 2}, {1, 0}, 4.9f).size(), 2u);
}

TEST_F(PhysicsTest, ColliderFollowsAllThatMovesIt) {
	Node &parent = engine.world.Add("parent");
	Node &child = parent.AddChild("child");
	child.SetLocalPosition({2, 0});
	auto &box = child.Add<BoxCollider>();
	box.SetSize({2, 1});
	box.SetOffset({1, 0}); // from 2 to 4 along x
	const auto covers = [&](Vec2 point) { return physics.FindAt(point) == std::vector<Collider *>{&box}; };
	EXPECT_TRUE(covers({3.9f, 0.4f}));

	parent.SetLocalPosition({10, 0});
	EXPECT_TRUE(covers({13.9f, 0}) && !covers({3, 0}));
	parent.SetLocalRotation(90);
	EXPECT_TRUE(covers({10.4f, 3.9f}) && !covers({13, 0}));
	parent.SetLocalScale({-1, 2}); // mirrored and stretched
	EXPECT_TRUE(covers({9.1f, -3.9f}) && !covers({10, 3}));
	EXPECT_EQ(physics.CastRay({10, -9}, {0, 1}, 50).normal, Vec2(0, -1));
	EXPECT_NEAR(glm::distance(box.ClosestPoint({10, -9}), Vec2(10, -4)), 0, 1e-5f);

	parent.SetActive(false);
	EXPECT_FALSE(covers({10, -3}));
	parent.SetLocalScale(1);
	parent.SetActive(true);
	EXPECT_TRUE(covers({10, 3}));
	child.SetParent(engine.world.Root(), false);
	EXPECT_TRUE(covers({3, 0}));
}

TEST_F(PhysicsTest, ContactsFollowEveryKindOfChange) {
	auto &monster = Box("monster", {3, 0}, {1, 1}).GetNode().Add<Witness>();
	CircleCollider &zone = Circle("zone", {0, 0}, 1);
	zone.SetTrigger(true);
	Node &node = zone.GetNode();
	const struct {
		const char *seen;
		std::function<void()> change;
	} cases[] = {
		{"", [] {}},
		{"+zone", [&] { zone.SetRadius(3); }},
		{"-zone", [&] { zone.SetActive(false); }},
		{"+zone", [&] { zone.SetActive(true); }},
		{"-zone", [&] { node.SetActive(false); }},
		{"+zone", [&] { node.SetActive(true); }},
		{"-zone+zone", [&] { zone.SetActive(false), zone.SetActive(true); }}, // a new opening
		{"-zone", [&] { zone.SetRadius(0); }},
		{"", [&] { node.SetLocalPosition({3, 0}); }},
		{"+zone", [&] { zone.SetRadius(0.1f); }},
		{"-zone", [&] { node.SetLocalPosition({0, 0}); }},
		{"+zone", [&] { node.SetLocalPosition({3, 0}); }},
		{"-zone", [&] { physics.layers.SetSeeing(0, 0, false); }},
		{"+zone", [&] { physics.layers.SetSeeing(0, 0, true); }},
		{"-zone", [&] { node.Destroy(); }},
	};
	int number = 0;
	for (const auto &[seen, change] : cases) {
		change();
		Steps(2);
		EXPECT_EQ(monster.seen, seen) << "case " << number;
		monster.seen.clear();
		++number;
	}
}

TEST_F(PhysicsTest, AFailingHandlerLeavesTheOthersTheirTurn) {
	Box("wall", {0, 0}, {1, 1}).GetNode().Add<Witness>().answer = [](const Contact &) {
		throw std::runtime_error("the wall has no row");
	};
	auto &shot = Circle("shot", {0.2f, 0}, 0.1f).GetNode().Add<Witness>();
	EXPECT_NO_THROW(Steps(2));
	EXPECT_EQ(shot.seen, "+wall");
}

TEST_F(PhysicsTest, HandlersMayParkAndDestroyWhatTouches) {
	for (const char *name : {"first", "second", "third"})
		Box(name, {0, 0}, {1, 1}).GetNode().Add<Witness>();
	Node &shot = Circle("shot", {0.2f, 0}, 0.1f).GetNode();
	physics.layers.SetSeeing(0, 0, false);
	physics.layers.SetSeeing(0, 1, true);
	shot.SetLayer(1);

	// A spent shot comes back from its pool at once, elsewhere: what else it had touched is no concern of its new life.
	auto &own = shot.Add<Witness>();
	own.answer = [&](const Contact &) {
		shot.SetActive(false);
		shot.SetLocalPosition({9, 9});
		shot.SetActive(true);
	};
	Steps(3);
	EXPECT_EQ(own.seen, "+first");

	own.answer = [&](const Contact &contact) { contact.other->GetNode().Destroy(); };
	shot.SetLocalPosition({0.2f, 0});
	Steps(1);
	EXPECT_EQ(own.seen, "+first+first+second+third-first-second-third");
	EXPECT_EQ(engine.world.Find("first"), nullptr);

	Box("last", {0, 0}, {1, 1}).GetNode().Add<Witness>().answer = [&](const Contact &contact) {
		contact.own->GetNode().Destroy();
		contact.other->GetNode().Destroy();
	};
	own.answer = nullptr;
	Steps(3);
	EXPECT_TRUE(engine.world.Root().Children().empty());
}

TEST_F(PhysicsTest, BodiesFallBounceAndPassTriggers) {
	physics.SetGravity({0, -10});
	Box("floor", {0, 0}, {20, 1});
	Box("trigger", {0, 3}, {20, 1}).SetTrigger(true);
	const auto body = [&](const char *name, float x) -> RigidBody & {
		Node &node = Circle(name, {x, 5}, 0.5f).GetNode();
		node.Add<Witness>();
		return node.Add<RigidBody>();
	};
	RigidBody &stone = body("stone", -5), &ball = body("ball", 0), &ghost = body("ghost", 5);
	ball.SetGravityScale(0);
	ball.SetBounce(1);
	ball.SetVelocity({0, -5});
	ghost.SetKinematic(true);
	ghost.SetVelocity({0, -5});
	Steps(60); // 1.2 s; the ball meets the floor after 0.8 s

	EXPECT_NEAR(stone.GetNode().WorldPosition().y, 1, 0.03f);
	EXPECT_EQ(stone.GetNode().Get<Witness>()->seen, "+trigger-trigger+floor");
	EXPECT_NEAR(ball.Velocity().y, 5, 0.01f);
	EXPECT_EQ(ball.GetNode().Get<Witness>()->seen, "+trigger-trigger+floor-floor+trigger");
	EXPECT_NEAR(ghost.GetNode().WorldPosition().y, -1, 0.01f);

	const Contact &landing = stone.GetNode().Get<Witness>()->last;
	EXPECT_TRUE(landing.IsSolid());
	EXPECT_NEAR(landing.normal.y, 1, 1e-3f);
	EXPECT_NEAR(landing.point.y, 0.5f, 0.02f);
	stone.Push({3, 0});
	engine.world.Find("floor")->SetActive(false);
	Steps(10);
	EXPECT_NEAR(stone.GetNode().WorldPosition().x, -4.4f, 0.01f);
	EXPECT_LT(stone.GetNode().WorldPosition().y, 0.9f);
}

TEST_F(PhysicsTest, TemplatesDescribeColliders) {
	const TemporaryFolder folder;
	WriteFileAtomically(folder.Path() / "hulk.txt", "node hulk layer=Enemy scale=2\n"
													"	collider box size=1,2 offset=0,1 trigger\n"
													"	collider circle radius=3 off\n"
													"	rigid-body gravity=0 velocity=0,1\n");
	physics.layers.SetNames({"Default", "Enemy"});
	Node &hulk = Templates(engine.world, folder.Path()).Instantiate("hulk");
	EXPECT_EQ(physics.FindAt({0.9f, 3.9f}, physics.layers.Mask({"Enemy"})).size(), 1u);
	EXPECT_EQ(physics.FindAt({-2, 0}).size(), 0u);
	EXPECT_TRUE(hulk.Get<BoxCollider>()->IsTrigger());
	Steps(50);
	EXPECT_NEAR(hulk.WorldPosition().y, 1, 0.001f);
}

TEST_F(PhysicsTest, CellsMoveWithTheirParent) {
	Node &parent = engine.world.Add("Grid");
	auto &grid = parent.AddChild("Tilemap").Add<TileGrid>();
	grid.cellSize = {0.7f, 0.5f};
	EXPECT_EQ(grid.CellAt({-0.1f, 0.6f}), GridCell(-1, 1));
	parent.SetLocalPosition({0, -600});
	EXPECT_EQ(grid.CellAt({0.1f, 0.1f}), GridCell(0, 1200));
	const Vec2 center = grid.CenterOf({2, 1200});
	EXPECT_NEAR(center.x, 1.75f, 1e-4f);
	EXPECT_NEAR(center.y, 0.25f, 1e-4f);
	EXPECT_EQ(grid.CellAt(center), GridCell(2, 1200));
}
