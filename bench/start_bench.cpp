/*
 * Times the start of the real program by running it as a child process and reading its stderr
 * through a pipe. Each turn takes the numbers from the line that tells of the first window, and
 * the counters show their medians.
 */
#include "bench/support.h"
#include "tests/support/temporary_folder.h"

#include <benchmark/benchmark.h>
#include <signal.h>
#include <sys/wait.h>
#include <unistd.h>

#include <map>
#include <regex>

namespace {

// Starts the real game as a new player's, and ends it once it has told of its first window.
std::string StartGame() {
	const TemporaryFolder data;
	int log[2];
	if (pipe(log) != 0)
		return {};
	const pid_t game = fork();
	if (game == 0) {
		dup2(log[1], STDERR_FILENO);
		setenv("XDG_DATA_HOME", data.Path().c_str(), 1);
		setenv("SDL_VIDEODRIVER", "offscreen", 0);
		setenv("SDL_AUDIODRIVER", "dummy", 0);
		execl(BENCH_PROGRAMS "/caromhold", "caromhold", nullptr);
		_exit(1);
	}
	// The parent must give up its own write end, or read would wait forever once a game that died
	// early has closed its end.
	close(log[1]);
	std::string line;
	for (char letter = 0; read(log[0], &letter, 1) == 1;)
		if (letter != '\n')
			line += letter;
		else if (line.find("First window") != line.npos)
			break;
		else
			line.clear();
	// A failed fork leaves -1 here, and kill would take that for every process it may signal.
	if (game > 0) {
		kill(game, SIGKILL);
		waitpid(game, nullptr, 0);
	}
	close(log[0]);
	return line;
}

}

// Milliseconds, step by step, as the game itself tells them.
static void FirstWindow(benchmark::State &state) {
	const std::regex step(R"((\w+) (\d+))");
	std::map<std::string, std::vector<double>> steps;
	for (auto _ : state) {
		const std::string line = StartGame();
		// A pair such as "after 840" is booked as 840 under "all", other pairs under their own
		// word.
		for (std::sregex_iterator match(line.begin(), line.end(), step), end; match != end; ++match)
			steps[match->str(1) == "after" ? "all" : match->str(1)].push_back(std::stod(match->str(2)));
	}
	if (steps.empty())
		state.SkipWithError("the game showed no window");
	for (const auto &[name, times] : steps)
		state.counters[name] = Median(times);
}
BENCHMARK(FirstWindow)->Iterations(9)->UseRealTime()->Unit(benchmark::kMillisecond);
