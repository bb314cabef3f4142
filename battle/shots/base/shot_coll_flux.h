#pragma once

#include "battle/shots/base/shot_base.h"

namespace DOvid {

// A shot whose collider may rest until it comes near the node that the shot manager watches.
class ShotCollFlux : public ShotBase {
public:
	bool ColliderFlux = false;

protected:
	void Read(Settings &read) override;
	void InitialSet() override;
	void Update(float seconds) override;
	void SetColliding(bool isColliding);
};

}
