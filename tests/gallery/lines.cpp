/*
 * Shows lines, lightning, a glow and stretched panels on one stage. The samples are parsed from
 * text, and each becomes a node that loads its own branch of the tree. Lines are left to
 * themselves after loading, while a bolt gets a component that makes it strike repeatedly.
 */
#include "tests/gallery/page.h"

#include <cmath>

#include "engine/world/glow.h"
#include "engine/world/line.h"
#include "engine/world/sprite.h"

namespace gallery {

using namespace engine;

namespace {

// As a template would hold them.
constexpr std::string_view Examples = R"(
line "aim line" points=0,0;3,3;0,6;1.5,7.5
	strand line-dots width=0.24 color=paper,paper/0 scroll=1.5
line "laser" points=0,0;0.6,7
	strand line-soft width=1.8 color=rose light soft flicker=0.12
	strand line-soft width=0.7 color=rose-light light soft flicker=0.2
line "frost beam" points=0,0;0,7
	strand line-soft width=1.6 color=frost light soft flicker=0.1
	strand line-solid width=0.3 color=frost-light soft
line "chain" points=0,0;1.5,3;1,5.5;2.2,7
	strand line-chain width=0.3 color=amber
bolt "lightning" to=1,7 duration=0.4
	strand line-soft width=1.3 color=storm light soft
	strand line-solid width=0.12 color=storm-light
)";

// Strikes again and again.
class Storm final : public Component {
public:
	void OnFrame() override {
		constexpr float pause = 0.6f;
		// Zero at first, so the bolt strikes in the first frame. The pause of 0.6 seconds outlasts
		// the bolt's 0.4 and leaves a short dark gap.
		_wait -= GetEngine().clock.Delta();
		if (_wait > 0)
			return;
		_wait = pause;
		GetNode().Get<LightningBolt>()->Strike();
	}

private:
	float _wait = 0;
};

void AddPanel(Engine &engine, Vec2 place, Vec2 size) {
	Node &node = engine.world.Add("Panel");
	node.SetLocalPosition(place);
	auto &panel = node.Add<Sprite>();
	panel.size = size;
	panel.SetPicture("panel");
}

}

// Lines, lightning, light on the ground, and a nine slice in three sizes.
void FillLines(Engine &engine, const std::string &) {
	const Rect seen = SetStage(engine);
	const TextLine examples = ParseTextTree(Examples, "lines");
	float x = seen.x + 0.9f;
	// The quoted text names the node and the caption, so an example can't do without it. At 3
	// units apart, five examples begin between 0.9 and 12.9 from the left edge, within a width of
	// 15.5.
	for (const TextLine &line : examples.children) {
		Node &node = engine.world.Add(*line.text);
		node.SetLocalPosition({x, 3});
		// Any other kind is loaded as a bolt.
		if (line.Kind() == "line") {
			node.Add<Line>().Load(line);
		} else {
			node.Add<LightningBolt>().Load(line);
			node.Add<Storm>();
		}
		AddCaption(engine, *line.text, {x + 0.6f, 2.4f});
		x += 3;
	}
	Node &lamp = engine.world.Add("Lamp");
	lamp.SetLocalPosition({0, -3});
	lamp.Add<Glow>().Load(ParseTextTree("glow color=lantern size=13,8", "lines").children.front());
	AddCaption(engine, "light on the ground", {0, -3});
	// One picture in three sizes and proportions, to show that its corners keep their shape.
	AddPanel(engine, {-5.2f, -11}, {3, 3});
	AddPanel(engine, {-1, -11}, {4, 2});
	AddPanel(engine, {4.4f, -11}, {5, 4});
}

}
