/*
 * Checks the layout language from its text to what stands on the screen: places and sizes, pages,
 * components built on others, transitions, mistakes and text. A test shows a layout as a window,
 * finds elements by name and compares their areas, which are in layout units and not in pixels.
 * What the layouts complain about is gathered in a list, so a test can demand one exact line or
 * none. Some of the text tests lay out a block directly, without a window.
 */
#include "engine/ui/layouts.h"

#include "engine/ui/button.h"
#include "engine/ui/image.h"
#include "engine/ui/list.h"
#include "engine/ui/text.h"
#include "tests/support/ui_test.h"

using namespace engine::ui;
using engine::Rect;
using engine::Vec2;

namespace {

class UiLayoutsTest : public UiTest {
protected:
	Rect AreaOf(std::string_view path) { return engine.ui.Top().Child(path).RootArea(); }
};

}

TEST_F(UiLayoutsTest, PlacesHoldOnEveryScreen) {
	Show("group a left=40 right=40 top=10 h=20\n"
		 "group b right=32 bottom=32 size=100\n"
		 "group c middle-x=0 top=50% size=50%,10%-34\n"
		 "row d left=0 right=0 bottom=200 gap=10 pad=20,0 justify=end\n\tgroup e size=100\n\tgroup f size=50\n\tgroup "
		 "g size=30 hidden");
	// The screen is 1080 by 2340 units here, so 40 on both sides leave a width of 1000.
	EXPECT_EQ(AreaOf("a"), Rect(40, 10, 1000, 20));
	EXPECT_EQ(AreaOf("b"), Rect(948, 2208, 100, 100));
	// The height is 10% of 2340 less 34, which is 200; the width of 540 leaves 270 on either side.
	EXPECT_EQ(AreaOf("c"), Rect(270, 1170, 540, 200));
	// The row ends at 1060, inside its padding. "f" takes 1010 to 1060, and after a gap of 10 "e"
	// takes 900 to 1000. The hidden "g" takes neither room nor a gap.
	EXPECT_EQ(AreaOf("e"), Rect(900, 2040, 100, 100));
	EXPECT_EQ(AreaOf("f"), Rect(1010, 2040, 50, 50));
	engine.screen.Resize(540, 960);
	Frames(1);
	// The width remains 1080 units at any number of pixels, so 540 by 960 pixels are 1920 units
	// high, and 1920 - 32 - 100 is 1788.
	EXPECT_EQ(AreaOf("b"), Rect(948, 1788, 100, 100));
	EXPECT_EQ(AreaOf("c").y, 960);
}

TEST_F(UiLayoutsTest, ContentGivesTheSizeAndHiddenThingsNone) {
	Component &main = Show("column box at=100,100 pad=10 gap=5\n\tgroup a size=100,50\n\tgroup b size=200,50\ngroup "
						   "after at=0,900 size=10");
	// The width is the widest child and twice the padding, 200 + 20. The height is 10 + 50 + 5 +
	// 50 + 10.
	EXPECT_EQ(main.Child("box").Size(), Vec2(220, 125));
	main.Child("a").SetVisible(false);
	EXPECT_EQ(main.Child("box").Size(), Vec2(220, 70)) << "true at once, not a frame later";
	EXPECT_EQ(AreaOf("b").y, 110);
}

TEST_F(UiLayoutsTest, PagesChangeWhatTheLayoutSays) {
	// In a condition "," means or and "&" means and. The lamp therefore needs the night as well as
	// one of the two pages of "state".
	Component &main = Show("text note \"closed\" left=0 color=#ff0000\n"
						   "\ton state:open \"open\" left=50\n"
						   "group lamp size=10 show=state:open,done&day:night\n"
						   "controller state closed open done\ncontroller day noon night");
	auto &note = main.Child<Text>("note");
	main.GetController("state").SetPage(1);
	EXPECT_EQ(note.GetText(), "open");
	EXPECT_EQ(note.X(), 50);
	EXPECT_FALSE(main.Child("lamp").IsVisible());
	main.GetController("day").SetPage("night");
	EXPECT_TRUE(main.Child("lamp").IsVisible());
	main.GetController("state").SetPage("closed");
	// Leaving the page brings back what the element's own line says, for the text as well as for
	// the place.
	EXPECT_EQ(note.GetText(), "closed");
	EXPECT_EQ(note.X(), 0);
	EXPECT_TRUE(errors.empty()) << errors.front();
}

