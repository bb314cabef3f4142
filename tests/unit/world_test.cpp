/*
 * Runs a whole engine without a visible window and checks its world: hooks and their order,
 * clocks, tweens, templates, figures, particles, reflections, cameras and the handling of broken
 * files. The fixture starts the engine, steps it by frames of a given or the usual length, and
 * gathers logged errors; Witness components write their hooks into one string, so that an order of
 * events is compared as text. Files have to be written before the engine needs them. Many expected
 * numbers rest on the usual frame and the fixed step, both 0.02 seconds.
 */
#include "tests/support/world_test.h"

#include "engine/world/camera.h"
#include "engine/world/figure.h"
#include "engine/world/label.h"
#include "engine/world/particle_spawner.h"
#include "engine/world/particles.h"
#include "engine/world/reflection_script.h"
#include "engine/world/splash_script.h"
#include "engine/world/sprite.h"

#include <SDL_image.h>
#include <glm/geometric.hpp>

using namespace engine;

namespace {

// Tells of each of its hooks, and then does what the test wants done in it.
class Witness final : public Component {
public:
	// Writes nothing and serves just to run what is put into "does".
	Witness() = default;
	explicit Witness(std::string &into, std::string name = "") : _into(&into), _name(std::move(name)) {}

	// By the words that the hooks below pass to Tell, such as "fixed" for OnFixedStep. A handler
	// under another word is not called.
	std::map<std::string, std::function<void()>> does;

	void OnCreated() override { Tell("created"); }
	void OnEnabled() override { Tell("enabled"); }
	void OnStart() override { Tell("start"); }
	void OnFixedStep() override { Tell("fixed"); }
	void OnFrame() override { Tell("frame"); }
	void OnLateFrame() override { Tell("late"); }
	void OnDisabled() override { Tell("disabled"); }
	void OnDestroyed() override { Tell("destroyed"); }

private:
	// Notes the hook before it runs the handler, so whatever the handler sets off comes later in
	// the text.
	void Tell(const std::string &hook) {
		if (_into)
			*_into += _name + hook + " ";
		if (does.contains(hook))
			does[hook]();
	}

	std::string *_into = nullptr, _name;
};

// Callers drop the task and it still runs to its end, so the string has to outlive the wait.
Task<> AfterAFrame(std::string &seen) {
	co_await NextFrame();
	seen += "wait ";
}

// An empty tween doesn't hold it up, and one whose target is destroyed lets it go on as well.
Task<> After(Tween tween, std::string &seen) {
	co_await tween;
	seen += "after ";
}

void ExpectNear(Vec2 a, Vec2 b) {
	EXPECT_LT(glm::distance(a, b), 1e-3f) << a.x << "," << a.y << " is not " << b.x << "," << b.y;
}

// Draws, saves and loads the picture again, and reads the pixel at its centre, converted to one
// format so that two results can be compared. Zero if there is no picture.
Uint32 MiddlePixel(Engine &engine, const std::filesystem::path &file) {
	engine.Draw();
	EXPECT_TRUE(engine.screen.SavePicture(file));
	const Surface raw(IMG_Load(file.c_str()));
	const Surface picture(SDL_ConvertSurfaceFormat(raw.get(), SDL_PIXELFORMAT_ARGB8888, 0));
	return picture ? static_cast<const Uint32 *>(picture->pixels)[picture->h / 2 * picture->pitch / 4 + picture->w / 2]
				   : 0;
}

}

TEST_F(WorldTest, AFrameRunsInItsOrder) {
	Engine &engine = Start();
	Node &node = engine.world.Add("node");
	node.Add<Witness>(seen);
	engine.tweens.Run(node, 0.01, [](float) {}).OnDone([&] { seen += "tween "; });
	AfterAFrame(seen);
	// 0.045 seconds hold two fixed steps of 0.02, and 0.005 remain. The two short frames below
	// bring that to 0.007, so no third step comes.
	Frames(1, 0.045);
	node.SetActive(false);
	Frames(1, 0.001);
	// Enabled again, but "start" isn't told a second time.
	node.SetActive(true);
	Frames(1, 0.001);
	node.Get<Witness>()->SetEnabled(false);
	// Was switched off before, so "destroyed" follows with no second "disabled".
	node.Destroy();
	EXPECT_EQ(
		seen,
		"created enabled start fixed fixed frame wait tween late disabled enabled frame late disabled destroyed ");
}

