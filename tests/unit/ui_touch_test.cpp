/*
 * Plays a finger on windows written as text and checks who hears it: buttons, scrollers, sliders,
 * lists and a shade with a hole. Tests show a layout, hang counters on the elements of interest,
 * feed presses, moves and releases, and compare clicks or positions. Much of it is about time and
 * place: a tap soon after another may be meant for something that has since gone or been covered,
 * so the pauses between taps are part of what is tested. Where elements overlap, the one written
 * later lies on top.
 */
#include "engine/ui/button.h"
#include "engine/ui/list.h"
#include "engine/ui/progress_bar.h"
#include "engine/ui/scroller.h"
#include "engine/ui/shade.h"
#include "engine/ui/slider.h"
#include "tests/support/ui_test.h"

using namespace engine::ui;
using engine::Vec2;
using Kind = engine::InputEvent::Kind;

namespace {

// Counts clicks by the address of the element. Count has to come before Clicks for an element,
// because Clicks follows the pointer it finds in the map, and for an unknown element that is null.
class UiTouchTest : public UiTest {
protected:
	void Count(Element &element) {
		// The listener holds the counter together with the map, so it can still count whichever of
		// the two goes first.
		auto count = std::make_shared<int>(0);
		element.onClick.Add([count] { ++*count; });
		counts[&element] = count;
	}
	int Clicks(Element &element) { return *counts[&element]; }

	std::map<Element *, std::shared_ptr<int>> counts;
};

}

TEST_F(UiTouchTest, ButtonsClickOnReleaseWithinThem) {
	Component &main =
		Show("button low size=200\nbutton high at=0,1000 size=200 grey\ngroup lid at=0,900 size=50,50 solid");
	auto &low = main.Child<Button>("low"), &high = main.Child<Button>("high");
	Count(low), Count(high);

	Feed(Kind::Press, {100, 100});
	EXPECT_EQ(low.GetController("button").PageName(), "down");
	EXPECT_EQ(Clicks(low), 0);
	Feed(Kind::Release, {100, 100});
	EXPECT_EQ(Clicks(low), 1);
	EXPECT_EQ(low.GetController("button").PageName(), "up");

	// Neither half makes a click: the first presses the button and lets go elsewhere, the second
	// presses elsewhere and lets go on the button.
	Drag({100, 100}, {600, 600}); // the finger thinks better of it
	Drag({600, 600}, {100, 100});
	EXPECT_EQ(Clicks(low), 1);

	Tap(high);
	EXPECT_EQ(Clicks(high), 1) << "a grey button leaves it to its handler what to do";
	high.SetPosition({0, 850}); // below the lid
	// The button now reaches from 850 to 1050 and the lid covers 900 to 950 at its left edge, so
	// this point is on both and the lid takes the tap.
	Tap({25, 925});
	EXPECT_EQ(Clicks(high), 1);
	high.SetTouchable(false);
	Tap({150, 1000});
	EXPECT_EQ(Clicks(high), 1);
}

TEST_F(UiTouchTest, AWindowThatIsPutAwayLetsGoOfWhatIsHeld) {
	auto &button = Show("button low size=200").Child<Button>("low");
	Count(button);
	Feed(Kind::Press, {100, 100});
	engine.input.SetKeyDown(SDLK_a, true);
	engine.sight.SetLost(true);
	Frames(1);
	engine.sight.SetLost(false);
	// A move with no new press must not bring the old one back to life.
	Feed(Kind::Move, {150, 150});
	EXPECT_FALSE(engine.input.IsDown()) << "the system tells nobody of the release";
	EXPECT_FALSE(engine.input.IsKeyDown(SDLK_a));
	EXPECT_EQ(Clicks(button), 0);
	Tap(button);
	EXPECT_EQ(Clicks(button), 1);
}

TEST_F(UiTouchTest, ClicksRiseUntilSomebodyStopsThem) {
	Component &main = Show("group outer size=500\n\tbutton inner size=200");
	Element &outer = main.Child("outer"), &inner = main.Child("inner");
	Count(outer), Count(inner);
	Tap({100, 100});
	EXPECT_EQ(Clicks(outer), 1);
	// Added behind the counter, so the inner button still counts this tap while the outer group no
	// longer hears of it.
	inner.onClick.Add([&] { engine.ui.StopPropagation(); });
	Tap({100, 100});
	EXPECT_EQ(Clicks(inner), 2);
	EXPECT_EQ(Clicks(outer), 1);

	// The outer group holds the button whose click is being told, so both go while the handler
	// still runs.
	inner.onClick.Set([&] { outer.Destroy(); }); // a handler may end its own window
	Tap({100, 100});
	EXPECT_EQ(main.FindChild("outer"), nullptr);
}

