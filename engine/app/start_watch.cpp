#include "engine/app/start_watch.h"

#include "engine/core/log.h"

#include <unistd.h>

#include <ctime>
#include <fstream>
#include <sstream>

namespace engine {
namespace {

double Now() {
	timespec now{};
	clock_gettime(CLOCK_BOOTTIME, &now);
	return static_cast<double>(now.tv_sec) * 1e3 + static_cast<double>(now.tv_nsec) / 1e6;
}

// The system knows it to a hundredth of a second: the twentieth word behind the program's name.
double ProcessBegin() {
	std::string status, word;
	std::getline(std::ifstream("/proc/self/stat"), status);
	std::istringstream words(status.substr(status.rfind(')') + 1));
	for (int i = 1; i < 20; ++i)
		words >> word;
	double ticks = 0;
	return words >> ticks ? ticks * 1e3 / static_cast<double>(sysconf(_SC_CLK_TCK)) : Now();
}

}

StartWatch::StartWatch() : _begin(ProcessBegin()), _lastMark(_begin) {
	Mark("libraries");
}

void StartWatch::Mark(std::string_view step) {
	const double before = std::exchange(_lastMark, Now());
	_steps += fmt::format("{}{} {:.0f}", _steps.empty() ? "" : ", ", step, _lastMark - before);
}

void StartWatch::Tell() {
	_hasTold = true;
	LogInfo("First window after {:.0f} ms: {}", _lastMark - _begin, _steps);
}

}
