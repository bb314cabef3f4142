/*
 * Moves, scales and animates parts of a picture through their own nodes, frame by frame or with a
 * tween. BlastMissile only sets Trigger and the drawing order, and leaves the movement to
 * BlastAnimBase.
 */
#include "battle/shots/support/shot_ornaments.h"

#include "battle/shots/base/shot_base.h"
#include "engine/app/engine.h"
#include "engine/world/sprite.h"

namespace DOvid {

void BulletRotationSelt::OnFrame() {
	GetNode().SetLocalRotation(GetNode().LocalRotation() + RotationSpeed * GetEngine().clock.Delta());
}

void ScaleChange::Read(Settings &read) {
	read("InitScale", InitScale);
	read("Duration", Duration);
}

void ScaleChange::OnEnabled() {
	GetNode().SetLocalScale(InitScale);
	GetEngine().tweens.Change(*this, InitScale, Vec2{1, 1}, Duration,
							  [this](Vec2 scale) { GetNode().SetLocalScale(scale); });
}

void ScaleChange::OnDisabled() {
	// The tween's callback holds this component, and would go on scaling a node that has been
	// switched off.
	GetEngine().tweens.KillAllOf(*this);
}

void BlastAnimBase::Read(Settings &read) {
	read("Frames", Frames);
	read("FrameSkip", FrameSkip);
	read("Trigger", Trigger);
	read("BlastOnYAxis", BlastOnYAxis);
	read("BlastNeutral", BlastNeutral);
	read("BlastOffset", BlastOffset);
}

void BlastAnimBase::OnStart() {
	_anim = BasicAnimation(GetNode().Get<engine::Sprite>(), Frames);
}

void BlastAnimBase::OnFrame() {
	if (Trigger) {
		// Four pictures with a FrameSkip of 2 give 4 * 3 * 2 + 2 = 26. The offset holds while the
		// count is at least 2, so for 25 calls after a single trigger.
		_blastCounter = static_cast<int>(Frames.size()) * (FrameSkip + 1) * 2 + 2;
		_anim.Reset(0);
	}
	const float offset = _blastCounter < 2 ? BlastNeutral : BlastOffset;
	_blastCounter = std::max(0, _blastCounter - 1);
	GetNode().SetLocalPosition(BlastOnYAxis ? Vec2{0, offset} : Vec2{offset, 0});
	_anim.Animate(FrameSkip, GetEngine().clock.Delta());
}

// A shot gets another place in the drawing order with each life.
void BlastMissile::OnFrame() {
	const auto *shot = GetNode().Parent()->Get<ShotBase>();
	// This must come before the base's OnFrame, which reads Trigger in the same frame.
	Trigger = shot && shot->IsHoming();
	if (auto *sprite = GetNode().Get<engine::Sprite>(); sprite && shot && shot->Rend())
		sprite->drawOrder = {shot->Rend()->drawOrder.layer, shot->Rend()->drawOrder.order - 1};
	BlastAnimBase::OnFrame();
}

}
