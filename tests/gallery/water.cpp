/*
 * Builds a night scene in which things on a quay and in the water are reflected. Most settings are
 * lines of text, parsed on the spot, whose first child goes to the Load of a component. The water
 * covers the lower half of the view with its edge at y = 0, and the places of all other nodes are
 * chosen around that line. After filling, the components move everything.
 */
#include "engine/world/water_controller.h"

#include <cmath>

#include <fmt/format.h>

#include "engine/core/bezier_utils.h"
#include "engine/world/line.h"
#include "engine/world/particle_spawner.h"
#include "engine/world/reflection_script.h"
#include "engine/world/splash_script.h"
#include "engine/world/sprite.h"
#include "engine/world/uv_scroll.h"
#include "tests/gallery/page.h"

namespace gallery {

using namespace engine;

namespace {

constexpr std::string_view Waves = "water wave-opacity=0.2 wave-speed=0.3 foam-amount=14 order=1,1";
constexpr std::string_view Ripples =
	"splashes DOvid/Prefabs/MapBg/SkillPrefab rate=0.004 size=0.5 fading=0.02 growth=1.02";
// The line break and the tab make the prefab a child of the spawner in the text tree.
constexpr std::string_view Spray = "spawner count=1 cone=70 radius=0.3 speed=5 every=0.2 life=1.6\n"
								   "\tprefab DOvid/Effects/flying-light";

// Holds bare pointers, which is enough for literals; Stand uses them only while it builds its
// texts.
struct Thing {
	const char *picture;
	float width;
	Vec2 place; // of its foot
	const char *reflection;
};

// A foot at y = 0 stands right on the water's edge, so the quay's reflections begin where the
// water does.
constexpr Thing Things[] = {
	// On the quay, one for each way to fade
	{"hub-lamp-post", 1, {-3.9f, 0}, "rotation=180 size=1,0.8 fade=top fade-amount=1 distortion=0.06"},
	{"hub-shop", 2.8f, {-1.7f, 0}, "rotation=180 size=1,0.8 fade=edges fade-amount=0.3 distortion=0.03"},
	{"hero-wick", 1.7f, {0.9f, 0}, "rotation=180 size=1,0.8 fade=bottom fade-amount=0.6 distortion=0.03"},
	{"city-lantern", 1.4f, {3.3f, 0}, "rotation=180 size=1,0.8 fade=top-and-bottom fade-amount=0.4 distortion=0.03"},
	// On the water: turned aside, turned over, flipped either way
	{"city-cat", 1, {-3, -5.4f}, "rotation=90"},
	{"city-cat", 1, {-1.2f, -5.4f}, "rotation=180"},
	{"city-cat", 1, {0.8f, -5.4f}, "beside offset=0,-1.1 flip-x"},
	{"city-cat", 1, {2.8f, -5.4f}, "beside flip-y"},
};

// Goes to and fro, or up and down.
class Sways final : public Component {
public:
	explicit Sways(Vec2 reach) : _reach(reach) {}
	// Taken at the start, so the node must be in its place before that.
	void OnStart() override { _middle = GetNode().LocalPosition(); }
	void OnFrame() override {
		const auto time = static_cast<float>(GetEngine().clock.Now(TimeKind::Scaled));
		// Worked out from the middle each time and not added up, so the node doesn't drift away. A
		// full swing takes about 6.3 seconds of scaled time.
		GetNode().SetLocalPosition(_middle + _reach * std::sin(time));
	}

private:
	Vec2 _reach, _middle{0, 0};
};

Node &Stand(Engine &engine, const Thing &thing) {
	Node &node = engine.world.Add(thing.picture);
	node.SetLocalPosition(thing.place);
	auto &sprite = node.Add<Sprite>();
	// The pivot puts the middle of the lower edge on the node's position, which makes `place` the
	// foot whatever the picture's height.
	const std::string look = fmt::format("sprite {} w={} pivot=0.5,1 order=2,0", thing.picture, thing.width);
	sprite.Load(ParseTextTree(look, "water").children[0]);
	const std::string reflection = fmt::format("reflection {}", thing.reflection);
	// A child of the thing, so it is carried along when the thing sways.
	node.AddChild("Reflection").Add<ReflectionScript>().Load(ParseTextTree(reflection, "water").children[0]);
	return node;
}

// A chain of lights along a curve.
void HangGarland(Engine &engine, const std::vector<Vec2> &curve) {
	auto &garland = engine.world.Add("Garland").Add<Line>();
	garland.Load(ParseTextTree("line order=2,0\n\tstrand line-dots width=0.2 color=amber,amber", "water").children[0]);
	// The curve replaces the points after Load, as the text names none. Its first point is then
	// put in front, so the garland begins exactly at the edge of the view. An empty curve isn't
	// allowed, because front() needs a point.
	garland.points = BezierUtils::GetBezierList(curve, 32);
	garland.points.insert(garland.points.begin(), curve.front());
}

}

// A quay at night: everything on it lies in the water once more, each in a way of its own, and garlands hang above it.
void FillWater(Engine &engine, const std::string &) {
	const Rect seen = SetStage(engine, 9.5f);
	Node &water = engine.world.Add("Water");
	// seen.y is negative. At about -10.3 the water is 10.3 high with its centre at -5.15, so it
	// reaches from the lower edge of the view up to 0.
	water.SetLocalPosition({0, seen.y / 2});
	auto &surface = water.Add<Sprite>();
	surface.size = {seen.w, -seen.y};
	ShapeStyle dark;
	dark.fill = Color::FromHex(0x352B6B);
	dark.fill2 = Color::FromHex(0x17112E);
	surface.SetPicture(engine.pictures.Shape(dark));
	water.Add<WaterController>().Load(ParseTextTree(Waves, "water").children[0]);
	const float left = seen.x, right = seen.Right();
	// The ends lie on the edges of the view, so no garland ends in plain sight.
	HangGarland(engine, {{left, 7.5f}, {right, 7.2f}});
	HangGarland(engine, {{left, 6.8f}, {0, 5}, {right, 6.8f}});
	HangGarland(engine, {{left, 5.2f}, {-2, 2.5f}, {2, 6.5f}, {right, 4.5f}});
	for (const Thing &thing : Things)
		Stand(engine, thing);
	// Its reflection goes down as it goes up.
	Stand(engine, {"post-owl", 1.4f, {0, -2.8f}, "rotation=180 stays-down dropoff=0.4"}).Add<Sways>(Vec2(0, 0.7f));
	Node &swimmer = Stand(engine, {"city-cat", 0.8f, {-1.5f, -7.2f}, "rotation=180"});
	// Swings 2.5 to either side of x = -1.5, so from -4 to 1, at an unchanged height.
	swimmer.Add<Sways>(Vec2(2.5f, 0));
	swimmer.Add<SplashScript>().Load(ParseTextTree(Ripples, "water").children[0]);
	Node &mist = engine.world.Add("Mist");
	mist.SetLocalPosition({0, -8});
	// Order 3 puts the mist over the things, which have 2.
	mist.Add<Sprite>().Load(
		ParseTextTree("sprite city-cloud size=10,1.5 tint=paper/0.4 order=3,0", "water").children[0]);
	// Stops the vertical scroll only; the sideways speed keeps its default.
	mist.Add<UVscroll>().scrollSpeedY = 0;
	Node &fountain = engine.world.Add("Fountain");
	fountain.SetLocalPosition({3.4f, -7.8f});
	fountain.Add<ParticleSpawner>().Load(ParseTextTree(Spray, "water").children[0]);
}

}
