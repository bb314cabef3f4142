#pragma once

#include <atomic>
#include <condition_variable>
#include <mutex>
#include <string>
#include <thread>

namespace journeys {

// Ends a program whose game hangs, and says where. It belongs to the thread that makes it, which must Pat it after
// every frame; when that has long not come, that thread's stack is printed.
class Watchdog {
public:
	Watchdog();
	void Pat() { ++_pats; }
	void SetTask(std::string task); // what is under way, to be told too

private:
	void Watch(const std::stop_token &stop);
	[[noreturn]] void Bark();

	const pthread_t _watched = pthread_self();
	std::atomic<unsigned> _pats = 0;
	std::mutex _mutex;
	std::condition_variable_any _wake;
	std::string _task;
	std::jthread _thread; // last: it ends before what it uses
};

}