TEST_F(WorldTest, FixedStepsFollowTheTimeScaleAndALongStallIsNotCaughtUp) {
	Engine &engine = Start();
	int steps = 0, frames = 0;
	engine.world.Add("node").Add<Witness>().does = {{"fixed", [&] { ++steps; }}, {"frame", [&] { ++frames; }}};
	Frames(1, 0.001); // so that no step falls on the very end of a frame
	// A frame counts for 0.1 seconds at most. So the minute gives 0.1 / 0.02 = 5 steps and not
	// 3000, and 0.02 seconds at fivefold speed give 5 as well.
	for (const auto &[scale, seconds, wanted] : {std::tuple(0.0f, 0.1, 0), {1.0f, 60.0, 5}, {5.0f, 0.02, 5}}) {
		steps = frames = 0;
		engine.clock.timeScale = scale;
		Frames(1, seconds);
		EXPECT_EQ(steps, wanted) << scale;
		EXPECT_EQ(frames, 1);
	}
	// The long frame is cut to 0.1 on the first two clocks: 0.001 + 0 + 0.1 + 0.1 = 0.201 scaled
	// and 0.001 + 0.1 + 0.1 + 0.02 = 0.221 unscaled. Only the real clock has the full 60 seconds.
	EXPECT_NEAR(engine.clock.Now(TimeKind::Scaled), 0.201, 1e-6);
	EXPECT_NEAR(engine.clock.Now(TimeKind::Unscaled), 0.221, 1e-6);
	EXPECT_NEAR(engine.clock.Now(TimeKind::Real), 60.121, 1e-6);
}

TEST_F(WorldTest, WhatIsDestroyedReadsAbsentAtOnceAndItsHandlerGoesOn) {
	Engine &engine = Start();
	Node &parent = engine.world.Add("parent"), &child = parent.AddChild("child");
	auto &killer = parent.Add<Witness>();
	const Ref<Node> childRef(child);
	const Ref<Witness> victim(child.Add<Witness>(seen));
	Ref<Witness> latecomer;
	// The handler destroys the node that owns it and goes on using it. References are empty at
	// once, but the node itself has to last until the handler returns. What is added to it now is
	// created and destroyed, but not enabled.
	killer.does["fixed"] = [&] {
		parent.Destroy();
		EXPECT_FALSE(childRef || victim || engine.world.Find("child"));
		latecomer = parent.AddChild("late").Add<Witness>(seen, "late:");
	};
	Frames(3);
	EXPECT_EQ(seen, "created enabled disabled destroyed late:created late:destroyed ");
	EXPECT_FALSE(latecomer);
	EXPECT_EQ(engine.world.ComponentCount(), 0u);
}

TEST_F(WorldTest, HooksMayPullTheTreeApartWhileItEndsOrIsSwitchedOff) {
	Engine &engine = Start();
	Node &pool = engine.world.Add("pool"), &parent = engine.world.Add("parent");
	Node &a = parent.AddChild("a"), &b = parent.AddChild("b"), &c = parent.AddChild("c"), &d = parent.AddChild("d");
	// Leaves the parent while that is going through its children to switch them off. The others
	// must still be reached, and this one is enabled again below the active pool.
	a.Add<Witness>().does["disabled"] = [&] { a.SetParent(pool); };
	auto &second = b.Add<Witness>(seen, "b:");
	// Destroys a sibling, itself once more and their parent, while its own end is under way. The
	// handler of b then removes the component that is just being destroyed. Each may be told of
	// its end once.
	c.Add<Witness>().does["destroyed"] = [&] { b.Destroy(), c.Destroy(), parent.Destroy(); };
	second.does["destroyed"] = [&] { b.Remove(second); };
	d.Add<Witness>(seen, "d:");
	seen.clear();
	parent.SetActive(false);
	EXPECT_EQ(seen, "b:disabled d:disabled ");
	EXPECT_TRUE(a.Get<Witness>()->IsEnabled());
	seen.clear();
	c.Destroy();
	Frames(2);
	EXPECT_EQ(seen, "b:destroyed d:destroyed ");
	// The one in the pool is left.
	EXPECT_EQ(engine.world.ComponentCount(), 1u);
}

