// Which pictures are made into pixels, and how long they stay: each costs far more than drawing it.
#include <dlfcn.h>
#include <pthread.h>

#include <thread>

#include "engine/async/all_cores.h"
#include "engine/world/camera.h"
#include "engine/world/node.h"
#include "engine/world/sprite.h"
#include "tests/support/world_test.h"

using namespace engine;

namespace {

bool hasTextures = true; // or the system refuses them all

}

extern "C" SDL_Texture *SDL_CreateTexture(SDL_Renderer *renderer, Uint32 format, int access, int w, int h) {
	static const auto create = reinterpret_cast<decltype(&SDL_CreateTexture)>(dlsym(RTLD_NEXT, "SDL_CreateTexture"));
	return hasTextures ? create(renderer, format, access, w, h) : nullptr;
}

namespace {

class PixelsTest : public WorldTest {
protected:
	static constexpr const char *Square = "<g><path fill='#fff' d='M0 0 H100 V100 H0 Z'/></g>";

	// How many pictures this makes into pixels.
	template <class Action> size_t Made(Engine &engine, Action action) {
		const size_t before = engine.screen.GetCanvas()->MadeCount();
		action();
		return engine.screen.GetCanvas()->MadeCount() - before;
	}
};

TEST_F(PixelsTest, ACameraThatDrawsBackMakesNoNewOnes) {
	WritePicture("door", Square);
	Engine &engine = Start();
	engine.world.Add("Door").Add<Sprite>().SetPicture("door");
	auto &camera = engine.world.Add("Camera").Add<Camera>();
	engine.Draw();
	const auto look = [&](float nearest, float furthest) {
		return Made(engine, [&] {
			for (int frame = 0; frame <= 60; ++frame) {
				camera.halfHeight = nearest + (furthest - nearest) * static_cast<float>(frame) / 60;
				engine.Draw();
			}
		});
	};
	EXPECT_EQ(look(5, 9), 0);
	EXPECT_EQ(look(9, 5), 0);
	camera.halfHeight = 3;
	EXPECT_EQ(Made(engine, [&] { engine.Draw(); }), 1) << "what comes nearer is crisp";
}

TEST_F(PixelsTest, AFewSmallOnesDontHaveTheFrameDrawnTwice) {
	class Counter final : public Drawable {
	public:
		int drawn = 0;
		void Draw(Canvas &, const DrawState &) override { ++drawn; }
	};
	WritePicture("door", Square);
	Engine &engine = Start();
	engine.world.Add("Camera").Add<Camera>();
	auto &counter = engine.world.Add("Counter").Add<Counter>();
	auto &door = engine.world.Add("Door").Add<Sprite>();
	door.SetPicture("door");
	const auto draw = [&](float size) {
		door.size = {size, size};
		counter.drawn = 0;
		EXPECT_EQ(Made(engine, [&] { engine.Draw(); }), 1);
		return counter.drawn;
	};
	engine.Draw();
	EXPECT_EQ(draw(0.5f), 1);
	EXPECT_EQ(draw(20), 2);
	EXPECT_EQ(draw(0.7f), 1);
}

TEST_F(PixelsTest, WhatTheSystemRefusedIsAskedForAgain) {
	WritePicture("door", Square);
	Engine &engine = Start();
	const auto draw = [&] {
		Canvas &canvas = *engine.screen.BeginDrawing({});
		const bool isSeen = canvas.PixelsOf(*engine.pictures.Find("door"), {50, 50}, {}).texture;
		engine.screen.EndDrawing();
		return isSeen;
	};
	hasTextures = false;
	EXPECT_FALSE(draw());
	hasTextures = true;
	EXPECT_FALSE(draw()) << "it would cost every frame";
	for (int frame = 0; frame < 300; ++frame)
		draw();
	EXPECT_TRUE(draw());
	EXPECT_EQ(errors.size(), 1);
}

TEST(AllCores, DoTheWorkAlsoWhereTheSystemRefusesThreads) {
	pthread_attr_t usual, tooLarge;
	pthread_getattr_default_np(&usual);
	pthread_getattr_default_np(&tooLarge);
	pthread_attr_setstacksize(&tooLarge, size_t{1} << 50);
	pthread_setattr_default_np(&tooLarge);
	EXPECT_THROW(std::jthread([] {}), std::system_error);
	std::atomic<size_t> sum = 0;
	OnAllCores(100, [&](size_t number) { sum += number; });
	pthread_setattr_default_np(&usual);
	EXPECT_EQ(sum, 4950);
}

TEST_F(PixelsTest, ThoseInUseAreNeverFreedHoweverManyThereAre) {
	WritePicture("door", Square);
	for (int i = 0; i < 9; ++i)
		WritePicture(fmt::format("wall{}", i), Square);
	Engine &engine = Start();
	const auto draw = [&](std::string_view name, float side) {
		Canvas &canvas = *engine.screen.BeginDrawing({});
		canvas.SetPixelScale({});
		canvas.DrawPicture(*engine.pictures.Find("door"), {0, 0, 50, 50}, {});
		canvas.DrawPicture(*engine.pictures.Find(name), {0, 0, side, side}, {});
		engine.screen.EndDrawing();
	};
	draw("door", 50);
	const auto drawAll = [&] {
		for (int i = 0; i < 9; ++i)
			draw(fmt::format("wall{}", i), 1600); // a page each
	};
	EXPECT_EQ(Made(engine, drawAll), 9);
	EXPECT_EQ(Made(engine, drawAll), 0);
	const size_t made = Made(engine, [&] {
		for (int frame = 0; frame < 2000; ++frame)
			draw("wall8", 1600);
	});
	EXPECT_EQ(made, 0);
	EXPECT_GT(Made(engine, drawAll), 0) << "what nobody has needed for half a minute has gone";

	Atlas &atlas = engine.screen.GetCanvas()->GetAtlas();
	atlas.KeepRoom(3e7);
	const size_t pages = atlas.PageCount();
	draw("wall8", 1600);
	EXPECT_EQ(atlas.PageCount(), pages) << "what has just been made for a new scene waits for its use";
}

TEST_F(PixelsTest, WhileTheBorderIsDraggedTheyAreStretchedAndThenMadeAnew) {
	SDL_setenv("SDL_VIDEODRIVER", "offscreen", 1);
	WritePicture("door", Square);
	settings.screen = {"Test", 216, 384, true};
	Engine &engine = Start();
	engine.world.Add("Door").Add<Sprite>().SetPicture("door");
	engine.world.Add("Camera").Add<Camera>();
	const auto frame = [&] {
		Frames(1);
		engine.Draw();
	};
	std::this_thread::sleep_for(std::chrono::milliseconds(300)); // the window has just got its first size
	frame();
	frame();
	const size_t made = Made(engine, [&] {
		for (int width = 220; width < 320; width += 10) {
			SDL_SetWindowSize(engine.screen.Window(), width, 384);
			frame();
		}
	});
	EXPECT_EQ(made, 0);
	EXPECT_TRUE(engine.screen.IsBeingResized());
	std::this_thread::sleep_for(std::chrono::milliseconds(300));
	EXPECT_EQ(Made(engine, frame), 1);
}

}
