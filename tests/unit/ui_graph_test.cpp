/*
 * Checks that a graph element draws a node of the world inside a window, hides it along with the
 * window and keeps it alive until the window goes.
 */
#include "engine/ui/graph.h"

#include "engine/world/camera.h"
#include "engine/world/drawable.h"
#include "tests/support/ui_test.h"

using namespace engine;

namespace {

struct Spot final : Drawable {
	void Draw(Canvas &, const DrawState &state) override { places.push_back(state.transform * Vec2(0, 0)); }
	std::vector<Vec2> places; // where it was drawn, in pixels
};

}

TEST_F(UiTest, GraphShowsAPieceOfTheWorldInAWindow) {
	ui::Component &main = Show("graph hero at=200,300 size=0");
	auto &graph = main.Child<ui::Graph>("hero");
	engine.world.Root().AddChild("Camera").Add<Camera>();
	Node &node = engine.world.Root().AddChild("Hero");
	Spot &spot = node.AddChild("Spot").Add<Spot>();
	node.SetLocalPosition({1, 1});
	const Ref<Node> kept = node;
	graph.SetContent(node);
	// Setting the same content again must not make it draw twice.
	graph.SetContent(node);
	engine.Draw();
	// In units the spot lies at 300,200: the window's 200,300 moved by 100 to the right and 100 up
	// for the node's 1,1. Half a pixel a unit makes that 150,100.
	EXPECT_EQ(spot.places, std::vector{Vec2(150, 100)})
		<< "once: by the window at half a pixel a unit, not by the camera";

	main.SetVisible(false);
	Frames(1);
	EXPECT_FALSE(node.IsActive()) << "so that an effect begins anew when it is shown again";
	main.SetVisible(true);
	Frames(1);
	EXPECT_TRUE(node.IsActive());
	engine.world.Clear();
	EXPECT_TRUE(kept) << "a window that was made behind the curtain keeps its figure";
	main.Destroy();
	EXPECT_FALSE(kept);
}
