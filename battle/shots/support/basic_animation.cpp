/*
 * Steps a sprite through a list of pictures, in a loop, once, or on a frame number given from
 * outside. The timer decides when the next picture is due, and Show is the one place that sets it.
 */
#include "battle/shots/support/basic_animation.h"

#include "engine/world/sprite.h"

namespace DOvid {

BasicAnimation::BasicAnimation(engine::Sprite *rend, std::span<const engine::Picture *const> frames, int startFrame)
	: _rend(rend), _frames(frames) {
	Reset(startFrame);
}

void BasicAnimation::Reset(int startFrame) {
	if (IsInert())
		return;
	_timer.Reset();
	Show(startFrame);
	Flicker(true);
}

void BasicAnimation::Animate(int skip, float seconds) {
	if (_frames.size() == 1)
		SyncAnimate(0);
	else if (!IsInert() && IsChangeDue(skip, seconds))
		Show(_frameNum + 1);
}

bool BasicAnimation::AnimateOnce(int skip, float seconds) {
	if (IsInert())
		return true;
	if (!IsChangeDue(skip, seconds))
		return false;
	// The last picture stays for its full time before this says it is done.
	if (_frameNum + 1 == std::ssize(_frames))
		return true;
	Show(_frameNum + 1);
	return false;
}

void BasicAnimation::SyncAnimate(int frame) {
	if (IsInert())
		return;
	const int before = _frameNum;
	Show(frame);
	Flicker(_frameNum != before);
}

bool BasicAnimation::IsChangeDue(int skip, float seconds) {
	// A new skip starts the count afresh, so time gathered at the old pace isn't used up at the
	// new one.
	if (std::exchange(_previousSkip, skip) != skip)
		_timer.Reset();
	_timer.Run(static_cast<float>(skip), seconds);
	Flicker(_timer.Flag);
	return _timer.Flag;
}

void BasicAnimation::Show(int frame) {
	// Wraps around: frame 5 of 4 pictures shows picture 1.
	_frameNum = frame % static_cast<int>(_frames.size());
	_rend->SetPicture(*_frames[_frameNum]);
}

void BasicAnimation::Flicker(bool hasChanged) {
	// The sprite is visible whenever the picture changes, and blinks on and off on the calls
	// between.
	if (FlickerSkipFrames)
		_rend->SetEnabled(hasChanged || !_rend->IsEnabled());
}

}