TEST_F(WorldTest, AFailingHookIsLoggedAndTheOthersRun) {
	Engine &engine = Start();
	// Comes before the bell, so its exception has to be caught for the bell to have its turn in
	// the same frame.
	engine.world.Add("lamp").Add<Witness>().does["frame"] = [] { throw std::runtime_error("no oil"); };
	engine.world.Add("bell").Add<Witness>().does["frame"] = [&] { seen += "rung"; };
	Frames(1);
	EXPECT_EQ(seen, "rung");
	ASSERT_EQ(errors.size(), 1u);
	EXPECT_NE(errors[0].find("no oil"), std::string::npos);
}

TEST_F(WorldTest, AMirroredOwnerMirrorsItsChildrenAndTheyKeepThatWhenLetGo) {
	Engine &engine = Start();
	Node &owner = engine.world.Add("owner"), &shot = owner.AddChild("shot");
	owner.SetLocalPosition({10, 0});
	owner.SetLocalScale({-2, 2});
	shot.SetLocalPosition({1, 1});
	shot.SetUp({1, 1});
	// SetUp takes a direction in the world, so the mirroring by the owner has to be undone in the
	// local rotation.
	ExpectNear(shot.Up(), glm::normalize(Vec2(1, 1)));
	// A point off the axis of the shot. A mirroring lost on the way to the new parent would put it
	// on the other side, which a point on the axis wouldn't show.
	const Vec2 tip = shot.WorldTransform() * Vec2(0.5f, 1);
	ExpectNear(glm::normalize(shot.WorldTransform().Direction({0, 1})), shot.Up());
	// Would hang the owner on its own child. It is refused with one error, and the tree stays as
	// it was.
	owner.SetParent(shot);
	EXPECT_EQ(errors.size(), 1u);
	shot.SetParent(engine.world.Root());
	// 10 - 2 × 1 = 8 across and 2 × 1 = 2 up: the local place in the root is the one it had in the
	// world.
	ExpectNear(shot.LocalPosition(), {8, 2});
	ExpectNear(shot.WorldTransform() * Vec2(0.5f, 1), tip);
}

TEST_F(WorldTest, TweensRunOnTheirOwnClocksAndEndWithTheirTargets) {
	Engine &engine = Start();
	Node &node = engine.world.Add("node"), &doomed = engine.world.Add("doomed");
	float scaled = -1, unscaled = -1, swing = -1;
	engine.tweens.Run(node, 0.2, [&](float part) { scaled = part; }, {.ease = EaseType::QuartIn});
	After(engine.tweens.Run(node, 0.1, [&](float part) { unscaled = part; }, {.time = TimeKind::Unscaled}), seen);
	// Zero repeats means without end, and it runs to and fro.
	engine.tweens.Run(node, 0.08, [&](float part) { swing = part; },
					  {.ease = EaseType::Linear, .repeats = 0, .turnsBack = true});
	After(engine.tweens.Run(doomed, 0.1, [](float) {}).OnDone([&] { seen += "done "; }), seen);
	After({}, seen);
	engine.clock.timeScale = 0;
	Frames(6);
	// With scaled time at a halt, the first tween has still been told its start, 0 in place of -1.
	// The unscaled one is through after 6 × 0.02 = 0.12 seconds.
	EXPECT_EQ(Vec2(scaled, unscaled), Vec2(0, 1));
	EXPECT_EQ(seen, "after after ");

	engine.clock.timeScale = 1;
	doomed.Destroy();
	Frames(5);
	// The third "after" comes from the tween of the destroyed node: whoever waits goes on, but
	// there is no "done".
	EXPECT_EQ(seen, "after after after ");
	engine.tweens.KillAllOf(node);
	Frames(5);
	// Both stopped after 0.1 seconds of scaled time. The first was half through, and 0.5 to the
	// fourth power is 1/16. The other had gone 0.08 forward and 0.02 back, a quarter of the way:
	// 0.75.
	ExpectNear({scaled, swing}, {1.0f / 16, 0.75f});
	EXPECT_EQ(engine.tweens.RunningCount(), 0);
}

