#pragma once

#include "battle/shots/base/shot_coll_flux.h"

namespace DOvid {

// A shot that knows which way it has moved, and leaves an explosion on solid things.
class ShotBullet : public ShotCollFlux {
public:
	std::string Explosion;					// one of the shot manager's
	std::vector<std::string> CollisionList; // the layers on which it is shown
	bool ParentExplosion = false;			// it moves on with what was struck
	bool ExplosionRotation = false;			// it is turned the way the shot flew

protected:
	void Read(Settings &read) override;
	void InitialSet() override;
	void LateUpdate(float seconds) override;
	void OnCollisionEnter(const engine::Contact &contact) override;
	Vec2 Direction() const { return {_lastMove.x < 0 ? -1 : 1, _lastMove.y < 0 ? -1 : 1}; }

private:
	bool CollisionAccepted(int layer) const;
	void SetExplosion(engine::Node &struck, Vec2 point);

	Vec2 _lastPosition{0, 0}, _lastMove{0, 0};
};

}
