/*
 * Switches a shot's collider by its distance to the node the shot manager watches. Without
 * ColliderFlux the collider is left alone.
 */
#include "battle/shots/base/shot_coll_flux.h"

#include "battle/shots/global_shot_manager.h"
#include "battle/shots/support/calc_object.h"
#include "engine/physics/collider.h"

namespace DOvid {

void ShotCollFlux::Read(Settings &read) {
	ShotBase::Read(read);
	read("ColliderFlux", ColliderFlux);
}

void ShotCollFlux::InitialSet() {
	if (ColliderFlux)
		SetColliding(false);
	ShotBase::InitialSet();
}

void ShotCollFlux::Update(float) {
	// With nothing to watch, the collider keeps the state it has.
	if (const engine::Node *watched = ColliderFlux ? Globals().StaticCollTransform.Get() : nullptr)
		SetColliding(glm::distance(Position(), watched->WorldPosition()) < Globals().StaticCollRadius);
}

void ShotCollFlux::SetColliding(bool isColliding) {
	// Touches the collider only when its state really changes.
	if (auto *collider = GetNode().Get<engine::Collider>(); collider && collider->IsActive() != isColliding)
		collider->SetActive(isColliding);
}

}
