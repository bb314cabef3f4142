#include "battle/shots/kinds/gradual_bullet.h"

namespace DOvid {

void GradualBullet::Read(Settings &read) {
	ShotLinearNonPhysics::Read(read);
	read("DmgChangeSpeed", DmgChangeSpeed);
}

void GradualBullet::InitialSet() {
	ShotLinearNonPhysics::InitialSet();
	_timer = 0;
}

void GradualBullet::Update(float seconds) {
	ShotLinearNonPhysics::Update(seconds);
	_timer += seconds;
}

void GradualBullet::OnHit(engine::Node &other, float) {
	ShotLinearNonPhysics::OnHit(other, _timer * static_cast<float>(DmgChangeSpeed) / 10000);
}

}
