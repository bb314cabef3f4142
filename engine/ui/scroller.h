#pragma once

#include "engine/core/geometry.h"
#include "engine/core/signal.h"

namespace engine::ui {

class Component;

// Lets a component's content be larger than the component and be dragged, thrown or wheeled through it. Runs on
// unscaled time. A touch that scrolls is never a click.
class Scroller {
public:
	enum class Direction {
		WithFlow, // the way in which the component's flow grows; down where there is none
		Down,
		Across,
		Both
	};

	explicit Scroller(Component &owner) : _owner(owner) {}

	Direction direction = Direction::WithFlow;
	bool isPaged = false;	// comes to rest only at whole pages, each as large as the component
	float raster = 0;		// comes to rest only at multiples of this many units; 0: anywhere
	bool isEndless = false; // the owner keeps the content coming: no first and no last place
	Signal<> onScroll;		// the position changed
	Signal<> onPageChanged; // another page fills more of the view
	Signal<> onEnd;			// it came to rest

	Vec2 Position() const { return _position; }
	void ScrollTo(Vec2 position, bool animated = false);
	Vec2 MostPosition() const; // the other end
	void SetFraction(float fraction, bool animated = false);
	bool IsAtEnd() const;
	int Page() const; // the page in view
	void ScrollToPage(int page, bool animated = true);

	// From the root and the component
	bool CanScroll() const; // there is more than fits
	void SetContentSize(Vec2 size);
	bool Press(Vec2 point); // true when this caught it in full flight: no click then
	bool Drag(Vec2 point);	// true once the touch is a scroll
	void Release();
	void Wheel(float notches);
	void Update(float seconds);

private:
	enum class State { Resting, Held, Dragged, Released, Flying, Gliding };

	bool Goes(int axis) const;
	int MainAxis() const { return Goes(1) ? 1 : 0; }
	float PageLength() const;
	Vec2 Limited(Vec2 position) const;
	void MoveTo(Vec2 position);
	void TellMoved();
	void GlideTo(Vec2 position, float seconds);
	void FeelPace(float seconds);
	void LetGo(float seconds);
	void Fly(float seconds);
	void Glide(float seconds);
	void ComeToRest();

	Component &_owner;
	State _state = State::Resting;
	Vec2 _position{0, 0}, _contentSize{0, 0};
	Vec2 _pressPoint{0, 0}, _lastPoint{0, 0};
	Vec2 _wayInFrame{0, 0}, _unfeltWay{0, 0}; // units that the finger went
	float _unfeltSeconds = 0, _feltSeconds = 0;
	Vec2 _velocity{0, 0}; // units a second
	Vec2 _glideFrom{0, 0}, _glideTo{0, 0};
	float _glideTime = 0, _glideDuration = 0;
	int _page = 0;				   // that was told last
	bool _isCaught = false;		   // the finger stopped it on its way
	bool _hasMovedUnheard = false; // while the content was being arranged
};

}
