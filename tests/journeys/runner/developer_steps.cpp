#include "tests/journeys/runner/player.h"

#include "account/developer/gm_commands.h"
#include "framework/scene/scene_manager.h"
#include "framework/va_dozavu.h"
#include "player/time/time_manager.h"

using namespace Main;

namespace journeys {
namespace {

void LetSceneLoad(Player &player) {
	constexpr int mostFrames = 600;
	player.Game(); // which must be running
	for (int frame = 0; frame < mostFrames && JXLite::VadoZavu::SceneMgr().IsSwitchScene(); ++frame)
		player.Frame();
}

bool RunCommand(const std::string &name, const std::string &numbers) {
	for (const GMCommand &command : GMCommand::All())
		if (command.name == name)
			return command.Run();
	for (const GMInputCommand &command : GMInputCommand::All())
		if (command.name == name)
			return command.Run(numbers);
	throw Surprise("developers have no command " + name);
}

}

void AddDeveloperSteps(Steps &steps) {
	steps["gm"] = [](Player &player, const engine::TextLine &line) {
		LetSceneLoad(player);
		if (!RunCommand(line.Word(1), line.Word(2)))
			throw Surprise("the command did nothing");
		player.Frame();
		if (player.IsRunning())
			LetSceneLoad(player);
	};
	steps["tick"] = [](Player &player, const engine::TextLine &) {
		player.Game();
		for (const int64_t now = TimeManager::GetCurSeconds(); TimeManager::GetCurSeconds() == now;)
			player.Frame();
	};
}

}
