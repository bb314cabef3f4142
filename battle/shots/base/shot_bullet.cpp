/*
 * Tracks a bullet's last real movement and places an explosion where it strikes an accepted layer.
 * LateUpdate records the movement, which Direction and SetExplosion then read. The explosion comes
 * from the shot manager's pool, not from the bullet itself.
 */
#include "battle/shots/base/shot_bullet.h"

#include "battle/shots/global_shot_manager.h"
#include "battle/shots/support/calc_object.h"
#include "engine/app/engine.h"
#include "engine/physics/collider.h"

namespace DOvid {

void ShotBullet::Read(Settings &read) {
	ShotCollFlux::Read(read);
	read("Explosion", Explosion);
	read("CollisionList", CollisionList);
	read("ParentExplosion", ParentExplosion);
	read("ExplosionRotation", ExplosionRotation);
}

void ShotBullet::InitialSet() {
	ShotCollFlux::InitialSet();
	_lastPosition = Position();
	// Trajectory stands in for a movement until the first one is measured, so Direction has an
	// answer from launch.
	_lastMove = Trajectory;
}

void ShotBullet::LateUpdate(float) {
	const Vec2 position = Position();
	if (position != _lastPosition) // a body moves only in frames that have a fixed step
		_lastMove = position - std::exchange(_lastPosition, position);
}

void ShotBullet::OnCollisionEnter(const engine::Contact &contact) {
	ShotCollFlux::OnCollisionEnter(contact);
	engine::Node &other = contact.other->GetNode();
	// The base class has handled the contact by now, whether or not an explosion follows.
	if (!Explosion.empty() && CollisionAccepted(other.Layer()) && !Globals().IsOffScreen(contact.point))
		SetExplosion(other, contact.point);
}

// An empty CollisionList accepts no layer, so such a bullet shows no explosion.
bool ShotBullet::CollisionAccepted(int layer) const {
	const engine::Layers &layers = GetEngine().physics.layers;
	return std::ranges::any_of(CollisionList, [&](const std::string &name) { return layers.Find(name) == layer; });
}

void ShotBullet::SetExplosion(engine::Node &struck, Vec2 point) {
	engine::Node *explosion = Globals().ExplosionRequest(Explosion, TemplateName());
	// Clearing the name makes OnCollisionEnter skip this step from then on.
	if (!explosion)
		return Explosion.clear(); // one error is enough
	if (ExplosionRotation)
		explosion->SetWorldRotation(CalcObject::AngleOf(_lastMove));
	explosion->SetWorldPosition(point);
	if (ParentExplosion)
		explosion->SetParent(struck);
}

}
