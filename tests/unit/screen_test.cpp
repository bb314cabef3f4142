// A window that is really opened, on the driver that shows nothing, and the events that a system sends it.
#include <SDL_image.h>

#include "engine/spare/dynamic_resolution.h"
#include "tests/support/world_test.h"

using namespace engine;

namespace {

class ScreenTest : public WorldTest {
protected:
	// Twice as wide as the game, so a border of 54 pixels lies on either side.
	Engine &Open() {
		SDL_setenv("SDL_VIDEODRIVER", "offscreen", 1);
		settings.screen = {"Test", 216, 192, true};
		return Start();
	}
	static void Send(SDL_Event event) { SDL_PushEvent(&event); }
	static void Touch(Uint32 type, SDL_FingerID finger) {
		Send({.tfinger = {.type = type, .fingerId = finger, .x = 0.5f, .y = 0.25f}});
	}
};

TEST(Desktop, SpeaksTheLanguageThatTheMachineIsSetTo) {
	const char *names[] = {"LANGUAGE", "LC_ALL", "LC_MESSAGES", "LANG"};
	const std::pair<std::array<const char *, 4>, const char *> cases[] = {
		{{"", "", "", "zh_CN.UTF-8"}, "zh CN"},		{{"", "", "zh_CN.UTF-8", "en_US.UTF-8"}, "zh CN"},
		{{"", "zh_TW", "de_DE", "en_US"}, "zh TW"}, {{"", "de@euro", "zh_CN", "zh_CN"}, "de "},
		{{"", "C.UTF-8", "", "zh_CN.UTF-8"}, "C "}, {{"zh_CN:en", "", "", "en_US.UTF-8"}, "zh CN"},
		{{"zh_CN", "C", "", "en_US.UTF-8"}, "C "},	{{"", "", "", ""}, "en US"}};
	for (const auto &[values, expected] : cases) {
		for (size_t i = 0; i < values.size(); ++i)
			SDL_setenv(names[i], values[i], 1);
		const Desktop::Locale locale = Desktop(true).locale;
		EXPECT_EQ(locale.language + " " + locale.country, expected);
	}
	for (const char *name : names)
		::unsetenv(name);
}

TEST_F(ScreenTest, MouseAndFingersArriveInRootUnitsAndAFingerKeepsItsNumber) {
	Engine &engine = Open();
	for (const Uint8 button : {SDL_BUTTON_RIGHT, SDL_BUTTON_LEFT})
		Send({.button = {.type = SDL_MOUSEBUTTONDOWN, .button = button, .x = 108, .y = 48}});
	Touch(SDL_FINGERDOWN, 70);
	Touch(SDL_FINGERDOWN, 80);
	Touch(SDL_FINGERUP, 70);
	Touch(SDL_FINGERMOTION, 80);
	Touch(SDL_FINGERDOWN, 90);
	Frames(1);
	for (const InputEvent &event : engine.input.Events()) {
		seen += fmt::format("{}{} ", event.isFinger ? "finger" : "mouse", event.pointer);
		EXPECT_LT(glm::distance(event.position, {540, 480}), 0.01f);
	}
	EXPECT_EQ(seen, "mouse0 finger0 finger1 finger0 finger1 finger0 ");
	EXPECT_TRUE(engine.IsRunning());
	Send({.type = SDL_QUIT});
	Frames(1);
	EXPECT_FALSE(engine.IsRunning());
}

TEST_F(ScreenTest, AMouseThatOnlyMovesLeavesAFingerWhereItIs) {
	Engine &engine = Open();
	Touch(SDL_FINGERDOWN, 70);
	Send({.motion = {.type = SDL_MOUSEMOTION, .x = 60, .y = 180}});
	Frames(1);
	EXPECT_LT(glm::distance(engine.input.Pointer(), {540, 480}), 0.01f);
}

TEST_F(ScreenTest, AClickEndsTheTouchesOfWhichNothingMoreIsHeard) {
	Engine &engine = Open();
	Touch(SDL_FINGERDOWN, 70);
	Frames(1);
	for (const Uint32 type : {SDL_MOUSEBUTTONDOWN, SDL_MOUSEBUTTONUP})
		Send({.button = {.type = type, .button = SDL_BUTTON_RIGHT}});
	Touch(SDL_FINGERMOTION, 70);
	Frames(1);
	EXPECT_FALSE(engine.input.IsDown());
	EXPECT_TRUE(engine.input.Touches().empty());
	Touch(SDL_FINGERDOWN, 80);
	Frames(1);
	EXPECT_TRUE(engine.input.WentDown());
}

TEST(Painter, FillsTheWholeViewFromTheFarEndOfAPageWithoutAGraphicsDriver) {
	const SDL_Rect view{0, 0, 720, 1280};
	const Surface seen(SDL_CreateRGBSurfaceWithFormat(0, view.w, view.h, 32, SDL_PIXELFORMAT_ARGB8888));
	const std::unique_ptr<SDL_Renderer, decltype(&SDL_DestroyRenderer)> renderer(SDL_CreateSoftwareRenderer(seen.get()),
																				 &SDL_DestroyRenderer);
	const Surface page(
		SDL_CreateRGBSurfaceWithFormat(0, Atlas::PageSize, Atlas::PageSize, 32, SDL_PIXELFORMAT_ARGB8888));
	SDL_FillRect(page.get(), nullptr, 0xFFFF0000);
	SDL_Texture *texture = SDL_CreateTextureFromSurface(renderer.get(), page.get()); // which ends with the renderer

	Painter painter(renderer.get());
	painter.BeginFrame({0, 0, 0, 1});
	painter.Draw({texture, {0.99f, 0.99f, 0.004f, 0.004f}}, {}, {0, 0, 720, 1280}, {1, 1, 1, 1});
	painter.EndFrame();
	std::vector<Uint32> pixels(static_cast<size_t>(view.w * view.h));
	SDL_RenderReadPixels(renderer.get(), &view, SDL_PIXELFORMAT_ARGB8888, pixels.data(), view.w * 4);
	EXPECT_EQ(std::ranges::count(pixels, 0xFFFF0000), std::ssize(pixels));
}

TEST_F(ScreenTest, WithFewerPixelsThePictureStillFillsItsPlace) {
	Engine &engine = Open();
	engine.world.Add("Rule").Add<DynamicResolution>();
	Frames(2);
	engine.screen.SetDetail(0.5f);
	engine.screen.BeginDrawing({0, 0, 0, 1})->FillRect({0, 960, 1080, 960}, {1, 0, 0, 1}, {engine.screen.ToPixels()});
	engine.screen.EndDrawing();
	const std::filesystem::path file = folder.Path() / "seen.png";
	ASSERT_TRUE(engine.screen.SavePicture(file));
	const Surface picture(IMG_Load(file.c_str()));
	for (const auto &[x, y, isRed] :
		 {std::tuple{155, 185, true}, {60, 102, true}, {108, 90, false}, {170, 185, false}}) {
		const auto *row = static_cast<const Uint8 *>(picture->pixels) + y * picture->pitch;
		EXPECT_EQ(row[x * picture->format->BytesPerPixel] > 128, isRed) << x << ", " << y;
	}
}

TEST_F(ScreenTest, WithoutAGraphicsDriverNoLineStaysOpenBetweenPicturesThatMeet) {
	SDL_SetHintWithPriority(SDL_HINT_RENDER_DRIVER, "software", SDL_HINT_OVERRIDE);
	Engine &engine = Open();
	SDL_ResetHint(SDL_HINT_RENDER_DRIVER);
	Canvas &canvas = *engine.screen.BeginDrawing({0, 0, 0, 1});
	for (float left = 0; left < 1080; left += 77)
		canvas.FillRect({left, 0, 77, 1920}, {1, 1, 1, 1}, {engine.screen.ToPixels()});
	engine.screen.EndDrawing();
	const std::filesystem::path file = folder.Path() / "seen.png";
	ASSERT_TRUE(engine.screen.SavePicture(file));
	const Surface picture(IMG_Load(file.c_str()));
	const auto *row = static_cast<const Uint8 *>(picture->pixels) + 96 * picture->pitch;
	for (int x = 54; x < 162; ++x)
		EXPECT_GT(row[x * picture->format->BytesPerPixel], 250) << x;
}

TEST_F(ScreenTest, ABackdropThatRunsFromColourToColourHidesAllBelow) {
	Engine &engine = Open();
	const ShapeStyle red{.fill = {1, 0, 0, 1}, .fill2 = {0.99f, 0, 0, 1}};
	engine.screen.BeginDrawing({0, 0, 0, 1})
		->DrawPicture(engine.pictures.Shape(red), {0, 0, 1080, 1920}, {engine.screen.ToPixels()});
	engine.screen.EndDrawing();
	const std::filesystem::path file = folder.Path() / "seen.png";
	ASSERT_TRUE(engine.screen.SavePicture(file));
	const Surface picture(IMG_Load(file.c_str()));
	for (const auto &[x, y] : {std::pair{54, 96}, {161, 96}, {108, 0}, {108, 191}}) {
		const auto *row = static_cast<const Uint8 *>(picture->pixels) + y * picture->pitch;
		EXPECT_GT(row[x * picture->format->BytesPerPixel], 250) << x << ", " << y;
	}
}

TEST_F(ScreenTest, ASavedPictureCanBeOneOfTheGamesOwn) {
	Engine &first = Open();
	first.Draw();
	ASSERT_TRUE(first.screen.SavePicture(folder.Path() / "pictures/photo.png"));
	const Picture *photo = Start().pictures.Find("photo");
	ASSERT_TRUE(photo);
	EXPECT_EQ(photo->size, Vec2(216, 192));
	EXPECT_EQ(errors, Lines{});
}

}
