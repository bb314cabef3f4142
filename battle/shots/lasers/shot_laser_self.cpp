/*
 * Hides the beam and switches its collisions off at the start, then turns both on together once
 * DelayTime has passed.
 */
#include "battle/shots/lasers/shot_laser_self.h"

#include "engine/world/line.h"
#include "engine/world/sprite.h"

namespace DOvid {

void ShotLaserSelf::Read(Settings &read) {
	ShotBaseColorizable::Read(read);
	read("DelayTime", DelayTime);
}

void ShotLaserSelf::InitialSet() {
	ShotBaseColorizable::InitialSet();
	ShotSpeed = _timer = 0;
	SetShowed(false);
}

void ShotLaserSelf::Update(float seconds) {
	ShotBaseColorizable::Update(seconds);
	_timer += seconds;
	if (_timer >= DelayTime && !_isShowed)
		SetShowed(true);
}

// Switches sprites and lines on this node and those below it; other components there are left as
// they are.
void ShotLaserSelf::SetShowed(bool isShowed) {
	_isShowed = isShowed;
	SetColliding(isShowed);
	GetNode().Each([isShowed](engine::Node &node) {
		if (auto *sprite = node.Get<engine::Sprite>())
			sprite->SetEnabled(isShowed);
		if (auto *line = node.Get<engine::Line>())
			line->SetEnabled(isShowed);
	});
}

}
