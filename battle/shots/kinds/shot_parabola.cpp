#include "battle/shots/kinds/shot_parabola.h"

#include "battle/shots/support/calc_object.h"
#include "battle/skills/base_skill.h"

namespace DOvid {

void ShotParabola::Read(Settings &read) {
	ShotBaseColorizable::Read(read);
	read("YOffset", YOffset);
}

void ShotParabola::InitialSet() {
	ShotBaseColorizable::InitialSet();
	IsIgnoreObstacle = true;
	if (!TowardsTargetAlways)
		return EndWithoutTarget();
	_startPos = Position();
	_targetPos = TowardsTargetAlways->Position();
	_offsetY = std::abs(_targetPos.y - _startPos.y) / 2 + YOffset;
	_timers = 0;
	_totleTime = ShotSpeed > 0 ? glm::distance(_startPos, _targetPos) / ShotSpeed : 0;
	if (_totleTime <= 0)
		RePoolOrDestroy();
}

void ShotParabola::Update(float seconds) {
	constexpr float arrived = 0.05f;
	_timers += seconds;
	const float share = std::min(_timers / _totleTime, 1.0f);
	const float height = _offsetY * (1 - std::abs(2 * share - 1));
	GetNode().SetWorldPosition(_startPos + (_targetPos - _startPos) * share + Vec2{0, height});
	if (share >= 1 || glm::distance(Position(), _targetPos) < arrived)
		RePoolOrDestroy();
}

}
