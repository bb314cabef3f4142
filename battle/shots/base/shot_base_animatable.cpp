/*
 * Builds the animation anew in every life, after the set-up of ShotBullet, and advances it after
 * the frame's flight. The random first frame comes from visualRandom, not from the generator that
 * decides bounces.
 */
#include "battle/shots/base/shot_base_animatable.h"

#include "engine/app/engine.h"
#include "engine/world/sprite.h"

namespace DOvid {

void ShotBaseAnimatable::Read(Settings &read) {
	ShotBullet::Read(read);
	read("Frames", Frames);
	read("FrameSkip", FrameSkip);
	read("RandomStartFrame", RandomStartFrame);
}

void ShotBaseAnimatable::InitialSet() {
	ShotBullet::InitialSet();
	const int last = static_cast<int>(Frames.size()) - 1;
	_anim = BasicAnimation(Rend(), Frames, RandomStartFrame ? GetEngine().visualRandom.Int(0, last) : 0);
}

void ShotBaseAnimatable::Update(float seconds) {
	ShotBullet::Update(seconds);
	_anim.Animate(FrameSkip, seconds);
}

}