TEST_F(UiTouchTest, TheSecondOfTwoClicksIsNotForWhatTheFirstHasOpenedOrLaidBare) {
	Component &main =
		Show("button bag size=200\ncolumn page size=1080,500 scroll solid hidden\n\tbutton close size=200\n"
			 "\tbutton pay size=200\n\tgroup size=3000");
	Element &bag = main.Child("bag"), &page = main.Child("page"), &pay = main.Child("pay");
	Count(bag), Count(pay);
	bag.onClick.Add([&] { page.SetVisible(true); });
	main.Child("close").onPress.Add([&] { page.SetVisible(false); });
	Tap({100, 100});
	// Lands on the close button of the page that the first tap has opened. Were it heard, onPress
	// would hide the page again.
	Tap({130, 130}); // a finger's second tap lies a little beside the first
	EXPECT_TRUE(page.IsVisible());
	Tap(pay);
	EXPECT_EQ(Clicks(pay), 1) << "another place is another tap";
	Wait(0.4f);

	// After the pause this one counts: the press closes the page and lays the bag bare. The tap
	// after it falls on the bag and must not open the page again, so the bag keeps its one click.
	Tap({100, 100});
	Tap({100, 100});
	EXPECT_EQ(Clicks(bag), 1);
	page.SetVisible(true); // by itself, with something else to say
	Tap({100, 100});
	EXPECT_TRUE(page.IsVisible());
	// The rule is about taps. A drag from the same place still scrolls the page.
	Drag({100, 100}, {100, 50});
	EXPECT_GT(main.Child<Component>("page").GetScroller()->Position().y, 0) << "it can be swiped at once";

	main.SetVisible(false);
	// The window is hidden, but this press follows the last so soon that it still counts as the
	// window's. After 0.4 seconds the same press goes to the world.
	Feed(Kind::Press, {100, 100});
	EXPECT_TRUE(engine.ui.IsPointerOverUi()) << "nor is it for the world below";
	Feed(Kind::Release, {100, 100});
	Wait(0.4f);
	Feed(Kind::Press, {100, 100});
	EXPECT_FALSE(engine.ui.IsPointerOverUi());
}

// Two rewards, each with a veil to tap away, over a button that costs something.
TEST_F(UiTouchTest, WhoTapsOnInOnePlaceHitsNoButtonBehindIt) {
	Component &main = Show("button send size=200\nbutton other at=600,0 size=200\n"
						   "button second fill\nbutton first fill");
	Element &send = main.Child("send");
	Count(send), Count(main.Child("other"));
	for (const char *veil : {"first", "second"})
		main.Child(veil).onClick.Add([&main, veil] { main.Child(veil).SetVisible(false); });
	const auto tapEvery = [&](float seconds, int times) {
		for (int tap = 0; tap < times; ++tap) {
			Tap({100, 100});
			Wait(seconds);
		}
	};
	// The veil written last lies on top, so the first tap puts away "first" and the second one
	// "second". The taps after them reach the button, but in the same run of taps at the same
	// place.
	tapEvery(0.35f, 2);
	EXPECT_FALSE(main.Child("second").IsVisible()) << "what fills the screen hears every tap";
	tapEvery(0.35f, 3);
	EXPECT_EQ(Clicks(send), 0);
	Tap(main.Child("other"));
	EXPECT_EQ(Clicks(main.Child("other")), 1) << "another place is another matter";
	Wait(0.35f);
	tapEvery(0.1f, 3);
	EXPECT_EQ(Clicks(send), 3) << "and so is what one turns to from there";

	const auto bury = [&] {
		Wait(0.5f);
		main.Child("second").SetVisible(true), main.Child("first").SetVisible(true);
	};
	// The first two taps clear the veils and the third is ignored. With the wait of tapEvery the
	// pause is then 0.35 + 0.25 = 0.6 seconds, which ends the run, and three quick taps count: 3 +
	// 3 = 6.
	bury();
	tapEvery(0.35f, 3);
	Wait(0.25f);
	tapEvery(0.1f, 3);
	EXPECT_EQ(Clicks(send), 6) << "after a pause all count again";

	bury();
	// Two taps for the veils and three on the button in vain. The sixth, about a second after the
	// first that reached the button (3 × 0.35 = 1.05), is heard.
	tapEvery(0.35f, 5);
	EXPECT_EQ(Clicks(send), 6);
	tapEvery(0.35f, 1);
	EXPECT_EQ(Clicks(send), 7) << "whoever taps it for a second means it";

	bury();
	// Lets the button hear the third tap, the one right after the veils, which the runs above
	// ignore.
	send.hearsQuickTaps = true;
	tapEvery(0.35f, 3);
	EXPECT_EQ(Clicks(send), 8) << "it does no harm";
}

