#include "engine/app/engine.h"

#include <chrono>
#include <ctime>
#include <random>
#include <thread>

#include <malloc.h>

#include "engine/app/frame_pace.h"
#include "engine/core/exceptions.h"
#include "engine/core/files.h"
#include "engine/core/log.h"
#include "engine/world/camera.h"

namespace engine {
namespace {

// How long the machine has slept since it was switched on: one of these clocks runs on meanwhile, the other doesn't.
double SecondsAsleep() {
	timespec always{}, awake{};
	clock_gettime(CLOCK_BOOTTIME, &always);
	clock_gettime(CLOCK_MONOTONIC, &awake);
	return static_cast<double>(always.tv_sec - awake.tv_sec) +
		   static_cast<double>(always.tv_nsec - awake.tv_nsec) / 1e9;
}

// All threads share one heap: pictures are made on all cores, and every heap keeps holes that grow by the hour. The C
// library may not heed it any more once there are threads, so it is said before any of them begins.
[[maybe_unused]] const bool sharesHeap = mallopt(M_ARENA_MAX, 1) != 0;

}

Engine::Engine(const EngineSettings &engineSettings)
	: settings(engineSettings), random(settings.seed ? settings.seed : std::random_device()()),
	  preferences(settings.data), pictures(settings.assets / "pictures"), font(Font::Candidates(settings.assets)),
	  screen(settings.screen, pictures, font), desktop(settings.screen.isVisible),
	  audio(settings.assets, settings.hasSound), clips(settings.assets / "animations"),
	  effects(settings.assets / "effects", palette, pictures), world(*this),
	  templates(world, settings.assets / "templates"), ui(*this), scheduler(clock) {
	if (const auto colors = ReadFile(settings.assets / "palette.txt"))
		palette.Load(ParseTextTree(*colors, "palette.txt"));
	ui.SetSize(screen.RootSize());
	_startWatch.Mark("engine");
}

void Engine::Step(double seconds) {
	clock.BeginFrame(seconds);
	ReadEvents();
	SetAway(sight.IsLost());
	audio.Update(seconds);
	ui.SetSize(screen.RootSize());
	input.BeginFrame();
	// First, so that the world can ask whether a touch was the windows' own.
	Guarded("a touch", [&] { ui.HandleInput(input); });

	while (clock.TakeFixedStep()) {
		world.RunFixedStep();
		physics.RunFixedStep(); // hears of contacts where all now stand
	}
	world.RunFrame();

	Guarded("a server's answer", [&] { http.Update(); });
	scheduler.ResumeDue(); // flows see what this frame's hooks did
	Guarded("a tween", [&] { tweens.Update(clock); });
	Guarded("a transition", [&] { ui.Update(clock.UnscaledDelta()); });
	world.RunLateFrame(); // for all that follows something else

	physics.TellEnded();
	world.FreeDestroyed();
	ui.FreeDestroyed();
	preferences.SaveBeside();
}

// Hands the system's events on, each to all whom it may concern.
void Engine::ReadEvents() {
	SDL_Window *window = screen.Window();
	if (!window)
		return;
	SDL_Event event;
	while (SDL_PollEvent(&event)) {
		if (event.type == SDL_QUIT)
			Quit();
		screen.Follow(event);
		sight.Follow(event);
		_systemInput.Follow(event);
	}
	_systemInput.FindMissedPress();
	sight.Look(window);
	if (sight.IsLost())
		_systemInput.ForgetFingers();
}

void Engine::SetAway(bool isAway) {
	if (isAway == std::exchange(_isAway, isAway))
		return;
	_wentAway = clock.Now(TimeKind::Real);
	audio.SetHeld(isAway);
	if (isAway)
		input.LetGo();
	onAway.Send(isAway);
}

void Engine::Draw() {
	Canvas *canvas = nullptr;
	do {
		canvas = screen.BeginDrawing(_background);
		if (!canvas)
			return;
		canvas->BeginTrial();
		DrawFrame(*canvas);
		screen.EndDrawing();
	} while (canvas->MakeMissing());
}

void Engine::DrawFrame(Canvas &canvas) {
	const Affine toPixels = screen.ToPixels();
	if (Camera *camera = screen.KeepsPicture() ? nullptr : MainCamera()) {
		canvas.SetPixelScale(screen.Scale() * camera->Scale());
		_drawer.Draw(canvas, world.Root(), {toPixels * camera->ShakenWorldToScreen(), {}, false});
	}
	canvas.SetPixelScale(screen.Scale());
	ui.Draw(canvas, toPixels);
}

void Engine::Rehearse(Node &stage, std::span<const std::unique_ptr<ui::Component>> windows) {
	Canvas *canvas = screen.GetCanvas();
	if (!canvas)
		return;
	canvas->BeginTrial(true);
	const Affine toPixels = screen.ToPixels();
	if (Camera *camera = MainCamera()) {
		canvas->SetPixelScale(screen.Scale() * camera->Scale());
		const Affine worldToPixels = toPixels * camera->WorldToScreen();
		stage.Each([&](Node &node) {
			for (const auto &component : node.Components())
				if (auto *drawable = dynamic_cast<Drawable *>(component.get()))
					drawable->Rehearse(*canvas, {worldToPixels * node.WorldTransform()});
		});
	}
	canvas->SetPixelScale(screen.Scale());
	for (const auto &window : windows) {
		ui.Arrange(*window);
		window->Draw(*canvas, {toPixels});
	}
	canvas->MakeMissing();
}

void Engine::KeepPicture() {
	if (!screen.HasDrawn())
		return;
	Draw();
	screen.KeepPicture();
}

void Engine::Run() {
	using Timer = std::chrono::steady_clock;
	const Timer::time_point start = Timer::now();
	const auto secondsNow = [start] { return std::chrono::duration<double>(Timer::now() - start).count(); };
	double last = 0, asleep = SecondsAsleep();
	FramePace pace;
	_startWatch.Mark("game");
	while (_isRunning) {
		// Nobody shall lose a battle that can't be seen. But first its pause window opens: whoever only seems to be
		// gone, as on a Wayland desktop, sees why it stands, also in a window that is resized meanwhile.
		constexpr double farewell = 0.6;
		while (_isRunning && _isAway && clock.Now(TimeKind::Real) > _wentAway + farewell && sight.IsLost() &&
			   !screen.HasNewSize()) {
			SDL_WaitEventTimeout(nullptr, WindowSight::LookMilliseconds);
			ReadEvents();
		}
		constexpr double shortestSleep = 1;
		if (const double before = std::exchange(asleep, SecondsAsleep()); asleep > before + shortestSleep) {
			SetAway(true);		   // the frame tells of the return
			screen.ForgetPixels(); // some graphics drivers lose them in a sleep
		}
		const double begun = secondsNow();
		Step(begun - std::exchange(last, begun));
		const bool showsFirstWindow = !_startWatch.HasTold() && !ui.Top().Children().empty();
		if (showsFirstWindow)
			_startWatch.Mark("frame");
		Draw();
		_workTime = secondsNow() - begun;
		screen.Show();
		if (showsFirstWindow) {
			_startWatch.Mark("drawing");
			_startWatch.Tell();
		}
		const double next = pace.NextBegin(secondsNow(), screen.RefreshRate(), targetFrameRate);
		std::this_thread::sleep_for(std::chrono::duration<double>(next - secondsNow()));
	}
}

Camera *Engine::MainCamera() {
	return world.Root().GetBelow<Camera>();
}

}
