// Small movements for the parts of a shot's or an emitter's picture.
#pragma once

#include "battle/shots/support/basic_animation.h"
#include "battle/shots/support/configured.h"

namespace DOvid {

// Turns its node for ever.
class BulletRotationSelt final : public Configured {
public:
	float RotationSpeed = 1; // degrees a second

	void OnFrame() override;

private:
	void Read(Settings &read) override { read("RotationSpeed", RotationSpeed); }
};

// Lets its node grow to full size each time it is switched on.
class ScaleChange final : public Configured {
public:
	Vec2 InitScale{0.1f, 0.1f};
	float Duration = 1; // seconds

	void OnEnabled() override;
	void OnDisabled() override;

private:
	void Read(Settings &read) override;
};

// A muzzle or exhaust flash that kicks out for two rounds of its pictures, and comes back.
class BlastAnimBase : public Configured {
public:
	PictureList Frames;
	int FrameSkip = 2;
	bool Trigger = false; // it stays out while this is set
	bool BlastOnYAxis = false;
	float BlastNeutral = 0, BlastOffset = 0;

	void OnStart() override;
	void OnFrame() override;

private:
	void Read(Settings &read) override;

	BasicAnimation _anim;
	int _blastCounter = 0; // frames
};

// The exhaust of the shot on its node's parent. It lies just behind that, and kicks while the shot homes in.
class BlastMissile final : public BlastAnimBase {
public:
	void OnFrame() override;
};

}
