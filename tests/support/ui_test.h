/*
 * Drives the toolkit frame by frame: a test shows a layout given as text, feeds pointer events and
 * then looks at the elements and the logged errors. Each event gets a frame of its own. The order
 * of the members matters, as the engine is built last, from a folder that must already exist and
 * with the listener already in place.
 */
#pragma once

#include <gtest/gtest.h>

#include "engine/app/engine.h"
#include "engine/core/files.h"
#include "engine/core/log.h"
#include "engine/ui/component.h"
#include "tests/support/temporary_folder.h"

// The base of tests that try the windows' toolkit: an engine without a display, and layouts that the test writes
// itself.
class UiTest : public testing::Test {
protected:
	static constexpr float FrameSeconds = 1.0f / 60;

	// A component "Main" that fills the screen, with these lines below it. What stands in `others` is beside it.
	engine::ui::Component &Show(const std::string &lines, const std::string &others = "") {
		const std::string text = "component Main fill\n" + Indented(lines) + "\n" + others;
		engine::WriteFileAtomically(folder.Path() / "ui/Test.ui", text);
		// Each Show writes the same package, so a layout loaded by an earlier call in the same
		// test has to be dropped before Create.
		engine.ui.GetLayouts().ForgetAllPackages();
		engine::ui::Component &main = engine.ui.Top().Add(engine.ui.GetLayouts().Create("Test", "Main"));
		Frames(1);
		return main;
	}

	void Frames(int count) {
		for (int i = 0; i < count; ++i)
			engine.Step(FrameSeconds);
	}
	// Rounds to the nearest frame: 0.1 seconds are 6 frames, even if the division comes out
	// slightly below 6.
	void Wait(float seconds) { Frames(static_cast<int>(seconds / FrameSeconds + 0.5f)); }

	void Feed(engine::InputEvent::Kind kind, engine::Vec2 point) {
		engine.input.Feed({kind, point});
		Frames(1);
	}
	void Tap(engine::Vec2 point) {
		Feed(engine::InputEvent::Kind::Press, point);
		Feed(engine::InputEvent::Kind::Release, point);
	}
	void Tap(const engine::ui::Element &element) { Tap(element.RootArea().Center()); }
	// With 10 frames the first move covers a tenth of the way and the last one ends at `to`, so
	// the release adds no movement. `frames` must be at least 1 for any move to happen.
	void Drag(engine::Vec2 from, engine::Vec2 to, int frames = 10) {
		Feed(engine::InputEvent::Kind::Press, from);
		for (int i = 1; i <= frames; ++i)
			Feed(engine::InputEvent::Kind::Move,
				 from + (to - from) * (static_cast<float>(i) / static_cast<float>(frames)));
		Feed(engine::InputEvent::Kind::Release, to);
	}

	TemporaryFolder folder;
	std::vector<std::string> errors; // from the log
	engine::LogListener listener{[this](engine::LogLevel level, std::string_view line) {
		if (level == engine::LogLevel::Error)
			errors.emplace_back(line);
	}};
	engine::Engine engine{Settings()};

private:
	engine::EngineSettings Settings() const {
		std::filesystem::create_directories(folder.Path() / "pictures");
		engine::EngineSettings settings;
		settings.assets = folder.Path();
		settings.screen = {"Test", 540, 1170, false};
		settings.hasSound = false;
		settings.seed = 1;
		return settings;
	}

	// Turns "a\nb" into "\ta\n\tb", which puts the lines one level below Main and keeps their own
	// indentation.
	static std::string Indented(const std::string &lines) {
		std::string result = "\t";
		for (const char character : lines) {
			result += character;
			if (character == '\n')
				result += '\t';
		}
		return result;
	}
};
