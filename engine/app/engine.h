#pragma once

#include <filesystem>

#include "engine/app/desktop.h"
#include "engine/app/screen.h"
#include "engine/app/start_watch.h"
#include "engine/app/system_input.h"
#include "engine/app/window_sight.h"
#include "engine/async/scheduler.h"
#include "engine/audio/audio.h"
#include "engine/core/clock.h"
#include "engine/core/palette.h"
#include "engine/core/random.h"
#include "engine/core/signal.h"
#include "engine/graphics/font.h"
#include "engine/graphics/pictures.h"
#include "engine/input/input.h"
#include "engine/net/http.h"
#include "engine/physics/physics.h"
#include "engine/storage/preferences.h"
#include "engine/tween/tweens.h"
#include "engine/ui/root.h"
#include "engine/world/clips.h"
#include "engine/world/drawable.h"
#include "engine/world/effects.h"
#include "engine/world/templates.h"
#include "engine/world/world.h"

namespace engine {

class Camera;

struct EngineSettings {
	std::filesystem::path assets; // what the build made of content/
	std::filesystem::path data;	  // the user's own folder
	ScreenSettings screen;
	bool hasSound = true;
	uint64_t seed = 0; // 0: another one each time
};

// Everything that a game stands on, and the frame that moves it. The members are made in this order and go in reverse,
// so that each may use those above it.
class Engine {
	StartWatch _startWatch; // first, to see all the others being made

public:
	explicit Engine(const EngineSettings &engineSettings);
	Engine(const Engine &) = delete;
	Engine &operator=(const Engine &) = delete;

	const EngineSettings settings;
	Clock clock;
	Random random;
	Random visualRandom{1};	 // for sparks and the like, so that what is seen never changes what happens
	Preferences preferences; // what a frame changes is written from its end on; the game's end waits for that
	Input input;
	Palette palette;
	Pictures pictures;
	Font font;
	Screen screen;
	WindowSight sight;
	Desktop desktop;
	Audio audio;
	Clips clips;
	Effects effects;
	Tweens tweens;
	Physics physics;
	World world;
	Templates templates;
	ui::Root ui;
	Http http;
	Scheduler scheduler; // last: flows end before what they work on does

	// Runs one whole frame of this many real seconds. Everything that happens in the game happens in here.
	void Step(double seconds);
	void Draw();
	// Makes the pixels of all that these may show later, seen or not, so that no frame has to wait for them.
	void Rehearse(Node &stage, std::span<const std::unique_ptr<ui::Component>> windows);
	void KeepPicture(); // until the screen forgets its pixels, it lies under all windows that follow, over the world

	// True when the window can't be seen any more, false when it is back; one after the other when the machine has
	// slept. It stays while more than a tenth of it shows.
	Signal<bool> onAway;

	// Frames until the player closes the window or Quit is called. There are none while it can't be seen.
	void Run();
	int targetFrameRate = 60;
	void Quit() { _isRunning = false; }
	bool IsRunning() const { return _isRunning; }
	double WorkTime() const { return _workTime; } // seconds that the last frame took before it waited for its end

	Camera *MainCamera(); // the first active one

private:
	void ReadEvents();
	void DrawFrame(Canvas &canvas);
	void SetAway(bool isAway);

	SystemInput _systemInput{screen, input};
	TreeDrawer _drawer;
	Color _background = Color::FromHex(0x17112E);
	double _workTime = 0, _wentAway = 0; // seconds
	bool _isRunning = true, _isAway = false;
};

}