TEST_F(UiLayoutsTest, UsedComponentsTakeSettingsOfTheirOwn) {
	Component &main = Show("Card one \"One\" .wide\nCard two \"Two\" h=300\n\tset badge size=60 \"!\"",
						   "style wide w=900\n"
						   "button Card size=400,200\n\ttext title\n\ttext badge right=0 top=0 size=20\n");
	// The style gives only a width, so the height of 200 still comes from the component.
	EXPECT_EQ(main.Child("one").Size(), Vec2(900, 200));
	EXPECT_EQ(main.Child("two").Size(), Vec2(400, 300));
	EXPECT_EQ(main.Child("two").ShownText(), "Two");
	EXPECT_EQ(main.Child("two/badge").Size(), Vec2(60, 60));
	// The setting for the badge in "two" must not reach the component that both cards share.
	EXPECT_EQ(main.Child("one/badge").Size(), Vec2(20, 20));
}

TEST_F(UiLayoutsTest, PartsAreBuiltOnRenamedAndAddedTo) {
	Component &main = Show("controller outer a b\n"
						   "Frame panel\n"
						   "\tcontroller inner a b\n"
						   "\tset lamp name=light alpha=0.5\n"
						   "\ttext note show=outer:b&inner:b\n"
						   "group own\n\tgroup deep\n\t\ttext title \"own\"",
						   "component Frame\n\tcontroller lit no yes\n\ttext title\n"
						   "\tbox lamp front\n\t\ton lit:yes alpha=0.9\n");
	auto &panel = main.Child<Component>("panel");
	EXPECT_EQ(main.Child("title").ShownText(), "own") << "before those inside of parts";
	// "front" keeps the lamp behind the added note in the list of children, even under its new
	// name.
	EXPECT_EQ(panel.Children().back()->name, "light");
	panel.GetController("lit").SetPage("yes");
	panel.GetController("lit").SetPage("no");
	// Leaving the page must return to the 0.5 set from outside, not to the value the component
	// began with.
	EXPECT_EQ(main.Child("light").alpha, 0.5f);
	// The note depends on a controller of the window and on one of its own panel. Both are turned
	// on, then one is turned back, so that each is seen to hide it alone.
	for (Controller *last : {&main.GetController("outer"), &panel.GetController("inner")}) {
		main.GetController("outer").SetPage(1), panel.GetController("inner").SetPage(1);
		EXPECT_TRUE(main.Child("note").IsVisible());
		last->SetPage(0);
		EXPECT_FALSE(main.Child("note").IsVisible());
	}
	EXPECT_EQ(errors, std::vector<std::string>());
}

TEST_F(UiLayoutsTest, TabsAndSwitchesTurnTheirPages) {
	Component &main = Show("controller tab one two\n"
						   "row\n\tbutton a size=200 turns=tab:one\n\tbutton b size=200 turns=tab:two\n"
						   "\tbutton c size=200 turns=status\n\t\tcontroller status off on");
	auto &a = main.Child<Button>("a"), &b = main.Child<Button>("b"), &c = main.Child<Button>("c");
	EXPECT_TRUE(a.IsSelected());
	int heard = -1;
	b.onClick.Set([&] { heard = main.GetController("tab").Page(); });
	Tap(b);
	// The page has turned before the click is told, so a handler already finds the new one.
	EXPECT_EQ(heard, 1);
	EXPECT_TRUE(b.IsSelected() && !a.IsSelected());
	// Without a page after its name, a tap moves the controller on to its next page and from the
	// last back to the first.
	for (const char *page : {"on", "off"}) {
		Tap(c);
		EXPECT_EQ(c.GetController("status").PageName(), page);
	}
}

