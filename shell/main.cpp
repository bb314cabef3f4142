#include <SDL.h>

#include "engine/app/engine.h"
#include "engine/core/log.h"
#include "shell/launcher.h"

#include <csignal>
#include <cstdlib>

#include <pwd.h>
#include <unistd.h>

namespace {

std::filesystem::path HomeFolder() {
	if (const char *home = SDL_getenv("HOME"); home && *home)
		return home;
	const passwd *user = getpwuid(getuid());
	return user ? user->pw_dir : ".";
}

// The user's own folder for saves, preferences and downloads.
std::filesystem::path DataFolder() {
	const char *given = SDL_getenv("XDG_DATA_HOME");
	return (given && *given ? std::filesystem::path(given) : HomeFolder() / ".local/share") / "caromhold";
}

std::filesystem::path AssetsFolder() {
	const std::unique_ptr<char, decltype(&SDL_free)> base(SDL_GetBasePath(), &SDL_free);
	return std::filesystem::path(base ? base.get() : ".") / "assets";
}

// The terminal in which the game was started may be closed: the game then saves and ends, as SDL has it do at Ctrl+C.
void EndWithTerminal() {
	if (std::signal(SIGHUP, [](int) { std::raise(SIGTERM); }) == SIG_IGN)
		std::signal(SIGHUP, SIG_IGN); // it was told to stay, by nohup
}

}

int main(int, char **) {
	engine::EngineSettings settings;
	settings.assets = AssetsFolder();
	settings.data = DataFolder();
	settings.screen.title = "Caromhold";
	settings.screen.icon = settings.assets / "pictures/avatars/avatar-wick.svg";
	engine::Engine engine(settings);
	if (!engine.screen.HasDrawn()) {
		engine::LogError("Caromhold can't open a window. Please start it from a desktop session.\n"
						 "游戏无法打开窗口，请在桌面环境中启动。");
		return 1;
	}
	EndWithTerminal();
	auto game = Main::Launcher::Launch(engine);
	engine.Run();
	game.reset(); // saves everything
	// The system takes back the rest at once. SDL would first wait for its sound, for ever if the sound server hangs.
	std::_Exit(0);
}
