/*
 * Keeps a single shot per emitter: the next is made only when _shotRef is empty or its shot says
 * IsPacket. The sound loop starts with the first shot and runs on across later ones until
 * OnStoppedFiring.
 */
#include "battle/shots/patterns/fire_expanding.h"

#include "battle/shots/base/shot_base.h"
#include "battle/shots/patterns/base_pattern.h"
#include "engine/app/engine.h"

namespace DOvid {

void FireExpanding::Read(Settings &read) {
	FireBase::Read(read);
	read("LoopSound", LoopSound);
}

bool FireExpanding::ButtonPress() {
	// Asks whether the key is down, not whether it was just pressed, so holding it counts
	// throughout.
	return fireType == EFireType::Script ? IsSwitchedOn() : GetEngine().input.IsKeyDown(Controller().CommandKey);
}

bool FireExpanding::ButtonPressAutoHold() {
	return fireType == EFireType::Script ? IsSwitchedOn() : FireBase::ButtonPressAutoHold();
}

bool FireExpanding::ShootAtCurrentInterval(const GlobalShotManager &) {
	return !_shotRef || _shotRef->IsPacket();
}

void FireExpanding::InstantiateShot(GlobalShotManager &globals, std::shared_ptr<BaseSkill> skill) {
	_shotRef = MakeShot(globals);
	if (!_shotRef)
		return;
	_shotRef->Launch(*this, std::move(skill), SortOrder());
	if (!LoopSound.empty() && !_playing)
		_playing = GetEngine().audio.Play(engine::AudioLayer::Skill, LoopSound, true);
}

void FireExpanding::OnStoppedFiring() {
	// Clearing the id lets the next shot start the loop again.
	if (_playing)
		GetEngine().audio.Stop(std::exchange(_playing, 0));
}

}
