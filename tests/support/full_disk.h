#pragma once

#include <csignal>
#include <sys/resource.h>

// While it lives, no file of this process can be written, a screenshot neither.
class FullDisk {
public:
	FullDisk() : _handler(std::signal(SIGXFSZ, SIG_IGN)) {
		getrlimit(RLIMIT_FSIZE, &_usual);
		const rlimit none{0, _usual.rlim_max};
		setrlimit(RLIMIT_FSIZE, &none);
	}
	~FullDisk() {
		setrlimit(RLIMIT_FSIZE, &_usual);
		std::signal(SIGXFSZ, _handler);
	}
	FullDisk(const FullDisk &) = delete;
	FullDisk &operator=(const FullDisk &) = delete;

private:
	void (*_handler)(int);
	rlimit _usual{};
};
