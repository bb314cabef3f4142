#pragma once

#include <chrono>
#include <optional>

namespace engine {

// Which time a wait, a tween or an animation lives on.
enum class TimeKind {
	Scaled,	  // the game's own time: stands still while the time scale is 0
	Unscaled, // time that runs on under a paused battle; a long stall is left out
	Real,	  // the wall's time since the start, stalls included
};

// All of the engine's times, moved forward once a frame.
class Clock {
public:
	static constexpr double FixedStep = 0.02;	// seconds of scaled time
	static constexpr double LongestFrame = 0.1; // a stall beyond this is not caught up

	float timeScale = 1;

	// One frame of `seconds` begins.
	void BeginFrame(double seconds) {
		++_frame;
		_unscaledDelta = seconds < LongestFrame ? seconds : LongestFrame;
		_scaledDelta = _unscaledDelta * timeScale;
		_real += seconds;
		_unscaled += _unscaledDelta;
		_scaled += _scaledDelta;
		_owed += _scaledDelta;
	}

	// True as often as a fixed step is due in this frame. None is due at time scale 0.
	bool TakeFixedStep() {
		if (timeScale <= 0 || _owed < FixedStep)
			return false;
		_owed -= FixedStep;
		_fixed += FixedStep;
		return true;
	}

	// Seconds since 1970-01-01 UTC: the machine's, or the time that was set, moving on with the frames.
	double WallNow() const {
		using namespace std::chrono;
		return _wallOffset ? *_wallOffset + _real : duration<double>(system_clock::now().time_since_epoch()).count();
	}
	void SetWallTime(double seconds) { _wallOffset = seconds - _real; }

	long Frame() const { return _frame; }
	float Delta() const { return static_cast<float>(_scaledDelta); }
	float UnscaledDelta() const { return static_cast<float>(_unscaledDelta); }
	float Delta(TimeKind kind) const { return kind == TimeKind::Scaled ? Delta() : UnscaledDelta(); }
	double Now(TimeKind kind) const {
		return kind == TimeKind::Scaled ? _scaled : kind == TimeKind::Unscaled ? _unscaled : _real;
	}
	double FixedNow() const { return _fixed; }
	// How much of the next fixed step has passed, 0 to 1: a picture that is shifted by it moves evenly between steps.
	float StepShare() const { return _owed < FixedStep ? static_cast<float>(_owed / FixedStep) : 1; }

private:
	long _frame = 0;
	double _unscaledDelta = 0, _scaledDelta = 0;
	std::optional<double> _wallOffset;
	double _real = 0, _unscaled = 0, _scaled = 0, _fixed = 0, _owed = 0;
};

}