TEST(TextTree, ReadsWordsValuesAndTextsAndLeavesOutWhatIsBroken) {
	std::vector<std::string> errors;
	const LogListener listener([&](LogLevel, std::string_view line) { errors.emplace_back(line); });
	// A # with a space before and after it starts a remark, while the one in a value or between
	// quotes belongs to the text. The line with + continues the one above, and its "at" replaces
	// the earlier one. A broken line goes together with its children.
	const TextLine file = ParseTextTree("a one at=1,2 tint=#FFB638 # remark\r\n"
										"\t+ at=3 \"say \\\"hi\\\" # there\"\n"
										"\n"
										"\tb \"open\n"
										"\t\tlost\n"
										"\tc w=wide\n",
										"f.txt");
	ASSERT_EQ(file.children.size(), 1u);
	const TextLine &a = file.children[0];
	EXPECT_EQ(a.words, (std::vector<std::string>{"a", "one"}));
	// A single number stands for both parts.
	EXPECT_EQ(a.Pair("at"), Vec2(3, 3));
	EXPECT_EQ(a.Text("tint"), "#FFB638");
	EXPECT_EQ(a.text, "say \"hi\" # there");
	ASSERT_EQ(a.children.size(), 1u);
	// Asked twice, the broken value gives the default both times, 7 + 7, but is reported once.
	EXPECT_EQ(a.children[0].Number("w", 7) + a.children[0].Number("w", 7), 14);
	EXPECT_EQ(errors,
			  (std::vector<std::string>{"f.txt:4: a text has no closing quote", "f.txt:6: w=wide is no number"}));
}

namespace {

// Notes what it can see of its template in each of its first hooks.
struct Scout final : Component {
	// The -1 stays where OnEnabled hasn't run, which tells a part that is switched off from one
	// that was enabled before it was loaded.
	float range = 0, rangeWhenEnabled = -1;
	bool sawChild = false;
	Vec2 placeWhenEnabled{};

	void Load(const TextLine &line) { range = line.Number("range"); }
	void OnCreated() override { sawChild = GetNode().Child("gun/muzzle"); }
	void OnEnabled() override { rangeWhenEnabled = range, placeWhenEnabled = GetNode().WorldPosition(); }
};

}

TEST_F(WorldTest, ATemplateStandsWholeBeforeAnythingInItIsEnabled) {
	// The component is written before the gun that it looks for, so the nodes have to be complete
	// before OnCreated is called.
	Write("templates/Units/scout.txt",
		  "node scout at=9,9\n\tscout range=3\n\tnode gun off\n\t\tscout\n\t\tnode muzzle\n");
	// The place given with "use" replaces the 9,9 of the used template, and counts from the camp:
	// (1, 0) + (0, 2) = (1, 2).
	Write("templates/camp.txt", "node camp at=1,0\n\tuse Units/scout at=0,2 tag=Drop\n");
	Engine &engine = Start();
	engine.templates.AddKind<Scout>("scout");
	EXPECT_EQ(engine.templates.Instantiate("camp").name, "camp(Clone)");
	Node *node = engine.world.FindTagged("Drop");
	ASSERT_TRUE(node && node == engine.world.Find("camp(Clone)/scout(Clone)"));
	const Scout &scout = *node->Get<Scout>();
	EXPECT_TRUE(scout.sawChild);
	EXPECT_EQ(scout.rangeWhenEnabled, 3);
	EXPECT_EQ(scout.placeWhenEnabled, Vec2(1, 2));
	EXPECT_EQ(node->Child("gun")->Get<Scout>()->rangeWhenEnabled, -1) << "it is off";
	EXPECT_EQ(errors, Lines());
}

