/*
 * Plays its pictures from the first one whenever the node is enabled, then destroys the node or
 * parks itself in the manager's pool. Without a manager there is no pool to go to, so it is
 * destroyed then too.
 */
#include "battle/shots/support/explosion.h"

#include "battle/shots/global_shot_manager.h"
#include "engine/app/engine.h"
#include "engine/world/sprite.h"

namespace DOvid {

void Explosion::Read(Settings &read) {
	read("Frames", Frames);
	read("FrameSkip", FrameSkip);
	read("FlickerSkipFrames", FlickerSkipFrames);
	read("PreventRePool", PreventRePool);
	_scale = GetNode().LocalScale();
}

void Explosion::BelongTo(GlobalShotManager &manager, std::string name) {
	_manager = manager;
	_name = std::move(name);
}

void Explosion::OnEnabled() {
	_anim = BasicAnimation(GetNode().Get<engine::Sprite>(), Frames);
	_anim.FlickerSkipFrames = FlickerSkipFrames;
	_anim.Reset(0);
}

void Explosion::OnFrame() {
	const float seconds = GetEngine().clock.Delta();
	if (seconds <= 0 || !_anim.AnimateOnce(FrameSkip, seconds))
		return;
	if (PreventRePool || !_manager)
		return GetNode().Destroy();
	_manager->AddToPool(*this);
	// A scale set for one explosion must not pass on to the next.
	GetNode().SetLocalScale(_scale);
}

}
