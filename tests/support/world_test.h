#pragma once

#include "engine/app/engine.h"
#include "engine/core/files.h"
#include "engine/core/log.h"
#include "tests/support/temporary_folder.h"

#include <gtest/gtest.h>

// The base of tests that try the engine's world: no display, and only the assets that the test writes before it starts
// the engine.
class WorldTest : public testing::Test {
protected:
	using Lines = std::vector<std::string>;

	void Write(const std::string &asset, std::string_view text) {
		engine::WriteFileAtomically(folder.Path() / asset, text);
	}
	void WritePicture(const std::string &name, const std::string &groups = "") {
		Write("pictures/" + name + ".svg", R"(<svg width="100" height="100">)" + groups + "</svg>");
	}

	engine::Engine &Start() {
		WritePicture("effect-light");
		WritePicture("effect-shadow");
		settings.assets = folder.Path();
		return _engine.emplace(settings);
	}
	void Frames(int count, double seconds = 0.02) {
		for (int i = 0; i < count; ++i)
			_engine->Step(seconds);
	}

	TemporaryFolder folder;
	engine::EngineSettings settings{.screen = {"Test", 108, 234, false}, .hasSound = false, .seed = 1};
	std::string seen;
	Lines errors; // from the log

private:
	engine::LogListener _listener{[this](engine::LogLevel level, std::string_view line) {
		if (level == engine::LogLevel::Error)
			errors.emplace_back(line);
	}};
	std::optional<engine::Engine> _engine;
};