TEST_F(UiTouchTest, WhoLeavesAPopUpByASingleTapMeansWhatHeTurnsTo) {
	Component &main = Show("button open at=0,1000 size=200\nbutton send size=200\nbutton veil fill way-out\n"
						   "button cross size=200 way-out");
	Element &send = main.Child("send"), &veil = main.Child("veil"), &cross = main.Child("cross");
	Count(send);
	for (Element *way : {&veil, &cross})
		way->onClick.Add([way] { way->SetVisible(false); });
	// Brings back the veil but not the cross, so later runs need one tap to reach the button, not
	// two.
	const auto tapEvery = [&](float seconds, int times) {
		for (int tap = 0; tap < times; ++tap) {
			Tap({100, 100});
			Wait(seconds);
		}
		Wait(0.5f);
		veil.SetVisible(true);
	};
	// One tap for the cross, one for the veil, and the third counts although it comes just 0.35
	// seconds later. Behind veils that are not marked as a way out, such a tap is lost.
	tapEvery(0.35f, 3);
	EXPECT_EQ(Clicks(send), 1) << "by the cross, by the veil, and on";
	tapEvery(0.1f, 3);
	EXPECT_EQ(Clicks(send), 1) << "a double click isn't for it";
	// The first tap ends the veil, and of the two that follow, 0.25 and 0.5 seconds later, one
	// counts.
	tapEvery(0.25f, 3);
	EXPECT_EQ(Clicks(send), 2);

	veil.SetVisible(false);
	main.Child("open").onClick.Add([&] { veil.SetVisible(true); });
	// The button lies below the veil that its click shows, so the later taps land on a way out, at
	// the place and in the rhythm of the tap that opened it.
	for (int tap = 0; tap < 3; ++tap) {
		Tap({100, 1100});
		Wait(0.35f);
	}
	EXPECT_TRUE(veil.IsVisible()) << "the taps that have opened a pop-up don't close it";
}

TEST_F(UiTouchTest, ChoicesWaitForAHandThatTapsOn) {
	Component &main = Show("group cards fill hidden\n\tbutton card at=0,1000 size=400");
	Element &cards = main.Child("cards"), &card = main.Child("card");
	Count(card);
	// The cards lie elsewhere than the tap before them, so the rule about one place doesn't cover
	// them. KeepFromHaste makes them wait for a pause or for long tapping wherever the finger was.
	const auto deal = [&] {
		cards.SetVisible(true);
		cards.KeepFromHaste();
	};
	Tap({900, 300}); // into the world, as all before
	deal();
	// Taps at about 0.33, 0.66, 0.99 and 1.32 seconds after the deal are ignored. The fifth, at
	// about 1.65, counts.
	for (int tap = 0; tap < 4; ++tap) {
		Wait(0.33f);
		Tap(card);
	}
	EXPECT_EQ(Clicks(card), 0);
	Wait(0.33f);
	Tap(card);
	EXPECT_EQ(Clicks(card), 1) << "whoever taps on for so long has seen it";
	deal();
	Wait(0.55f);
	Tap(card);
	EXPECT_EQ(Clicks(card), 2) << "so has he who pauses";
}

TEST_F(UiTouchTest, QuickTapsOnOneButtonAllCount) {
	Show("list rows item=Row h=1000", "component Row size=1080,100\n\tbutton buy size=200,100\n");
	auto &list = engine.ui.Top().Child<List>("rows");
	int bought = 0;
	list.render = [&](int, Component &row) {
		// Rows are rendered anew after each purchase. Set keeps one handler in a row that is used
		// again, where Add would pile them up and one tap would buy several times.
		row.Child("buy").onClick.Set([&] {
			++bought;
			list.ReturnRows();
			list.SetCount(5);
		});
	};
	list.SetCount(5);
	Frames(1);
	// Rows are 100 high, so these taps hit the rows 0, 1, 0, 2 and 0. The places are close and the
	// rows are rebuilt in between, yet no tap may be lost.
	for (const Vec2 point : {Vec2{100, 95}, {100, 105}, {100, 95}, {100, 250}, {100, 50}})
		Tap(point);
	EXPECT_EQ(bought, 5);
}

