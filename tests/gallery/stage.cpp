/*
 * Holds the list of pages and the pieces they share. Fillers first call SetStage, which adds the
 * camera and the ground and answers the visible area, and then place their nodes and captions by
 * that area.
 */
#include "tests/gallery/page.h"

#include "engine/world/camera.h"
#include "engine/world/label.h"
#include "engine/world/sprite.h"

namespace gallery {

using namespace engine;

// Built on the first call and kept. The order is the order of turning, and the first entry is also
// the one shown for an unknown name.
const std::vector<Page> &Pages() {
	static const std::vector<Page> pages{
		{"figures", FillFigures},
		{"clips", FillClips},
		{"effects", FillEffects},
		{"moments", FillEffectMoments},
		{"lines", FillLines},
		{"water", FillWater},
		{"balls", FillBalls},
		LayoutPage("buttons", "Widgets/Buttons"),
		LayoutPage("controls", "Widgets/Controls"),
		LayoutPage("texts", "Widgets/Texts"),
		LayoutPage("shapes", "Widgets/Shapes"),
		LayoutPage("lists", "Widgets/Lists"),
		LayoutPage("transitions", "Widgets/Transitions"),
		LayoutPage("hub", "Screens/Hub"),
		LayoutPage("campaign", "Screens/Campaign"),
		LayoutPage("battle", "Screens/Battle"),
		LayoutPage("level-up", "Screens/LevelUp"),
		LayoutPage("reward", "Screens/Reward"),
	};
	return pages;
}

Rect SetStage(Engine &engine, float width) {
	Camera &camera = engine.world.Add("Camera").Add<Camera>();
	const Vec2 root = engine.screen.RootSize();
	// Height follows from the width and the shape of the screen: 15.5 across on a screen of 1080
	// by 2340 gives a half height of about 16.8.
	camera.halfHeight = width / 2 * root.y / root.x;
	const Rect seen = camera.Seen();
	constexpr float stone = 3.88f; // two cells
	// Begins at the corner with the smallest x and y and may run over the far edges: a width of
	// 15.5 takes four stones, 15.52 in all.
	for (float y = seen.y; y < seen.Bottom(); y += stone)
		for (float x = seen.x; x < seen.Right(); x += stone) {
			Node &node = engine.world.Add("Stones");
			node.SetLocalPosition({x + stone / 2, y + stone / 2});
			auto &sprite = node.Add<Sprite>();
			sprite.drawOrder = {-1, 0};
			sprite.size = Vec2(stone * 1.004f); // no gap between them at any size
			sprite.SetPicture("field-tile");
		}
	return seen;
}

void AddCaption(Engine &engine, std::string_view text, Vec2 place, float size) {
	Node &node = engine.world.Add("Caption");
	node.SetLocalPosition(place);
	auto &label = node.Add<Label>();
	// Above the ground at -1 and above all that the pages draw.
	label.drawOrder = {9, 0};
	// Starts from the label's own style, so whatever isn't set here keeps its value.
	TextStyle style = label.Style();
	style.size = size;
	style.outline = size / 6;
	label.SetStyle(style);
	label.SetText(text);
}

}
