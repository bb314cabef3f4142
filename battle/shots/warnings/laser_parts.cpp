/*
 * Finds the three sprites of a beam by name, and lays them end to end over a given length. AimBeam
 * turns the node and then stretches the parts, but doesn't move the node: the caller has to put it
 * at the starting point.
 */
#include "battle/shots/warnings/laser_parts.h"

#include "battle/shots/support/calc_object.h"
#include "engine/core/log.h"
#include "engine/world/node.h"
#include "engine/world/sprite.h"

namespace DOvid {

namespace {

engine::Sprite *SpriteOf(engine::Node &beam, std::string_view prefix, std::string_view part) {
	engine::Node *child = beam.Child(std::string(prefix).append(part));
	return child ? child->Get<engine::Sprite>() : nullptr;
}

}

LaserParts::LaserParts(engine::Node &beam, std::string_view prefix)
	: Front(SpriteOf(beam, prefix, "Front")), Mid(SpriteOf(beam, prefix, "Mid")), Back(SpriteOf(beam, prefix, "Back")) {
	// This only reports the gap. The missing parts stay null, and Stretch then does nothing.
	if (!IsWhole())
		engine::LogError("{0} needs sprites in {1}Front, {1}Mid and {1}Back", beam.name, prefix);
}

void LaserParts::Stretch(float length) const {
	if (!IsWhole())
		return;
	const float front = Front->size.x, back = Back->size.x;
	// With a front and a back of 1, a length of 10 leaves 8 for the middle, whose node goes to 4.5
	// and the back's to 9. A length below 2 gives a middle of 0, never a negative one.
	const float middle = Mid->size.x = std::max(length - front - back, 0.0f);
	Mid->GetNode().SetLocalPosition({(front + middle) / 2, 0});
	Back->GetNode().SetLocalPosition({front / 2 + middle + back / 2, 0});
}

void LaserParts::SetActive(bool isActive) const {
	for (const engine::Sprite *part : {Front, Mid, Back})
		if (part)
			part->GetNode().SetActive(isActive);
}

float AimBeam(engine::Node &beam, Vec2 from, Vec2 to, const LaserParts &parts, engine::Node *endMarker) {
	const float length = glm::distance(from, to);
	beam.SetWorldRotation(CalcObject::AngleBetweenVectors(from, to));
	parts.Stretch(length);
	if (endMarker)
		endMarker->SetLocalPosition({length, 0});
	return length;
}

}
