/*
 * Stands in for fsync and fdatasync: each call is counted for its thread and, while a SlowDisk
 * lives, held up by 20 ms before the system does the work.
 */
#include "tests/support/slow_disk.h"

#include <atomic>

#include <sys/syscall.h>
#include <unistd.h>

namespace {

std::atomic<bool> isSlow;
thread_local int waits;

int Wait(long call, int file) {
	constexpr int microseconds = 20'000;
	++waits;
	if (isSlow)
		usleep(microseconds);
	// Goes to the kernel directly, since fsync by name would end up here again.
	return static_cast<int>(syscall(call, file));
}

}

// All libraries call these in place of the system's.
extern "C" {
int fsync(int file) {
	return Wait(SYS_fsync, file);
}
int fdatasync(int file) {
	return Wait(SYS_fdatasync, file);
}
}

SlowDisk::SlowDisk() {
	isSlow = true;
}

SlowDisk::~SlowDisk() {
	isSlow = false;
}

int SlowDisk::WaitsOfThisThread() {
	return waits;
}