TEST_F(UiTouchTest, CodePressesLikeAFinger) {
	auto &button = Show("button size=200 go").Child<Button>("go");
	Count(button);
	// Without a click this shows the button pressed for a moment, and it comes up again by itself.
	// The call further down leaves out the argument and clicks as well.
	engine.ui.FireClick(button, false);
	EXPECT_EQ(button.GetController("button").PageName(), "down");
	EXPECT_EQ(Clicks(button), 0);
	Wait(0.2f);
	EXPECT_EQ(button.GetController("button").PageName(), "up");
	engine.ui.FireClick(button);
	EXPECT_EQ(Clicks(button), 1);
}

TEST_F(UiTouchTest, AScrollIsNeverAClick) {
	Component &main = Show("column page size=1080,500 scroll\n\tbutton go h=200 left=0 right=0\n\tgroup h=2000");
	Element &button = main.Child("go");
	Scroller &scroller = *main.Child<Component>("page").GetScroller();
	Count(button);
	// Begins on the button and moves up by 130. Part of that may go into telling a scroll from a
	// tap, so 80 is enough here.
	Drag({500, 190}, {500, 60});
	EXPECT_GT(scroller.Position().y, 80);
	const float released = scroller.Position().y;
	Wait(0.3f);
	EXPECT_GT(scroller.Position().y, released + 50) << "it flies on";
	Tap({500, 100}); // stops it, and no more
	const float caught = scroller.Position().y;
	Wait(1);
	EXPECT_EQ(scroller.Position().y, caught);
	EXPECT_EQ(Clicks(button), 0);

	scroller.SetFraction(1);
	EXPECT_TRUE(scroller.IsAtEnd());
	// The content is 200 + 2000 high and the view 500, so it ends at 2200 - 500 = 1700.
	EXPECT_EQ(scroller.Position().y, 1700);
	Drag({500, 400}, {500, 100}); // beyond the end, and back
	EXPECT_GT(scroller.Position().y, 1700);
	Wait(1);
	EXPECT_EQ(scroller.Position().y, 1700);
}

// The finger has its own rate of moves, apart from the frames, as on a real device. A throw has to
// keep its speed however many moves fall into a frame, and a finger that rests before it lifts
// must not throw at all.
TEST_F(UiTouchTest, AThrownListKeepsThePaceOfTheFinger) {
	constexpr double pace = 2400, stroke = 0.17; // units a second, and seconds
	Scroller &scroller =
		*Show("column page size=1080,1500 scroll\n\tgroup h=20000").Child<Component>("page").GetScroller();
	struct Case {
		double movesPerSecond;
		std::vector<double> frames; // they take turns
		double rest = 0;
	};
	for (const auto &[movesPerSecond, frames, rest] :
		 {Case{1000, {0.0167}}, Case{125, {0.0167}}, Case{60, {0.0167}}, Case{125, {0.008, 0.03, 0.014}},
		  Case{1000, {0.033}}, Case{125, {0.0167}, 0.08}}) {
		SCOPED_TRACE(fmt::format("{} moves a second, frames of {}, a rest of {}", movesPerSecond, frames[0], rest));
		scroller.ScrollTo({0, 0});
		Feed(Kind::Press, {500, 1400});
		double now = 0, move = 0, finger = 1400;
		size_t frame = 0;
		const auto step = [&] { // answers how fast the content was, in parts of the finger's pace
			const double seconds = frames[frame++ % frames.size()];
			now += seconds;
			// Catches up with the moves that the finger has made until now, but not beyond the end
			// of the stroke. The last place is kept, because the release starts from there.
			for (; move < std::min(now, stroke); move += 1 / movesPerSecond)
				engine.input.Feed({Kind::Move, {500, finger = 1400 - pace * move}});
			if (now > stroke + rest) // it rolls a little as it is lifted
				for (const Kind kind : {Kind::Move, Kind::Release})
					engine.input.Feed({kind, {500, finger - 3}});
			const float before = scroller.Position().y;
			engine.Step(seconds);
			// One means as fast as the finger: in a frame of 0.0167 seconds at 2400 units a
			// second, that is about 40 units.
			return (scroller.Position().y - before) / (pace * seconds);
		};
		// Stops one frame short of the release. With frames of 0.0167 it makes ten steps, to 0.167
		// seconds, and the next one passes 0.17 and lifts the finger. So the checks below see the
		// frame of the release and the one after it.
		while (now <= stroke + rest - frames[frame % frames.size()])
			step();
		for (int after = 0; after < 2; ++after)
			EXPECT_NEAR(step(), rest > 0 ? 0 : 0.95, 0.1) << after;
	}
}

