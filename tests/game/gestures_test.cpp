/*
 * Feeds fingers and the wheel to an InputController and checks the events it sends. Each listener
 * adds a word to seen, and Frame returns and empties it, so an expectation tells everything that
 * one frame caused. Glides are collected apart, since they go on for many frames after the finger
 * is gone. The controller is updated by hand after the game's own frame.
 */
#include "battle/spare/input_controller.h"
#include "data/event_ids.h"
#include "engine/world/camera.h"
#include "engine/world/node.h"
#include "tests/support/game_test.h"

using namespace Main;
using engine::Vec2;
using Kind = engine::InputEvent::Kind;

namespace {

constexpr float Unit = 120; // root units in one of the world's, as the camera below sees it

// The reader has its turn after each frame, so it sees that frame's input.
class GesturesTest : public GameTest {
protected:
	void SetUp() override {
		GameTest::SetUp();
		engine::Camera &camera = player.Engine().world.Add("Camera").Add<engine::Camera>();
		// Half the height of the screen in world units, so that 120 root units make one. On a
		// screen 1920 high this would be 960 / 120 = 8.
		camera.halfHeight = player.Engine().screen.RootSize().y / 2 / Unit;
		reader.emplace(camera);
		JXLite::EventManager &bus = JXLite::VadoZavu::EventMgr();
		bus.AddListener(EventConfig::DownEvent, *this, &GesturesTest::OnDown);
		bus.AddListener(EventConfig::LongPressEvent, *this, &GesturesTest::OnLongPress);
		bus.AddListener(EventConfig::MoveEvent, *this, &GesturesTest::OnMove);
		bus.AddListener(EventConfig::UpEvent, *this, &GesturesTest::OnUp);
		bus.AddListener(EventConfig::MoveUpInertance, *this, &GesturesTest::OnGlide);
		bus.AddListener(EventConfig::ScaleEvent, *this, &GesturesTest::OnZoom);
		bus.AddListener(EventConfig::MultFingers, *this, &GesturesTest::OnFingers);
	}

	void OnDown(const Struct::DownEvent *down) { Tell("down", down->WPos); }
	void OnLongPress(const Struct::DownEvent *) { seen += "long "; }
	void OnMove(const Struct::MoveEvent *move) { Tell("move", move->NewWPos - move->OldWPos); }
	// The number tells how the touch ended: in the tests below 1 follows a tap, 2 a drag or a long
	// press, and 0 a pinch.
	void OnUp(const Struct::UpEvent *up) { seen += fmt::format("up{} ", static_cast<int>(up->State)); }
	void OnGlide(const Struct::MoveUpInertance *glide) { glides.push_back(glide->Offset.x); }
	void OnZoom(const Struct::ScaleEvent *zoom) { seen += fmt::format("zoom{:.2f} ", zoom->Dis); }
	void OnFingers() { seen += "fingers "; }
	void Tell(const char *what, Vec2 where) { seen += fmt::format("{}({:.2f},{:.2f}) ", what, where.x, where.y); }

	// One frame in which the fingers do this. Positions are root units from the middle of the screen.
	std::string Frame(std::initializer_list<std::pair<Kind, Vec2>> fingers = {}) {
		// Fingers are numbered by their place in the list, so a finger must keep its place from
		// one call to the next.
		int pointer = 0;
		for (const auto &[kind, place] : fingers)
			player.Engine().input.Feed({.kind = kind,
										.position = player.Engine().screen.RootSize() / 2.0f + place,
										.pointer = pointer++,
										.isFinger = true});
		player.Frame();
		reader->Update();
		return std::exchange(seen, {});
	}

	std::optional<InputController> reader;
	std::string seen;
	std::vector<float> glides;
};

}

TEST_F(GesturesTest, ATapIsAPressAndARelease) {
	// The screen counts downwards and the world upwards, so 120 to the right and 120 down is (1,
	// -1).
	EXPECT_EQ(Frame({{Kind::Press, {Unit, Unit}}}), "down(1.00,-1.00) ");
	EXPECT_EQ(Frame({{Kind::Release, {Unit, Unit}}}), "up1 ");
	EXPECT_EQ(Frame(), "");
}

// Slow fingers tremble; only a quick one drags.
TEST_F(GesturesTest, AFingerThatRestsPressesLongInEveryFrame) {
	// The finger creeps 2 units a frame, 60 in all, without a move being told. Once the long press
	// has begun, each later frame must repeat it.
	Frame({{Kind::Press, {0, 0}}});
	int first = 0;
	for (int i = 1; i <= 30; ++i)
		if (Frame({{Kind::Move, {2.0f * static_cast<float>(i), 0}}}) == "long ") {
			first = first ? first : i;
		} else {
			ASSERT_EQ(first, 0) << "frame " << i;
		}
	// 0.3 seconds are 18 frames at 60 a second.
	EXPECT_NEAR(first, 18, 1) << "0.3 seconds";
	// From 60 to 90 in one frame is fast enough: 30 / 120 = 0.25.
	EXPECT_EQ(Frame({{Kind::Move, {90, 0}}}), "move(0.25,0.00) ");
	EXPECT_EQ(Frame({{Kind::Release, {90, 0}}}), "up2 ");
}

