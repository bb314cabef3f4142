#pragma once

#include <span>

#include "battle/shots/support/timer.h"

namespace engine {
struct Picture;
class Sprite;
}

namespace DOvid {

// Shows pictures in turn on a sprite, each for `skip` frames. Without a sprite or pictures it does nothing.
class BasicAnimation {
public:
	BasicAnimation() = default;
	// Both must outlive it.
	BasicAnimation(engine::Sprite *rend, std::span<const engine::Picture *const> frames, int startFrame = 0);

	bool FlickerSkipFrames = false; // the sprite blinks between two changes

	void Reset(int startFrame);
	void Animate(int skip, float seconds);
	bool AnimateOnce(int skip, float seconds); // true once the last picture has had its time
	void SyncAnimate(int frame);
	int FrameNum() const { return _frameNum; }

private:
	bool IsInert() const { return !_rend || _frames.empty(); }
	bool IsChangeDue(int skip, float seconds);
	void Show(int frame);
	void Flicker(bool hasChanged);

	engine::Sprite *_rend = nullptr;
	std::span<const engine::Picture *const> _frames;
	Timer _timer;
	int _frameNum = 0, _previousSkip = 0;
};

}