TEST_F(WorldTest, WhatIsBrokenIsNamedOnceAndShowsAPlaceholder) {
	Write("pictures/torn.svg", "<svg width='9' height='9'>\n<g>\n</svg>");
	// The body names the head as its parent, and the head hangs on the body where it names none: a
	// circle.
	WritePicture("knot", "<g id='body' data-pivot='1 1' data-parent='head'/><g id='head' data-pivot='1 1'/>");
	// The place of a case in this list is the name of its template, and the messages and "use 5"
	// depend on it. A new case belongs at the end, or those numbers have to follow.
	const std::pair<std::string, std::string> cases[] = {
		{"sprite nothing", "templates/0.txt:2: there is no picture nothing"},
		{"figure nobody clip=walk", "templates/1.txt:2: there is no picture nobody"},
		{"sprite torn", "torn.svg:3: the picture can't be read: Start-end tags mismatch"},
		{"figure knot", "knot.svg:1: the picture can't be read: its parts hang on each other in a circle"},
		{"use nowhere", "templates/4.txt:2: there is no template nowhere"},
		{"use 5", "templates/5.txt:2: 5 uses itself"},
	};
	Engine &engine = Start();
	for (int number = 0; const auto &[line, error] : cases) {
		const std::string name = std::to_string(number++);
		Write("templates/" + name + ".txt", "node thing\n\t" + line);
		errors.clear();
		engine.world.Clear();
		engine.world.Add("Camera").Add<Camera>().halfHeight = 1;
		// Taken with nothing but a camera in the world, so that any placeholder in the middle
		// makes a difference.
		const Uint32 background = MiddlePixel(engine, folder.Path() / "shot.png");
		engine.templates.Instantiate(name);
		// The second copy must look the same and report nothing more.
		engine.templates.Instantiate(name);
		Frames(1);
		EXPECT_NE(MiddlePixel(engine, folder.Path() / "shot.png"), background) << line;
		EXPECT_EQ(errors, Lines{error});
	}
}

TEST_F(WorldTest, AFigurePlaysAClipOnceTellsOfItAndGoesBackToItsLoop) {
	WritePicture("imp", "<g id='body' data-pivot='50 50'/><g id='head' data-pivot='50 0'/>");
	// Ties the figure to the file of clips that is written next.
	Write("animations/figures.txt", "imp small");
	Write("animations/small.txt", "clip idle loop length=1\nclip walk loop length=1\n"
								  "clip attack length=0.39 blend=0\n\tbody turn 0:90 0.39:90\n\tat 0.09 hit\n"
								  "clip die kept length=0.1\n");
	Engine &engine = Start();
	auto &figure = engine.world.Add("imp").Add<Figure>();
	figure.SetPicture("imp");
	figure.onMoment.Add([&](const std::string &name) { seen += name + " "; });
	figure.onDone.Add([&](const std::string &name) { seen += name + "-done "; });
	ExpectNear(figure.JointOf("head"), {0, 0.5f});
	figure.SetState("walk", true);
	// An unknown clip is refused and the state stays, while "Attack" is found as "attack".
	EXPECT_FALSE(figure.PlayOnce("dance"));
	EXPECT_TRUE(figure.PlayOnce("Attack"));
	engine.clock.timeScale = 0;
	Frames(30);
	EXPECT_EQ(seen, "");
	engine.clock.timeScale = 1;
	// 0.1 seconds, just past the moment at 0.09.
	Frames(5);
	EXPECT_EQ(seen, "hit ");
	// The body is turned by 90 degrees, which takes the joint from (0, 0.5) to (-0.5, 0).
	ExpectNear(figure.JointOf("head"), {-0.5f, 0}); // it hangs on the body
	// Frozen, the clip stands still for all 30 frames, but the flip shows at once and mirrors the
	// joint.
	figure.isFlipped = figure.isFrozen = true;
	Frames(30);
	ExpectNear(figure.JointOf("head"), {0.5f, 0});
	figure.isFrozen = false;
	// 0.1 + 0.3 seconds pass the end at 0.39, and the figure goes back to the loop that was set
	// before. A clip marked as kept, like "die" below, holds instead.
	Frames(15);
	EXPECT_EQ(figure.Current(), "walk");
	figure.PlayOnce("die");
	Frames(30);
	EXPECT_EQ(figure.Current(), "die");
	EXPECT_EQ(seen, "hit attack-done die-done ");
	figure.GetNode().SetActive(false);
	figure.GetNode().SetActive(true);
	EXPECT_EQ(figure.Current(), "idle") << "back from a pool";
	EXPECT_EQ(errors, Lines());
}

