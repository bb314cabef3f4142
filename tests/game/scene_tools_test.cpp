#include "framework/utility/scene_tools.h"

#include "engine/core/bezier_utils.h"
#include "engine/world/figure.h"
#include "engine/world/node.h"
#include "engine/world/world.h"
#include "tests/support/game_test.h"

using namespace Main;
using engine::Vec2;

class SceneToolsTest : public GameTest {};

TEST_F(SceneToolsTest, FindsOrMakesANodeAndPutsItIntoItsPlace) {
	engine::World &world = player.Engine().world;
	engine::Node &root = world.Add("Root"), &lamp = world.Add("Lamp");
	root.SetLocalPosition({3, 4});
	lamp.SetLocalPosition({5, 5});
	lamp.SetLocalScale(2);
	lamp.SetLocalRotation(30);
	EXPECT_EQ(&FindCreate(world, "Lamp"), &lamp);
	EXPECT_EQ(lamp.LocalPosition(), Vec2(5, 5));
	EXPECT_EQ(&FindCreate(world, "Lamp", &root), &lamp);
	EXPECT_EQ(lamp.WorldPosition(), Vec2(3, 4));
	EXPECT_EQ(lamp.LocalScale(), Vec2(1, 1));
	EXPECT_EQ(lamp.LocalRotation(), 0);
	EXPECT_EQ(FindCreate(world, "New", &lamp).Parent(), &lamp);
}

TEST_F(SceneToolsTest, AFigureTakesTheTimeOfAllItsClips) {
	engine::Engine &engine = player.Engine();
	engine::Node &node = engine.world.Add("Effect");
	EXPECT_EQ(GetDuration(node), -1);
	auto &figure = node.Add<engine::Figure>();
	EXPECT_EQ(GetDuration(node), 0);
	figure.SetPicture("effect-light", "legged");
	float all = 0;
	for (const engine::Clip &clip : engine.clips.FindSet("legged")->clips)
		all += clip.length;
	EXPECT_FLOAT_EQ(GetDuration(node), all - 0.1f);
}

TEST(CurvePoints, LeaveTheStartAndReachTheEnd) {
	const std::vector<Vec2> points = GetCubicBeizerList({0, 0}, {2, 4}, {4, 0}, 4);
	ASSERT_EQ(points.size(), 4);
	EXPECT_EQ(points[1], Vec2(2, 2));
	EXPECT_EQ(points[3], Vec2(4, 0));
	EXPECT_EQ(engine::BezierUtils::CalculateBezierPoint({{0, 0}, {4, 8}}, 0.25f), Vec2(1, 2));
	EXPECT_EQ(engine::BezierUtils::CalculateBezierPoint({{0, 0}, {0, 64}, {64, 64}, {64, 0}}, 0.25f), Vec2(10, 36));
}