TEST_F(UiLayoutsTest, SharedTransitionsPlayOnAnyChild) {
	Component &main = Show("group panel\nlist rows item=Row count=1\ntransition open Open like=grow of=panel",
						   "transition grow\n\t. scale 0:0 2:1 linear\n"
						   "component Row size=10\n\tgroup dot\n\ttransition idle always like=grow of=dot\n");
	main.GetTransition("Open").Play();
	// Transitions are found whatever the case of their letters.
	EXPECT_TRUE(main.GetTransition("open").IsPlaying());
	main.Child<List>("rows").SetCount(0);
	main.Child<List>("rows").SetCount(1);
	Wait(1);
	// The scale goes evenly from 0 to 1 in two seconds, so after one second it is a half.
	EXPECT_NEAR(main.Child("panel").motion.scale.x, 0.5f, 0.02f);
	EXPECT_NEAR(main.Child("dot").motion.scale.x, 0.5f, 0.02f) << "a row from the pool moves again";
	EXPECT_EQ(errors, std::vector<std::string>());
}

// Each mistake is one line in the log that names the place, and the window shows what it can.
TEST_F(UiLayoutsTest, MistakesNameTheirLine) {
	const struct {
		const char *layout, *complaint;
	} cases[] = {
		{"group a size=ten", "ui/Test.ui:2: a: size=ten makes no sense"},
		{"group a colour=red", "ui/Test.ui:2: there is no setting \"colour\" for group"},
		{"text a color=reddish", "ui/Test.ui:2: a: there is no colour reddish"},
		{"image a picture=nobody", "ui/Test.ui:2: a: there is no picture nobody"},
		{"Nothing a size=100 \"x\"", "ui/Test.ui:2: there is no kind of element called Nothing"},
		{"group a .lost", "ui/Test.ui:2: there is no style .lost"},
		{"group a\n\ton state:open alpha=0", "ui/Test.ui:3: \"state:open\" names no controller and its pages"},
		{"list a item=Nothing sample=3", "ui/Test.ui:2: there is no component Test/Nothing"},
		{"text a \"unfinished", "ui/Test.ui:2: a text has no closing quote"},
		{"list a item=Broken count=9", "ui/Test.ui:4: there is no setting \"colour\" for component"},
		{"group a .circle", "ui/Test.ui:5: the style .circle contains itself"},
		{"transition a like=none", "ui/Test.ui:2: there is no shared transition none"},
		{"Main a", "ui/Test.ui:2: Main contains itself"},
	};
	for (const auto &[layout, complaint] : cases) {
		errors.clear();
		Component &main =
			Show(std::string(layout) + "\ngroup after size=10", "component Broken colour=red\nstyle circle .circle");
		// The broken component and style are in the file of every case but are only complained
		// about where they are used. Nine rows of a broken component still make one line.
		EXPECT_EQ(errors, std::vector<std::string>{complaint});
		EXPECT_EQ(main.Child("after").Size(), Vec2(10, 10));
		engine.Draw();
		main.Destroy();
	}
	errors.clear();
	engine.ui.GetLayouts().Create("Nowhere", "Main");
	EXPECT_EQ(errors, std::vector<std::string>{"there is no component Nowhere/Main"});
}

TEST_F(UiLayoutsTest, MissingChildrenAreToldOnceAndHarmless) {
	Component &main = Show("group a");
	for (int i = 0; i < 3; ++i) {
		main.Child<Text>("lost").SetText("x");
		main.Child<Button>("gone").GetController("state").SetPage(7);
		main.GetTransition("never").Play();
	}
	// Three different things are missing and each is asked for three times. A controller of a
	// missing child adds no complaint of its own.
	EXPECT_EQ(errors.size(), 3u);
}

TEST_F(UiLayoutsTest, TextReadsItsMarkup) {
	Component &main = Show("text a font=40\ntext b font=40 \"wide\"");
	auto &text = main.Child<Text>("a");
	const auto shown = [&](std::string_view marked) {
		text.SetText(marked);
		return text.ShownText();
	};
	EXPECT_EQ(shown("[color=#f00,#888]a[/color][size=60]b[/size]<br>c<img src='ui://Common/x' width='50%'/>"), "ab\nc");
	// A tag left open holds to the end of the text and is not shown.
	EXPECT_EQ(shown("[color=#f00]never closed [size=20]either"), "never closed either");
	// What doesn't read as a whole tag stays as text, while a closing tag without a beginning
	// vanishes.
	EXPECT_EQ(shown("[color=#f00 1 < 2 [3] </b>"), "[color=#f00 1 < 2 [3] ");
	text.SetVariable("TITLE", "[x]");
	EXPECT_EQ(shown("{TITLE} and {TITLE}"), "[x] and [x]");

	const std::string name = "[size=900]<br>&lt;<img src='x'/> & [/color]";
	// A name full of markup must come out letter by letter and must not close the colour around
	// it.
	EXPECT_EQ(shown("[color=#f00]" + engine::TextBlock::Escaped(name) + "[/color]!"), name + "!");

	text.SetText("wide");
	const Vec2 small = text.Size();
	text.SetText("[size=80]wide[/size]");
	EXPECT_GT(text.Height(), small.y * 1.5f);
	EXPECT_NEAR(text.Width(), small.x * 2, 1);
	text.SetText("one two three");
	text.SetWidth(small.x);
	// The width has room for one word a line, so three words need three lines.
	EXPECT_GT(text.Height(), small.y * 2.5f) << "a given width breaks lines";
}

