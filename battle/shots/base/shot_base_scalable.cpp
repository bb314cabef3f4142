/*
 * Makes a shot pulse between two sizes, each axis on its own. Sizes are kept as whole tenths, so
 * repeated steps gather no rounding error.
 */
#include "battle/shots/base/shot_base_scalable.h"

namespace DOvid {

namespace {

int Tenths(float scale) {
	return static_cast<int>(std::lround(scale * 10));
}

}

void ShotBaseScalable::Read(Settings &read) {
	ShotBaseAnimatable::Read(read);
	read("EnableScaling", EnableScaling);
	read("ScaleSpeed", ScaleSpeed);
	read("XFrom", XFrom);
	read("XTo", XTo);
	read("YFrom", YFrom);
	read("YTo", YTo);
}

void ShotBaseScalable::InitialSet() {
	ShotBaseAnimatable::InitialSet();
	_x = {Tenths(TemplateScale().x)};
	_y = {Tenths(TemplateScale().y)};
	_counter = 0;
}

void ShotBaseScalable::Update(float seconds) {
	constexpr int slowest = 16; // frames a step
	ShotBaseAnimatable::Update(seconds);
	// With ScaleSpeed 12 a step comes every 16 - 12 = 4 frames.
	if (!EnableScaling || ++_counter < slowest - ScaleSpeed)
		return;
	_counter = 0;
	const Vec2 above = GetNode().Parent()->WorldScale();
	// The pulse yields a plain size, so copysign puts back a mirrored node's negative x.
	const float x = std::copysign(_x.Step(XFrom, XTo), GetNode().WorldScale().x);
	GetNode().SetLocalScale(Vec2{x, _y.Step(YFrom, YTo)} / above);
}

float ShotBaseScalable::Pulse::Step(float from, float to) {
	const int least = Tenths(std::min(from, to)), most = Tenths(std::max(from, to));
	// From 0.9 to 1.1 the tenths run 10, 11, 10, 9, 10.
	direction = tenths >= most ? -1 : tenths <= least ? 1 : direction;
	// With equal ends it walks to that size and rests.
	if (least < most || tenths != most)
		tenths += direction;
	return static_cast<float>(tenths) / 10;
}

}
