#pragma once

namespace DOvid {

// Counts frames of 1/60 s of the game's time, so that rates and delays are the same at every frame rate.
class Timer {
public:
	static constexpr float FramesPerSecond = 60;

	bool Flag = false; // the last run reached its limit

	// Reports the limit once, on the call after the one that passed it, and starts over.
	void Run(float limit, float seconds) {
		Flag = _counter >= limit;
		_counter = Flag ? 0 : _counter + seconds * FramesPerSecond;
	}
	void RunOnce(float limit, float seconds) {
		_counter += seconds * FramesPerSecond;
		Flag = _counter >= limit;
	}
	void Reset() { *this = {}; }
	void ForceFlag(float limit) { _counter = limit; }
	float GetCounter() const { return _counter; }

private:
	float _counter = 0;
};

}