TEST_F(UiTouchTest, InnerScrollingTakesItsOwnDirection) {
	Component &main = Show(
		"column page size=1080,500 scroll\n\trow strip size=1080,300 scroll\n\t\tgroup size=3000,300\n\tgroup h=2000");
	Scroller &page = *main.Child<Component>("page").GetScroller(),
			 &strip = *main.Child<Component>("strip").GetScroller();
	// 400 to the left and 10 up: the strip takes it and the page around it stays.
	Drag({900, 150}, {500, 140});
	EXPECT_GT(strip.Position().x, 300);
	EXPECT_EQ(page.Position().y, 0);
	// Lets the flight of the strip end, or its place would change during the second drag by
	// itself.
	Wait(3);
	const float rested = strip.Position().x;
	Drag({500, 250}, {510, 50});
	EXPECT_GT(page.Position().y, 100);
	EXPECT_EQ(strip.Position().x, rested);
}

TEST_F(UiTouchTest, SliderFollowsTheFingerInsteadOfScrolling) {
	Component &main = Show("column page size=1080,500 scroll=both\n\tslider volume size=1000,100 max=10\n\t\tgroup bar "
						   "left=0 right=0 h=20\n\t\tgroup grip size=40\n\tgroup size=3000");
	auto &slider = main.Child<Slider>("volume");
	int changes = 0;
	slider.onChanged.Add([&] { ++changes; });
	// The slider has 1000 units for 10 values, so x = 110 gives 1 and x = 720 gives 7, and the
	// grip rests at 7 × 100 = 700. The finger ends far below the slider, which still follows it.
	Drag({110, 50}, {720, 300});
	EXPECT_EQ(slider.Value(), 7);
	EXPECT_EQ(changes, 7) << "1 to 7";
	EXPECT_EQ(main.Child("grip").RootArea().Center().x, 700);
	EXPECT_EQ(main.Child<Component>("page").GetScroller()->Position(), Vec2(0, 0));
}

TEST_F(UiTouchTest, ProgressRunsToItsValue) {
	// The bar and the group inside it have the same name, and the search from the window finds the
	// outer one.
	auto &bar = Show("progress bar size=400,40 max=200\n\tgroup bar left=0 right=0 h=40").Child<ProgressBar>("bar");
	int done = 0;
	bar.AnimateTo(100, 0.5).OnDone([&] { ++done; });
	engine.clock.timeScale = 0; // windows go on while the battle stands still
	Wait(0.25f);
	EXPECT_GT(bar.Value(), 10);
	EXPECT_EQ(done, 0);
	Wait(0.3f);
	EXPECT_EQ(bar.Value(), 100);
	// 100 of 200 is half of the width of 400. A value beyond the maximum, as below, fills the bar
	// and doesn't stretch it.
	EXPECT_EQ(bar.Children()[0]->Width(), 200);
	EXPECT_EQ(done, 1);
	bar.SetValue(900);
	EXPECT_EQ(bar.Children()[0]->Width(), 400);
}

TEST_F(UiTouchTest, ShadeLetsTouchesThroughItsHoleOnly) {
	Component &main = Show("button go at=100,100 size=200\nbutton no at=500,100 size=200\nshade lid fill solid");
	Element &go = main.Child("go"), &no = main.Child("no");
	Count(go), Count(no);
	// The shade fills the window and is solid, so it takes what falls beside the hole, like the
	// tap on the second button.
	main.Child<Shade>("lid").SetHole(go.RootArea(), 20);
	Tap(no);
	Tap(go);
	EXPECT_EQ(Clicks(go), 1);
	EXPECT_EQ(Clicks(no), 0);
}

TEST_F(UiTouchTest, ThePointerIsTheWindowsOwnUntilTheFrameAfterItsRelease) {
	Show("button pick size=200");
	Tap({100, 100});
	EXPECT_TRUE(engine.ui.IsPointerOverUi());
	Frames(1);
	EXPECT_FALSE(engine.ui.IsPointerOverUi());
}
