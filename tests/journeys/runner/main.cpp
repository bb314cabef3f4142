// Plays journeys: `journeys FILE...`. See tests/journeys/README.md for what their lines may say.

#include <cstdlib>
#include <iostream>

#include "engine/core/files.h"
#include "tests/journeys/runner/player.h"
#include "tests/support/folders.h"

using namespace journeys;

namespace {

// The monkey copies the map as it finds it, so a step added below it would be out of its reach.
Steps AllSteps() {
	Steps steps;
	AddGameSteps(steps);
	AddDeveloperSteps(steps);
	AddItemSteps(steps);
	AddCampaignSteps(steps);
	AddHeroSteps(steps);
	AddBattleSteps(steps);
	AddChoiceSteps(steps);
	AddSleeperSteps(steps);
	AddBallSteps(steps);
	AddServerSteps(steps);
	AddStateSteps(steps);
	AddDiskSteps(steps);
	AddTouchSteps(steps);
	AddGestureSteps(steps);
	AddPlatformSteps(steps);
	AddWindowSteps(steps);
	AddExpectSteps(steps);
	AddMonkeySteps(steps);
	return steps;
}

void Play(Player &player, const Steps &steps, const engine::TextLine &line) {
	// Set before the step is looked up and run, so that a hang is told with the place of this
	// line.
	player.SetTask(line.Place());
	const auto step = steps.find(line.Kind());
	if (step == steps.end())
		throw Surprise("there is no step \"" + line.Kind() + "\"");
	step->second(player, line);
}

void KeepPicture(Player &player, const std::string &name) {
	// Without a game Engine() would throw, and as this runs inside PlayFile's handler, nothing
	// further out would catch it.
	if (!player.IsRunning())
		return;
	const auto file = folders::Shots() / (name + "-failed.png");
	// Frames are not drawn unless the player is live, so the picture needs a drawing of its own.
	player.Engine().Draw();
	if (player.Engine().screen.SavePicture(file))
		std::cout << "  what was on the screen: " << file.string() << "\n";
}

bool PlayFile(const std::filesystem::path &file) {
	const auto text = engine::ReadFile(file);
	if (!text) {
		std::cout << file.string() << " can't be read\n";
		return false;
	}
	const std::string name = file.stem().string();
	// The six X are overwritten in place by mkdtemp, after which this string names the folder that
	// was made.
	std::string folder = (std::filesystem::temp_directory_path() / "caromhold-XXXXXX").string();
	if (!mkdtemp(folder.data()))
		return false;
	bool isGood = true;
	{
		// The inner block ends the player, and the game with it, before the data folder is removed
		// below.
		Player player(folder);
		const Steps steps = AllSteps();
		for (const engine::TextLine &line : engine::ParseTextTree(*text, file.string()).children) {
			try {
				Play(player, steps, line);
			} catch (const std::exception &surprise) {
				std::cout << line.Place() << ": " << surprise.what() << "\n";
				KeepPicture(player, name);
				isGood = false;
				// Later lines build on what this one should have brought about, so the rest of the
				// file is not played.
				break;
			}
		}
	}
	std::error_code error;
	// With an error code a folder that can't be removed neither throws nor changes the result.
	std::filesystem::remove_all(folder, error);
	std::cout << (isGood ? "passed " : "FAILED ") << name << "\n";
	return isGood;
}

}

int main(int count, char **files) {
	int failed = 0;
	// A failed file counts as 1, and the files after it are still played.
	for (int i = 1; i < count; ++i)
		failed += !PlayFile(files[i]);
	std::cout << count - 1 - failed << " passed, " << failed << " failed\n";
	return failed ? 1 : 0;
}
