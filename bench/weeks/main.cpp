// Plays an hour a day from the very first start: `weeks [--ordinary] [--days 28] [--seed 1] [--pictures]
// [--live]`. See bench/README.md.

#include "bench/weeks/keeper.h"
#include "tests/support/folders.h"
#include "tests/support/temporary_folder.h"

using namespace weeks;

namespace {

constexpr const char *FirstEvening = "2026-12-14T18:00:00Z"; // a week, a month and a season end on the way
constexpr double Hour = 3600, Day = 24 * Hour;
constexpr int MostStartsADay = 3, DaysToJudge = 28;

int NumberAfter(const std::vector<std::string> &words, std::string_view option, int otherwise) {
	const auto found = std::ranges::find(words, option);
	return words.end() - found > 1 ? std::stoi(found[1]) : otherwise;
}

// Who meets a dead end starts the game again, so that one run tells of all of them.
void PlayEvening(journeys::Player &player, Hands &hands, Keeper &keeper, Diary &diary, double start) {
	diary.BeginDay();
	player.SetWallTime(start);
	for (int attempt = 1; attempt <= MostStartsADay; ++attempt) {
		player.Start({});
		diary.WatchLevels();
		player.Engine().screen.Resize(540, 960);
		++player.seed;
		try {
			keeper.PlayUntil(start + Hour);
			break;
		} catch (const journeys::Surprise &deadEnd) {
			diary.Complain(deadEnd.what());
			hands.TakePicture(fmt::format("wrong-day-{}-{}", diary.Day(), attempt));
		}
	}
	for (const std::string &error : player.Errors())
		diary.Complain("the log says: " + error);
	diary.EndDay((player.Engine().clock.WallNow() - start) / 60);
	player.Stop();
}

}

int main(int count, char **arguments) {
	const std::vector<std::string> words(arguments + 1, arguments + count);
	const int days = NumberAfter(words, "--days", DaysToJudge), seed = NumberAfter(words, "--seed", 1);
	const bool isOrdinary = std::ranges::count(words, "--ordinary") > 0;
	const std::filesystem::path album = // of its own, since runs may go side by side
		folders::Shots() / fmt::format("weeks-{}{}", isOrdinary ? "ordinary-" : "", seed);
	std::filesystem::create_directories(album);
	std::ignore = std::freopen((album / "game.log").c_str(), "w", stderr);

	const TemporaryFolder saves;
	journeys::Player player(saves.Path());
	player.OwnCopyOf(""); // the content may be packed anew meanwhile
	player.isGuided = player.isGreeted = true;
	player.seed = static_cast<uint64_t>(seed) * 1000;
	if (std::ranges::count(words, "--live") > 0)
		player.SetLive(player.seed);
	Hands hands(player, album);
	hands.takesPictures = std::ranges::count(words, "--pictures") > 0;
	Diary diary;
	Keeper keeper(player, hands, diary, isOrdinary ? Habits::Ordinary() : Habits());
	for (int day = 0; day < days; ++day)
		PlayEvening(player, hands, keeper, diary, journeys::ReadTime(FirstEvening) + day * Day);
	diary.PrintSums();
	if (days >= DaysToJudge)
		diary.Judge();
	return diary.HasComplaints() ? 1 : 0;
}
