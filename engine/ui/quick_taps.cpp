#include "engine/ui/quick_taps.h"

#include <glm/geometric.hpp>

#include "engine/app/engine.h"
#include "engine/ui/root.h"

namespace engine::ui {
namespace {

constexpr double Pause = 0.5, DoubleClick = 0.3, Insistence = 1; // seconds
constexpr float Scatter = 60;									 // of taps on one place

// By names, which a list's rows share. Empty where no window is.
std::string PlaceOf(const Element *element) {
	return element ? PlaceOf(element->Parent()) + "/" + element->name : "";
}

// Whether something holds for the target or for what is around it.
template <class Test> bool AnyAround(const Element *target, Test test) {
	return target && (test(*target) || AnyAround(target->Parent(), test));
}

// A lid or a panel only keeps touches from what is below.
bool Answers(const Element *target) {
	return !target || !target->isSolid || AnyAround(target, [](const Element &element) {
		return !element.onClick.IsEmpty() || !element.onPress.IsEmpty();
	});
}

// A small way out is a cross, a large one the veil beside a pop-up.
bool HearsAll(const Element *target) {
	return !target || target->IsLarge() != target->isWayOut ||
		   AnyAround(target, [](const Element &element) { return element.hearsQuickTaps; });
}

}

double QuickTaps::Now() const {
	return _root.GetEngine().clock.Now(TimeKind::Unscaled);
}

bool QuickTaps::AreGoingOn() const {
	return Now() < _lastTouchEnd + Pause;
}

bool QuickTaps::Press(Element *target, Vec2 point) {
	const std::string place = PlaceOf(target);
	_isRepeated = AreGoingOn() && glm::distance(point, _lastTouch) < Scatter;
	const bool isMeant = IsMeant(target, point, place);
	if (isMeant && Answers(target))
		_tap = {target, place, point, target && target->isWayOut && IsDeliberate()};
	if (isMeant)
		_ignored = {};
	else if (_ignored.place != place)
		_ignored = {place, Now()};
	return isMeant;
}

bool QuickTaps::IsMeant(const Element *target, Vec2 point, const std::string &place) const {
	const double now = Now();
	const bool isUnseen = AnyAround(target, [now](const Element &element) { return now < element.seenFrom; });
	if (AreGoingOn() && isUnseen && !HearsAll(target))
		return false;
	if (!IsNew(point))
		return true;
	const bool isInsisted = _ignored.place == place && now > _ignored.since + Insistence;
	return now >= _tap.end + DoubleClick && (IsDeliberate() || isInsisted || HearsAll(target));
}

// Whether something else has come to lie where the last tap was. Quick taps on one button all count, also where each
// makes its row anew.
bool QuickTaps::IsNew(Vec2 point) const {
	return _tap.end >= 0 && glm::distance(point, _tap.point) < Scatter &&
		   PlaceOf(_root.Top().Hit(_tap.point)) != _tap.place;
}

void QuickTaps::Release(const Element *target, Vec2 point, bool isClick) {
	_lastTouch = point;
	_lastTouchEnd = Now();
	if (isClick && _tap.target == target)
		_tap.end = _lastTouchEnd;
}

void QuickTaps::Update() {
	if (_tap.target && _tap.target->IsWithin(_root.Top()) && !_tap.target->IsWithinReach())
		_tap.place.reset(); // what comes there, be it the same window, has something else to say
}

}
