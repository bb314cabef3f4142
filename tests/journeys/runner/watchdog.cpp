#include "tests/journeys/runner/watchdog.h"

#include <array>
#include <chrono>
#include <csignal>
#include <cstdlib>
#include <iostream>

#include <dlfcn.h>
#include <execinfo.h>
#include <fmt/format.h>
#include <unistd.h>

namespace journeys {
namespace {

#if __has_feature(address_sanitizer)
constexpr int MostSeconds = 60;
#else
constexpr int MostSeconds = 20;
#endif

std::array<void *, 64> frames;
std::atomic<int> frameCount = 0;

void NoteStack(int) {
	frameCount = backtrace(frames.data(), frames.size());
}

const char *ProgramBase(const void *place) {
	Dl_info info{};
	return dladdr(place, &info) ? static_cast<const char *>(info.dli_fbase) : nullptr;
}

// The functions of this program that are under way, the innermost first. Those of libraries are left out.
void PrintStack() {
	const char *base = ProgramBase(reinterpret_cast<const void *>(&NoteStack));
	std::string command = fmt::format("addr2line -Cfpse /proc/{}/exe", getpid());
	for (int i = 1; i < frameCount; ++i)
		if (ProgramBase(frames[i]) == base) {
			const auto call = static_cast<const char *>(frames[i]) - 1; // the noted address is where it returns to
			command += fmt::format(" {:#x}", call - base);
		}
	std::ignore = std::system(command.c_str());
}

}

Watchdog::Watchdog() : _thread([this](const std::stop_token &stop) { Watch(stop); }) {}

void Watchdog::SetTask(std::string task) {
	const std::scoped_lock lock(_mutex);
	_task = std::move(task);
}

// It counts seconds and doesn't read the time, so a game that stands still in a debugger is left alone.
void Watchdog::Watch(const std::stop_token &stop) {
	std::unique_lock lock(_mutex);
	unsigned pats = _pats;
	for (int seconds = 0; seconds < MostSeconds; ++seconds) {
		_wake.wait_for(lock, stop, std::chrono::seconds(1), [] { return false; });
		if (stop.stop_requested())
			return;
		if (const unsigned now = _pats; now != pats) {
			pats = now;
			seconds = 0;
		}
	}
	Bark();
}

void Watchdog::Bark() {
	std::cout << "HUNG: no frame has ended for " << MostSeconds << " s, in " << _task << std::endl;
	std::signal(SIGUSR1, NoteStack);
	pthread_kill(_watched, SIGUSR1);
	for (int tries = 0; tries < 20 && frameCount == 0; ++tries)
		std::this_thread::sleep_for(std::chrono::milliseconds(100));
	PrintStack();
	std::_Exit(1);
}

}
