#pragma once

#include "battle/battle_config.h"

namespace engine {
class Node;
class Sprite;
}

namespace DOvid {

// A beam of three sprites along its node's x axis: a front, a middle that is stretched, and a back.
class LaserParts {
public:
	LaserParts() = default;
	// The children "Front", "Mid" and "Back", with the prefix before their names.
	explicit LaserParts(engine::Node &beam, std::string_view prefix = "Laser_");

	engine::Sprite *Front = nullptr, *Mid = nullptr, *Back = nullptr;

	bool IsWhole() const { return Front && Mid && Back; }
	void Stretch(float length) const;
	void SetActive(bool isActive) const;
};

// Turns a beam from one point to the other, and stretches its parts over the way. Answers how long that is.
float AimBeam(engine::Node &beam, Vec2 from, Vec2 to, const LaserParts &parts = {}, engine::Node *endMarker = nullptr);

}