// 24 root units a frame are 0.2 in the world, or 12 a second.
TEST_F(GesturesTest, ADragGlidesOnAndComesToRest) {
	Frame({{Kind::Press, {0, 0}}});
	for (int i = 1; i <= 5; ++i)
		EXPECT_EQ(Frame({{Kind::Move, {24.0f * static_cast<float>(i), 0}}}), "move(0.20,0.00) ");
	EXPECT_EQ(Frame({{Kind::Release, {120, 0}}}), "up2 ");
	for (int i = 0; i < 120; ++i)
		Frame();
	// 12 units a second lose nine tenths a second, until they are slower than one.
	ASSERT_FALSE(glides.empty());
	// The glide's offset points against the finger's way.
	EXPECT_NEAR(glides.front(), -0.2f, 0.01f);
	// 12 falls to 1 after log10(12) = 1.08 seconds, which is about 65 frames.
	EXPECT_NEAR(static_cast<float>(glides.size()), 65, 2);
	// The glide is over, and nothing of the drag may turn this tap into another.
	Frame({{Kind::Press, {0, 0}}});
	EXPECT_EQ(Frame({{Kind::Release, {0, 0}}}), "up1 ");
}

TEST_F(GesturesTest, AFrameThatTookNoTimeLeavesNoGlide) {
	Frame({{Kind::Press, {0, 0}}});
	player.Engine().input.Feed({Kind::Move, {0, 0}});
	// Steps the engine itself, as the frame has to last 0 seconds. A speed taken as distance over
	// time would be infinite or no number, and would reach the glide after the release.
	player.Engine().Step(0);
	reader->Update();
	Frame({{Kind::Release, {0, 0}}});
	for (const float glide : glides)
		EXPECT_TRUE(std::isfinite(glide));
}

// With two fingers down there is no press or move, but a word in every frame. Their distance grows
// from 100 to 110 for a zoom of 1. With three fingers, the first two part from 50 to 60 and
// nothing zooms.
TEST_F(GesturesTest, TwoFingersZoomByTheirDistanceAndThreeDoNot) {
	EXPECT_EQ(Frame({{Kind::Press, {-50, 0}}, {Kind::Press, {50, 0}}}), "fingers ");
	EXPECT_EQ(Frame({{Kind::Move, {-50, 0}}, {Kind::Move, {50, 0}}}), "fingers ") << "the first move only measures";
	EXPECT_EQ(Frame({{Kind::Move, {-55, 0}}, {Kind::Move, {55, 0}}}), "fingers zoom1.00 ");
	EXPECT_EQ(Frame(), "fingers ");
	EXPECT_EQ(Frame({{Kind::Release, {-55, 0}}, {Kind::Release, {55, 0}}}), "up0 ") << "the end of a pinch is no tap";
	Frame({{Kind::Press, {0, 0}}, {Kind::Press, {50, 0}}, {Kind::Press, {90, 0}}});
	EXPECT_EQ(Frame({{Kind::Move, {0, 0}}, {Kind::Move, {60, 0}}, {Kind::Move, {95, 0}}}), "fingers ");
}

// The first finger rests beyond the time of a long press and is lifted while two others are down.
// If its start were kept, the new press at the end would count as long at once.
TEST_F(GesturesTest, APressCountsItsOwnTimeAfterAReleaseAmongOtherFingers) {
	Frame({{Kind::Press, {0, 0}}});
	for (int i = 0; i < 30; ++i)
		Frame();
	Frame({{Kind::Move, {0, 0}}, {Kind::Press, {50, 0}}, {Kind::Press, {90, 0}}});
	EXPECT_EQ(Frame({{Kind::Release, {0, 0}}}), "fingers ");
	// Fed directly, since Frame would number these two from 0.
	for (const int pointer : {1, 2})
		player.Engine().input.Feed({.kind = Kind::Release, .pointer = pointer, .isFinger = true});
	Frame();
	EXPECT_EQ(Frame({{Kind::Press, {Unit, Unit}}}), "down(1.00,-1.00) ");
}

TEST_F(GesturesTest, ANotchOfTheWheelZoomsByOne) {
	// A notch arrives as 0.1 and is told as 1.
	player.Engine().input.Feed({.kind = Kind::Wheel, .wheel = 0.1f});
	EXPECT_EQ(Frame(), "zoom1.00 ");
}