TEST_F(WorldTest, ParticlesComeAsWrittenStandStillWithTimeAndTidyUp) {
	Write("effects/test.txt",
		  "effect burst\n\temitter count=10 life=0.3\n\temitter delay=0.1 rate=50 seconds=0.2 life=0.5\n"
		  "effect fire loop\n\temitter rate=50 life=0.21\n");
	Engine &engine = Start();
	const Ref<Particles> burst = Particles::PlayAt(engine.world, "burst", {});
	auto &fire = engine.world.Add("fire").Add<Particles>();
	fire.time = TimeKind::Unscaled;
	fire.SetEffect("fire");
	// The second emitter ends last: a delay of 0.1, 0.2 of emitting and 0.5 of life are 0.8
	// seconds. An endless effect gives -1.
	ExpectNear({burst->Duration(), fire.Duration()}, {0.8f, -1});
	Frames(2);
	engine.clock.timeScale = 0;
	Frames(100);
	// Time stood still for the burst, so its first ten neither age nor get company. The fire runs
	// on unscaled time and has settled at 50 × 0.21 = 10.5.
	EXPECT_EQ(burst->Count(), 10);
	EXPECT_NEAR(fire.Count(), 10.5, 1);
	engine.clock.timeScale = 1;
	fire.Stop();
	// The burst is now 0.44 seconds old. Its first ten have died at 0.3, and the second emitter
	// has made 50 × 0.2 = 10, the oldest of which live until 0.6.
	Frames(20);
	EXPECT_NEAR(burst->Count(), 10, 1) << "the second emitter's";
	EXPECT_FALSE(fire.IsPlaying());
	// At 0.88 seconds the 0.8 are over, and the node made by PlayAt has removed itself.
	Frames(22);
	EXPECT_FALSE(burst || engine.world.Find("burst"));
}

TEST_F(WorldTest, ParticlesTellHowFarTheyHaveGrown) {
	Write("effects/test.txt", "effect ring\n\temitter count=1 life=0.4\n\t\tsize 0:0 1:2\n");
	auto &ring = Start().world.Add("ring").Add<Particles>();
	ring.SetEffect("ring");
	EXPECT_EQ(ring.SizeNow(), 0);
	Frames(10);
	// Half of its life of 0.4 seconds, so half of the way from 0 to 2. The last size stays when
	// the particle has died.
	ExpectNear({ring.Age(), ring.SizeNow()}, {0.2f, 1});
	Frames(20);
	EXPECT_EQ(ring.SizeNow(), 2);
}

