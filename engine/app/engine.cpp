#include "engine/app/engine.h"

#include <chrono>
#include <random>
#include <thread>

#include "engine/core/files.h"
#include "engine/core/log.h"
#include "engine/world/camera.h"

namespace engine {

Engine::Engine(const EngineSettings &engineSettings)
	: settings(engineSettings), random(settings.seed ? settings.seed : std::random_device()()),
	  preferences(settings.data), pictures(settings.assets / "pictures"), font(Font::SystemCandidates()),
	  screen(settings.screen, pictures, font), clips(settings.assets / "animations"),
	  effects(settings.assets / "effects", palette, pictures), world(*this),
	  templates(world, settings.assets / "templates"), ui(*this), scheduler(clock) {
	if (const auto colors = ReadFile(settings.assets / "palette.txt"))
		palette.Load(ParseTextTree(*colors, "palette.txt"));
	ui.SetSize(screen.RootSize());
}

Engine::~Engine() = default;

void Engine::Step(double seconds) {
	clock.BeginFrame(seconds);
	if (!screen.ReadEvents(input))
		Quit();
	ui.SetSize(screen.RootSize());
	input.BeginFrame();
	ui.HandleInput(input); // first, so that the world can ask whether a touch was the windows' own

	while (clock.TakeFixedStep()) {
		world.RunFixedStep();
		physics.RunFixedStep(); // hears of contacts where all now stand
	}
	world.RunFrame();

	http.Update();
	scheduler.ResumeDue(); // flows see what this frame's hooks did
	tweens.Update(clock);
	ui.Update(clock.UnscaledDelta());
	world.RunLateFrame(); // for all that follows something else

	physics.TellEnded();
	world.FreeDestroyed();
	ui.FreeDestroyed();
	preferences.Save();
}

void Engine::Draw() {
	Canvas *canvas = screen.BeginDrawing(_background);
	if (!canvas)
		return;
	const Affine toPixels = screen.ToPixels();
	if (const Camera *camera = MainCamera()) {
		const Affine worldToPixels = toPixels * camera->ShakenWorldToScreen();
		canvas->SetPixelScale(worldToPixels.MeanScale());
		_drawer.Draw(*canvas, world.Root(), {worldToPixels, {}, false});
	}
	canvas->SetPixelScale(screen.PixelsPerUnit());
	ui.Draw(*canvas, toPixels);
	screen.EndDrawing();
}

void Engine::Run() {
	using Timer = std::chrono::steady_clock;
	Timer::time_point last = Timer::now();
	bool hasShownWindow = false;
	while (_isRunning) {
		const Timer::time_point now = Timer::now();
		Step(std::chrono::duration<double>(now - last).count());
		last = now;
		if (!screen.IsMinimised())
			Draw();
		_workTime = std::chrono::duration<double>(Timer::now() - now).count();
		if (!screen.IsMinimised())
			screen.Show();
		if (!hasShownWindow && !ui.Top().Children().empty()) {
			hasShownWindow = true;
			LogInfo("First window after {:.0f} ms", clock.Now(TimeKind::Real) * 1000);
		}
		const auto frame = std::chrono::duration<double>(1.0 / targetFrameRate);
		std::this_thread::sleep_until(now + std::chrono::duration_cast<Timer::duration>(frame));
	}
}

Camera *Engine::MainCamera() {
	return world.Root().GetBelow<Camera>();
}

}
