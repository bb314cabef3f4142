#pragma once

#include <optional>
#include <string>

#include "engine/core/geometry.h"
#include "engine/core/living.h"

namespace engine::ui {

class Element;
class Root;

// Tells which touches are meant for what they meet. Quick taps follow each other within half a second, and whoever goes
// on with them in one place hasn't seen yet what they have opened or laid bare there:
// - For 0.3 s it hears none, as the second click of two isn't for it.
// - From then on all are heard by what fills the screen, as "Tap to continue" does, and by a window's cross.
// - A button hears them once the hand has rested, or has tapped it for a second. So does the veil beside a pop-up: the
//   taps that have opened that aren't for it.
// - Whoever leaves a window by a single tap, on its cross or beside it, means what he turns to.
// What comes by itself, as a battle's cards do, can keep from quick taps wherever they began: Element::KeepFromHaste.
class QuickTaps {
public:
	static constexpr double LongestHaste = 1.5; // seconds; whoever taps on for longer has seen what has come

	explicit QuickTaps(Root &root) : _root(root) {}

	bool Press(Element *target, Vec2 point);					   // answers whether it is meant for the target
	void Release(const Element *target, Vec2 point, bool isClick); // not when it has scrolled or dragged something
	void Update();

	bool AreGoingOn() const;						// another one now would belong to them
	bool IsRepeated() const { return _isRepeated; } // the running one does, and its place is that of the last

private:
	double Now() const;
	bool IsNew(Vec2 point) const;
	bool IsDeliberate() const { return !_isRepeated || _tap.isFarewell; }
	bool IsMeant(const Element *target, Vec2 point, const std::string &place) const;

	Root &_root;
	struct {
		Ref<Element> target;
		std::optional<std::string> place; // the target's, by names; none once it has gone
		Vec2 point{0, 0};
		bool isFarewell = false; // it leaves a window, as the first there or after another such
		double end = -1;		 // seconds; before it is lifted, and of a scroll, there is none
	} _tap;						 // the last one that was meant for something that answers
	struct {
		std::string place;
		double since = 0;
	} _ignored; // what hasn't heard the last ones
	Vec2 _lastTouch{0, 0};
	double _lastTouchEnd = -1;
	bool _isRepeated = false;
};

}
