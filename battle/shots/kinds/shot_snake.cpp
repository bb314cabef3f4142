#include "battle/shots/kinds/shot_snake.h"

#include "battle/shots/support/calc_object.h"

namespace DOvid {

void ShotSnake::Read(Settings &read) {
	ShotBaseColorizable::Read(read);
	read("OffsetSpeed", OffsetSpeed);
	read("Amplitude", Amplitude);
}

void ShotSnake::InitialSet() {
	ShotBaseColorizable::InitialSet();
	_perpendicular = {-Trajectory.y, Trajectory.x};
	_offset = 0.5f; // with the longest step, so that it swings as far to either side
}

void ShotSnake::Update(float seconds) {
	_offset += seconds * OffsetSpeed;
	Move(Trajectory * ScaledSpeed() * seconds + _perpendicular * Amplitude * std::sin(glm::radians(180 * _offset)));
}

}