TEST_F(UiLayoutsTest, PicturesAndWordsInATextKeepTheirDistance) {
	Component &main = Show("text square font=40 \"<img src='x' width='200%' height='100%'/>\"\n"
						   "text plain font=40 \"go on\"\ntext outlined font=40 outline=6 \"go on\"");
	const auto size = [&](const char *name) { return main.Child<Text>(name).Size(); };
	EXPECT_NEAR(size("square").x, size("square").y, 0.1f);
	// An outline of 6 widens the text by half of that, not by 6 on each side.
	EXPECT_NEAR(size("outlined").x, size("plain").x + 3, 0.1f);
}

TEST_F(UiLayoutsTest, ChineseBreaksAnywhereButBesideItsMarks) {
	const struct {
		const char *text;
		// The mark "，" may not begin a line, so it takes "二" along and "三" needs a third one. "（"
		// may not end a line and moves down to "二" in the same way.
		int lines;
	} cases[] = {{"一二三四", 2}, {"一二，三", 3}, {"一（二三", 3}, {"一，二。", 2}};
	for (const auto &[text, lines] : cases) { // two characters fit a line
		engine::TextBlock block;
		block.Set(text, {.size = 40}, 81, engine.font, engine.pictures);
		EXPECT_EQ(block.LineCount(), lines) << text;
	}
}

TEST_F(UiLayoutsTest, CentredLinesAreBalancedAndUnitsStayWithTheirNumbers) {
	// A width of 0 sets no limit, which gives the natural width of a text. The second value is the
	// width of the widest line.
	const auto laid = [&](const char *text, float width, engine::Align align = engine::Align::Start) {
		engine::TextBlock block;
		block.Set(text, {.size = 40, .align = align}, width, engine.font, engine.pictures);
		return std::pair(block.LineCount(), block.Size().x);
	};
	const char *words = "Please put it on the wall again\nand";
	const float room = laid("Please put it on the wall", 0).second + 1;
	EXPECT_EQ(laid(words, room), std::pair(3, room - 1));
	// Balancing must not cost a further line; it only moves words down from the long first one.
	EXPECT_EQ(laid(words, room, engine::Align::Middle).first, 3);
	EXPECT_LT(laid(words, room, engine::Align::Middle).second, room * 0.7f) << "\"again\" stands alone";

	for (const auto &[text, upTo] :
		 std::initializer_list<std::pair<const char *, const char *>>{{"Every 8 s", "Every 8"},
																	  {"Over 3 × 3", "Over 3 ×"},
																	  {"An ember II", "An ember"},
																	  {"每隔14秒", "每隔14"},
																	  {"每隔14 秒", "每隔14"},
																	  {"守住第3关", "守住第3"},
																	  {"守住第3", "守住第"}}) {
		// The line has room for all but the last piece. Broken there, it would be as wide as
		// "Every 8"; a narrower one shows that the 8 went down together with its "s".
		const auto [lines, width] = laid(text, laid(upTo, 0).second + 1);
		EXPECT_EQ(lines, 2);
		EXPECT_LT(width, laid(upTo, 0).second - 1) << text;
	}
}

TEST_F(UiLayoutsTest, ABrokenPictureNamesItsLine) {
	engine::WriteFileAtomically(folder.Path() / "pictures/torn.svg", "<svg>\n<g>\n</svg>");
	EXPECT_EQ(engine::Pictures(folder.Path() / "pictures").Find("torn"), nullptr);
	ASSERT_EQ(errors.size(), 1u);
	EXPECT_TRUE(errors[0].starts_with("torn.svg:3: ")) << errors[0];
}
