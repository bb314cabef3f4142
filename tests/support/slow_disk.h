#pragma once

// While it lives, whoever waits until something is safely on the disk waits a little longer, as on many a player's
// machine.
class SlowDisk {
public:
	SlowDisk();
	~SlowDisk();
	SlowDisk(const SlowDisk &) = delete;
	SlowDisk &operator=(const SlowDisk &) = delete;

	static int WaitsOfThisThread();
};