TEST_F(WorldTest, AReflectionTurnsAboutItsParentsEdgeAndStaysDownWhenThatRises) {
	WritePicture("boat");
	Engine &engine = Start();
	// The boat is 1 by 1 at (3, 4), so its lower edge lies at 3.5. Turned by 180 degrees about
	// that edge, the centre goes to 2 × 3.5 - 4 = 3, and an offset of 1,2 moves that to (4, 5).
	const struct {
		const char *look;
		Vec2 place, left, up; // where it lies, and where its picture's left and upper sides point to
	} cases[] = {
		{"rotation=180", {3, 3}, {-1, 0}, {0, -1}},
		{"rotation=90", {2.5f, 3.5f}, {0, -1}, {-1, 0}},
		{"rotation=180 flip-x offset=1,2", {4, 5}, {1, 0}, {0, -1}},
		{"beside flip-y size=2,1 offset=1,0", {4, 4}, {2, 0}, {0, -1}},
		{"beside flip-x", {3, 4}, {1, 0}, {0, 1}},
	};
	for (const auto &[look, place, left, up] : cases) {
		SCOPED_TRACE(look);
		Node &boat = engine.world.Add("boat");
		boat.SetLocalPosition({3, 4});
		boat.Add<Sprite>().SetPicture("boat"); // 1 by 1
		Node &node = boat.AddChild("Reflection");
		auto &reflection = node.Add<ReflectionScript>();
		reflection.Load(ParseTextTree(std::string("reflection stays-down dropoff=0.05 ") + look, "test").children[0]);
		Frames(1);
		ExpectNear(node.WorldPosition(), place);
		ExpectNear(node.WorldTransform().Direction({-1, 0}), left);
		ExpectNear(node.WorldTransform().Direction({0, 1}), up);
		// How far the boat moves from where it began, and how far the reflection sinks for it. It
		// doesn't sink without limit in step with the boat: 20 up gives just 10 down. The last
		// pair brings both back, so nothing may add up from frame to frame.
		for (const auto &[risen, sunk] : {std::pair(4, 4), {20, 10}, {-1, 1}, {0, 0}}) {
			boat.SetLocalPosition({3, 4.0f + static_cast<float>(risen)});
			Frames(1);
			ExpectNear(node.WorldPosition(), place - Vec2(0, sunk));
		}
	}
	EXPECT_EQ(errors, Lines());
}

TEST_F(WorldTest, SplashesFollowWhatMovesAndSprayComesDownAgain) {
	WritePicture("drop");
	Write("templates/drop.txt", "node drop\n\tsprite drop\n");
	Write("templates/leaf.txt", "node leaf\n\tsprite drop\n");
	Engine &engine = Start();
	const auto count = [&](std::string_view name) {
		return std::ranges::count_if(engine.world.Root().Children(), [&](const auto &n) { return n->name == name; });
	};
	Node &swimmer = engine.world.Add("swimmer");
	swimmer.Add<SplashScript>().Load(ParseTextTree("splashes drop leaps", "test").children[0]);
	Frames(5);
	EXPECT_EQ(count("drop(Clone)"), 0) << "it keeps still";
	// Rises from 0 to 3, falls to 1 and rises again: two leaps, though it goes up in four of the
	// frames.
	for (const float height : {1, 2, 3, 2, 1, 2}) {
		swimmer.SetLocalPosition({0, height});
		Frames(1);
	}
	EXPECT_EQ(count("drop(Clone)"), 2) << "one for each time that it leaps up";
	Frames(20);
	EXPECT_EQ(count("drop(Clone)"), 0);

	auto &spawner = engine.world.Add("fountain").Add<ParticleSpawner>();
	spawner.Load(
		ParseTextTree("spawner count=4 every=9 life=1 cone=0\n\tprefab drop\n\tprefab leaf probability=3", "test")
			.children[0]);
	int leaves = 0;
	// Chances of 1 and 3 make three quarters of 4000 picks, 3000. The spread of such a draw is
	// about 27, so 150 leaves ample room for luck.
	for (int i = 0; i < 4000; ++i)
		leaves += spawner.ChoosePrefab() == "leaf";
	EXPECT_NEAR(leaves, 3000, 150);
	Frames(1);
	EXPECT_EQ(count("drop(Clone)") + count("leaf(Clone)"), 4);
	// The newest child of the root, one of the four just thrown. It is gone after the last frames
	// below, so the reference must not be used then.
	const Node &flying = *engine.world.Root().Children().back();
	EXPECT_NEAR(flying.WorldPosition().y, 1.1f, 0.01f);
	Frames(30);
	EXPECT_LT(flying.WorldPosition().y, 4) << "it would be there without gravity";
	// 56 frames make 1.12 seconds, past the life of 1, and the next throw comes after 9.
	Frames(25);
	EXPECT_EQ(count("drop(Clone)") + count("leaf(Clone)"), 0);
}

