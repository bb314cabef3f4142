/*
 * Adds a picture animation to ShotBullet: the settings fill the public fields, from which each
 * life builds its own _anim.
 */
#pragma once

#include "battle/shots/base/shot_bullet.h"
#include "battle/shots/support/basic_animation.h"

namespace DOvid {

// A shot that shows pictures in turn.
class ShotBaseAnimatable : public ShotBullet {
public:
	PictureList Frames;
	int FrameSkip = 0;
	bool RandomStartFrame = false;

protected:
	void Read(Settings &read) override;
	void InitialSet() override;
	void Update(float seconds) override;

private:
	BasicAnimation _anim;
};

}
