#pragma once

namespace DOvid {

// Counts frames of 1/60 s of the game's time, so that rates and delays are the same at every frame rate.
class Timer {
public:
	static constexpr float FramesPerSecond = 60;

	static float DeltaCounter(float seconds) { return seconds * FramesPerSecond; }

	Timer() = default;
	explicit Timer(float start) : _counter(start), _reset(start) {} // every round begins with that count

	bool Flag = false; // the last run reached its limit

	// Reports the limit once, on the call after the one that passed it, and starts over.
	void Run(float limit, float seconds) {
		Flag = _counter >= limit;
		_counter = Flag ? _reset : _counter + DeltaCounter(seconds);
	}
	void RunOnce(float limit, float seconds) {
		_counter += DeltaCounter(seconds);
		Flag = _counter >= limit;
	}
	void Reset() { *this = Timer(_reset); }
	void ForceFlag(float limit) { _counter = limit; }
	float GetCounter() const { return _counter; }

private:
	float _counter = 0, _reset = 0;
};

}
