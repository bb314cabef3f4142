// Lets the automatic player play the campaign many times over, and tells how it went. See bench/README.md.

#include <thread>

#include "battle/systems/equiped_item.h"
#include "bench/campaign/report.h"
#include "data/tables/battle_rows.h"
#include "data/tables/table_manager.h"
#include "framework/va_dozavu.h"
#include "tests/support/temporary_folder.h"

using namespace campaign;
using journeys::AutoPlayer;

namespace {

using Options = std::map<std::string, double>;

// The defaults double as the list of permitted names. A word without "=" or with an unknown name
// throws the usage, and a value that isn't a number makes stod throw; main catches both. If a name
// is given twice, the later value holds.
Options ReadOptions(std::span<char *> words, int levels) {
	Options options{
		{"from", 1},   {"to", levels},			{"seeds", 20},		 {"jobs", std::thread::hardware_concurrency()},
		{"behind", 0}, {"attack", 1},			{"aim", 1},			 {"dawn", 2},
		{"first", 0},  {"hero", Keeper().hero}, {"frame", 1.0 / 60}, {"live", 0}};
	for (const std::string word : words) {
		const size_t sign = word.find('=');
		const auto option = options.find(word.substr(0, sign));
		if (sign == std::string::npos || option == options.end())
			throw std::runtime_error("usage: campaign [from=1] [to=33] [seeds=20] [first=0] [jobs=N] [hero=501001] "
									 "[behind=0] [attack=1] [aim=1] [dawn=2] [frame=0.0167] [live=0]");
		option->second = std::stod(word.substr(sign + 1));
	}
	return options;
}

// The game is closed again before any trial begins.
Catalogue ReadCatalogue() {
	using enum DOvid::EBattleItemType;
	// Declared before the player, so that the game is gone before its folder is.
	const TemporaryFolder folder;
	journeys::Player player(folder.Path());
	player.Start({{"IsShowLog", false}});
	auto &tables = JXLite::VadoZavu::TableMgr();
	Catalogue catalogue;
	catalogue.levels = static_cast<int>(tables.GetTable<Main::XLevelCfg>().size());
	for (const Main::BattleItemsCfg &item : tables.GetTable<Main::BattleItemsCfg>())
		if (const DOvid::EBattleItemType type{item.Type}; type == NormalBall)
			catalogue.balls.push_back(item.ID);
		else if (type == PassiveProp)
			catalogue.props.push_back(item.ID);
		else if (type != MiniBall)
			catalogue.madeBalls.push_back(item.ID);
	return catalogue;
}

// No two battles share a seed, and the balls are preferred in turn. The last battles of a late level go for dawn.
std::vector<Trial> Plan(const Options &options, const Catalogue &catalogue) {
	constexpr int seedsOfALevel = 1000, dawn = 1033, firstLevelForDawn = 25;
	const auto whole = [&](const char *name) { return static_cast<int>(options.at(name)); };
	std::vector<Trial> trials;
	for (int level = whole("from"); level <= whole("to"); ++level) {
		// With behind=4, a battle in level 12 is fought with the strength meant for level 8.
		Keeper keeper = Keeper::At(level - whole("behind"));
		keeper.hero = whole("hero");
		keeper.attack = static_cast<int>(keeper.attack * options.at("attack"));
		for (int i = 0; i < whole("seeds"); ++i) {
			// Level 7 with first=0 gets the seeds 7000, 7001 and so on. They stay its own as long
			// as first and seeds together don't exceed 1000; beyond that they run into those of
			// level 8.
			const auto seed = static_cast<uint64_t>(level * seedsOfALevel + whole("first") + i);
			// With 20 seeds and dawn=2, these are the battles 18 and 19.
			const bool seeksDawn = level >= firstLevelForDawn && i >= whole("seeds") - whole("dawn");
			trials.push_back({level,
							  keeper,
							  {.aiming = whole("aim") ? AutoPlayer::Aiming::Lowest : AutoPlayer::Aiming::Never,
							   .preferredBall = catalogue.balls[seed % catalogue.balls.size()],
							   .goal = seeksDawn ? dawn : 0,
							   .seed = seed},
							  options.at("frame"),
							  options.at("live") != 0});
		}
	}
	return trials;
}

}

// The catalogue has to be read before the options, because its number of levels is the default for
// the last level. PlayAll then writes the outcomes into the trials, from which the reports are
// printed. The exit code is 0 without faults, 1 if some battle had one, and 2 if an exception
// ended the run.
int main(int count, char **words) try {
	const Catalogue catalogue = ReadCatalogue();
	const Options options = ReadOptions({words + 1, words + count}, catalogue.levels);
	std::vector<Trial> trials = Plan(options, catalogue);
	PlayAll(trials, static_cast<int>(options.at("jobs")));
	PrintLevels(trials);
	PrintItems(trials, catalogue);
	return PrintFaults(trials) == 0 ? 0 : 1;
} catch (const std::exception &error) {
	fmt::print(stderr, "{}\n", error.what());
	return 2;
}
