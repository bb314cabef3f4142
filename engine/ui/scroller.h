#pragma once

#include "engine/core/geometry.h"
#include "engine/core/signal.h"

namespace engine::ui {

class Component;

// Lets a component's content be larger than the component and be dragged, thrown or wheeled through it. Runs on
// unscaled time. A touch that scrolls is never a click.
class Scroller {
public:
	enum class Direction { Down, Across, Both };

	explicit Scroller(Component &owner) : _owner(owner) {}

	Direction direction = Direction::Down;
	bool isPaged = false; // comes to rest only at whole pages, each as large as the component
	bool isEndless = false; // the owner keeps the content coming: no first and no last place
	Signal<> onScroll;	  // the position changed
	Signal<> onEnd;		  // it came to rest

	Vec2 Position() const { return _position; }
	void ScrollTo(Vec2 position, bool animated = false);
	Vec2 ContentSize() const { return _contentSize; }
	void SetContentSize(Vec2 size);
	Vec2 MostPosition() const;
	float Fraction() const; // 0 at the top or left, 1 at the other end
	void SetFraction(float fraction, bool animated = false);
	bool IsAtEnd() const;
	int Page() const; // the page in view, along the direction
	void ScrollToPage(int page, bool animated = true);
	bool IsMoving() const { return _isDragged || _isGliding || _velocity != Vec2(0, 0); }

	// From the root and the component
	void Press(Vec2 point);
	bool Drag(Vec2 point); // true once the touch is a scroll
	void Release();
	void Wheel(float notches);
	void Update(float seconds);

private:
	Vec2 Masked(Vec2 value) const; // without the part that this direction doesn't know
	Vec2 Limited(Vec2 position) const;
	void MoveTo(Vec2 position);
	void GlideTo(Vec2 position, float seconds);
	void ComeToRest();

	Component &_owner;
	Vec2 _position{0, 0}, _contentSize{0, 0}, _velocity{0, 0};
	Vec2 _lastPoint{0, 0}, _pressPoint{0, 0}, _movedInFrame{0, 0};
	Vec2 _glideFrom{0, 0}, _glideTo{0, 0};
	float _glideTime = 0, _glideDuration = 0;
	bool _isPressed = false, _isDragged = false, _isGliding = false;
};

}