TEST_F(WorldTest, ACameraShowsAtLeastItsWidthAndItsHeight) {
	Engine &engine = Start();
	auto &camera = engine.world.Add("Camera").Add<Camera>();
	camera.halfHeight = 10;
	camera.halfWidth = 5;
	// The screen is 108 by 234. Half a width of 5 asks for half a height of 5 × 234 / 108, about
	// 10.8, which is more than the 10 wanted, so the width decides.
	ExpectNear(camera.ToWorld({0, 0}), {-5, 5 * 234 / 108.0f});
	engine.screen.Resize(108, 192);
	Frames(1);
	// Here 5 × 192 / 108 would give about 8.9, less than 10, so the height decides and the width
	// grows to 10 × 108 / 192 = 5.625.
	ExpectNear(camera.ToWorld({0, 0}), {-5.625f, 10});
	ExpectNear({camera.Seen().w, camera.Seen().h}, {11.25f, 20});
}

TEST_F(WorldTest, TheStepsAndTheShareOfTheNextAddUpToTheTime) {
	const Clock &clock = Start().clock;
	for (int frame = 1; frame < 13; ++frame) {
		Frames(1, 1 / 60.0);
		// Frames of 1/60 are shorter than a step of 0.02, so some bring none. The share has to
		// make up for what the steps lack, or movement drawn between two steps would jerk.
		EXPECT_NEAR(clock.FixedNow() + clock.StepShare() * Clock::FixedStep, frame / 60.0, 1e-6);
	}
}

TEST_F(WorldTest, AHiddenScreenNeedsNoDisplayAndNoGameASoundCardOrFont) {
	// Names no driver that exists, so that any attempt to open a display or a sound device fails.
	for (const char *hint : {SDL_HINT_VIDEODRIVER, SDL_HINT_AUDIODRIVER})
		SDL_SetHintWithPriority(hint, "none such", SDL_HINT_OVERRIDE);
	settings.hasSound = true;
	Engine &engine = Start();
	EXPECT_FALSE(engine.audio.HasDevice());
	engine.world.Add("Camera").Add<Camera>();
	const Uint32 background = MiddlePixel(engine, folder.Path() / "shot.png");
	engine.world.Add("cross").Add<Sprite>().SetPicture(engine.pictures.Missing());
	Frames(1);
	EXPECT_NE(MiddlePixel(engine, folder.Path() / "shot.png"), background);

	// The first file is a picture and the second doesn't exist, so no font can be read.
	Font none({folder.Path() / "shot.png", "/no/such/font.ttf"});
	// The renderer draws into this surface and the atlas uses the renderer, so they are declared
	// in this order and destroyed in reverse.
	const Surface memory(SDL_CreateRGBSurfaceWithFormat(0, 64, 64, 32, SDL_PIXELFORMAT_ARGB8888));
	const std::unique_ptr<SDL_Renderer, decltype(&SDL_DestroyRenderer)> renderer(
		SDL_CreateSoftwareRenderer(memory.get()), &SDL_DestroyRenderer);
	Atlas atlas(renderer.get());
	EXPECT_GT(none.Advance(U'夜'), 0);
	EXPECT_TRUE(none.Pixels(atlas, U'夜', 20, 0).region.texture) << "a block stands for it";
	EXPECT_EQ(errors, Lines());
	// Hints hold for the whole process and would reach the tests after this one.
	SDL_ClearHints();
}
