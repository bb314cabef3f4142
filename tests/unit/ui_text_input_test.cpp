/*
 * Feeds key, text and composition events to text fields and checks the text, its length and the
 * number of changes that come of them. The fixture shows a field that holds eight units and taps
 * it for the focus, so that a test can type at once. Its helpers let a frame pass after an event,
 * in which the field handles it. Some tests draw too, where the clipboard, the scrolling or the
 * pixels matter.
 */
#include "engine/ui/text_input.h"

#include "engine/graphics/atlas.h"
#include "tests/support/ui_test.h"

#include <SDL_image.h>

using namespace engine::ui;
using Kind = engine::InputEvent::Kind;

namespace {

class UiTextInputTest : public UiTest {
protected:
	void SetUp() override {
		input.onChanged.Add([this] { ++changes; });
		Tap({20, 50}); // left of all that is written
	}

	void Type(const std::string &text, Kind kind = Kind::Text) {
		engine.input.Feed({kind, {}, 0, 0, text});
		Frames(1);
	}
	void Key(SDL_Keycode key, bool isShift = false, bool isControl = false) {
		engine.input.Feed({Kind::Key, {}, 0, 0, {}, key, isShift, isControl});
		Frames(1);
	}

	// Made before SetUp runs, which needs the field in place to listen to it and tap it.
	TextInput &input = Show("input name size=600,100 prompt=\"Your name\" most=8").Child<TextInput>("name");
	int changes = 0;
};

}

TEST_F(UiTextInputTest, CountsSixteenBitUnits) {
	EXPECT_EQ(input.ShownText(), "Your name");
	Type("灯笼🔥ab");
	// Two Chinese characters, a flame of two units and two letters: 1 + 1 + 2 + 1 + 1 = 6. That
	// leaves room for one flame of the next two.
	EXPECT_EQ(input.Length(), 6);
	Type("🔥🔥");
	EXPECT_EQ(input.GetText(), "灯笼🔥ab🔥") << "no half of a character";
	EXPECT_EQ(changes, 2);
	Type("x");
	EXPECT_EQ(changes, 2) << "nothing changed";
	input.SetText("a long name\nby code");
	EXPECT_EQ(input.GetText(), "a long n");
	EXPECT_EQ(changes, 2) << "only the player's changes count";
}

TEST_F(UiTextInputTest, EditsAtTheCaretAndReplacesTheSelection) {
	Type("Wik");
	Key(SDLK_LEFT);
	Type("c");
	EXPECT_EQ(input.GetText(), "Wick");
	// The caret stands behind the c, so this selects "Wic" and leaves the k.
	Key(SDLK_HOME, true);
	Type("Bri");
	EXPECT_EQ(input.GetText(), "Brik");
	Key(SDLK_BACKSPACE);
	Key(SDLK_DELETE);
	EXPECT_EQ(input.GetText(), "Br");
	Key(SDLK_a, false, true);
	Key(SDLK_DELETE);
	EXPECT_EQ(input.GetText(), "");
	Key(SDLK_BACKSPACE);
	Key(SDLK_DELETE);
}

TEST_F(UiTextInputTest, CopiesAndPastes) {
	engine.Draw(); // the clipboard comes with the window
	Type("Wick");
	Key(SDLK_a, false, true);
	Key(SDLK_x, false, true);
	EXPECT_EQ(input.GetText(), "");
	Key(SDLK_v, false, true);
	Key(SDLK_v, false, true);
	EXPECT_EQ(input.GetText(), "WickWick");
}

TEST_F(UiTextInputTest, ComposedTextCountsWhenItIsDone) {
	Type("ni hao", Kind::Composition);
	EXPECT_EQ(input.GetText(), "");
	EXPECT_EQ(changes, 0);
	Key(SDLK_BACKSPACE); // belongs to the input method
	Type("你好");
	EXPECT_EQ(input.GetText(), "你好");
	Type("x", Kind::Composition);
	Tap({500, 1000});
	EXPECT_EQ(input.GetText(), "你好");
	EXPECT_EQ(engine.ui.Focus(), nullptr);
	EXPECT_FALSE(engine.screen.TypingArea());
	Type("lost");
	EXPECT_EQ(input.GetText(), "你好");
}

TEST_F(UiTextInputTest, SeveralLinesWrapAndTheCaretWalksThroughThem) {
	input.SetAttribute("lines", "yes");
	// Zero lifts the limit of eight: the text below grows to ten units.
	input.SetMostLength(0);
	input.SetSize({150, 100}); // four Chinese characters wide, about two lines high
	Type("一二三四五六\r\n七");
	Key(SDLK_RETURN);
	Type("八");
	EXPECT_EQ(input.GetText(), "一二三四五六\n七\n八");
	// The rows are now 一二三四, 五六, 七 and 八. Two up from the last is 五六, and Home and End keep to
	// that wrapped row, not to the whole paragraph.
	Key(SDLK_UP);
	Key(SDLK_UP);
	Key(SDLK_HOME);
	Key(SDLK_END, true);
	Type("中");
	EXPECT_EQ(input.GetText(), "一二三四中\n七\n八");
	Key(SDLK_DOWN, true);
	Type("ni", Kind::Composition);
	engine.Draw();
	Type("你");
	EXPECT_EQ(input.GetText(), "一二三四中你\n八");
	Key(SDLK_DOWN);
	engine.Draw();
	// Two rows fit and the caret is in the third, so the topmost in view is 中你, and the tap puts
	// the caret before 中.
	Tap({5, 25});
	Key(SDLK_DELETE);
	EXPECT_EQ(input.GetText(), "一二三四你\n八") << "the first line has scrolled out of view";
}

TEST_F(UiTextInputTest, AWordThatIsWrittenMovesNoneBeforeIt) {
	Show("input lines size=400,100");
	Tap({20, 50});
	const auto topLine = [&] {
		Wait(0.7f); // the caret is out of sight
		engine.Draw();
		const std::filesystem::path file = folder.Path() / "shot.png";
		EXPECT_TRUE(engine.screen.SavePicture(file));
		const engine::Surface raw(IMG_Load(file.c_str()));
		const engine::Surface shot(SDL_ConvertSurfaceFormat(raw.get(), SDL_PIXELFORMAT_ARGB8888, 0));
		const auto *pixels = static_cast<const Uint32 *>(shot->pixels);
		const float lineHeight = 40 / engine.ui.Top().Height() * static_cast<float>(shot->h);
		return std::vector(pixels, pixels + static_cast<int>(lineHeight) * shot->pitch / 4);
	};
	Type("Wick by wick by wick");
	const auto before = topLine();
	Type(" by");
	EXPECT_TRUE(topLine() == before);
}
