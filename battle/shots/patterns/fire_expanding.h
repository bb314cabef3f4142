#pragma once

#include "battle/shots/patterns/fire_base.h"
#include "engine/audio/audio.h"

namespace DOvid {

// Keeps one long-lived shot going while it is switched on, such as a laser.
class FireExpanding final : public FireBase {
public:
	std::string LoopSound; // such as Sound/foghorn

private:
	void Read(Settings &read) override;
	bool ButtonPress() override;
	bool ButtonPressAutoHold() override;
	bool ShootAtCurrentInterval(const GlobalShotManager &) override;
	void InstantiateShot(GlobalShotManager &globals, std::shared_ptr<BaseSkill> skill) override;
	void OnStoppedFiring() override;

	engine::Ref<ShotBase> _shotRef;
	engine::Audio::PlayId _playing = 0;
};

}
