#include "engine/ui/scroller.h"

#include <algorithm>
#include <cmath>
#include <utility>

#include <glm/geometric.hpp>

#include "engine/tween/ease.h"
#include "engine/ui/component.h"

namespace engine::ui {
namespace {

constexpr float DragThreshold = 16;	  // units that a finger may tremble during a tap
constexpr float CaughtSpeed = 200;	  // units a second: a touch on content that is faster only stops it
constexpr float SpeedSeconds = 0.04f; // how far back a finger's speed is felt
constexpr float Tremble = 12;		  // units that a finger may move while it rests, or as it is lifted
constexpr float RestSeconds = 0.04f;  // after which it throws nothing
constexpr float Friction = 3.2f;	  // share of the speed lost in a second, as an exponent
constexpr float SlowestSpeed = 30;	  // units a second
constexpr float FlickSpeed = 300;	  // units a second that turn a page
constexpr float Stretch = 0.35f;	  // how much of a drag beyond the end is followed
constexpr float MostOvershoot = 100;  // units that thrown content flies beyond its end
constexpr float BackSeconds = 0.3f, PageSeconds = 0.3f, WheelSeconds = 0.15f;
constexpr float WheelUnits = 160; // a notch

}

// Where it can go

bool Scroller::Goes(int axis) const {
	if (direction == Direction::WithFlow)
		return axis == (_owner.flow.kind == Flow::Kind::None ? 1 : _owner.flow.Growth());
	return direction == Direction::Both || (direction == Direction::Across) == (axis == 0);
}

float Scroller::PageLength() const {
	const int axis = MainAxis();
	return std::max(1.0f, _owner._size[axis] + _owner.flow.gap[axis]);
}

Vec2 Scroller::MostPosition() const {
	Vec2 most{0, 0};
	for (int axis = 0; axis < 2; ++axis)
		if (Goes(axis))
			most[axis] = std::max(0.0f, _contentSize[axis] - _owner._size[axis]);
	return most;
}

Vec2 Scroller::Limited(Vec2 position) const {
	const Vec2 most = MostPosition();
	for (int axis = 0; axis < 2; ++axis)
		if (!isEndless || !Goes(axis))
			position[axis] = std::clamp(position[axis], 0.0f, most[axis]);
	return position;
}

bool Scroller::CanScroll() const {
	return isEndless || MostPosition() != Vec2(0, 0);
}

void Scroller::SetContentSize(Vec2 size) {
	_contentSize = size;
	_glideTo = Limited(_glideTo);
	if (_state != State::Resting)
		return;
	const Vec2 limited = Limited(_position);
	_hasMovedUnheard = _hasMovedUnheard || limited != _position;
	_position = limited;
}

// Where it is

void Scroller::MoveTo(Vec2 position) {
	if (position == _position)
		return;
	_position = position;
	TellMoved();
}

void Scroller::TellMoved() {
	_hasMovedUnheard = false;
	_owner.OnScrolled();
	onScroll.Send();
	if (isPaged && _page != Page()) {
		_page = Page();
		onPageChanged.Send();
	}
}

void Scroller::ScrollTo(Vec2 position, bool animated) {
	_owner.Settle();
	if (animated) {
		GlideTo(Limited(position), PageSeconds);
		return;
	}
	if (_state >= State::Released)
		_state = State::Resting;
	MoveTo(Limited(position));
}

void Scroller::SetFraction(float fraction, bool animated) {
	_owner.Settle();
	ScrollTo(MostPosition() * fraction, animated);
}

bool Scroller::IsAtEnd() const {
	_owner.Settle();
	const Vec2 left = MostPosition() - _position;
	return left.x < 1 && left.y < 1;
}

int Scroller::Page() const {
	return static_cast<int>(std::lround(_position[MainAxis()] / PageLength()));
}

void Scroller::ScrollToPage(int page, bool animated) {
	Vec2 position = _position;
	position[MainAxis()] = PageLength() * static_cast<float>(page);
	ScrollTo(position, animated);
}

// The finger and the wheel

bool Scroller::Press(Vec2 point) {
	const bool wasGliding = _state == State::Gliding;
	const Vec2 speed = wasGliding ? (_glideTo - _position) / std::max(0.01f, _glideDuration - _glideTime) : _velocity;
	_isCaught = _state >= State::Released;
	_state = State::Held;
	_velocity = _wayInFrame = _unfeltWay = {0, 0};
	_feltSeconds = _unfeltSeconds = 0;
	_pressPoint = _lastPoint = point;
	return _isCaught && std::max(std::abs(speed.x), std::abs(speed.y)) > CaughtSpeed;
}

bool Scroller::Drag(Vec2 point) {
	Vec2 step = _lastPoint - point;
	for (int axis = 0; axis < 2; ++axis)
		step[axis] = Goes(axis) ? step[axis] : 0;
	_lastPoint = point;
	_wayInFrame += step;
	if (_state == State::Held) {
		const Vec2 way = point - _pressPoint;
		const float own = std::max(Goes(0) ? std::abs(way.x) : 0, Goes(1) ? std::abs(way.y) : 0);
		if (!CanScroll() || own < DragThreshold || own < std::max(std::abs(way.x), std::abs(way.y)))
			return false;
		_state = State::Dragged;
		return true; // the tremble isn't made up for
	}
	if (_state != State::Dragged)
		return false;
	const Vec2 most = MostPosition();
	for (int axis = 0; axis < 2; ++axis) { // beyond the end the content follows the finger only in part
		const float next = _position[axis] + step[axis];
		if (Goes(axis) && !isEndless && (next < 0 || next > most[axis]))
			step[axis] *= Stretch;
	}
	MoveTo(_position + step);
	return true;
}

void Scroller::Release() {
	if (_state == State::Held && !_isCaught)
		_state = State::Resting;
	else if (_state == State::Held || _state == State::Dragged)
		_state = State::Released;
}

void Scroller::Wheel(float notches) {
	Vec2 goal = _state == State::Gliding ? _glideTo : _position;
	goal[MainAxis()] -= notches * (isPaged ? PageLength() : WheelUnits);
	GlideTo(Limited(goal), WheelSeconds);
}

// What happens by itself

void Scroller::Update(float seconds) {
	if (_hasMovedUnheard)
		TellMoved();
	if (seconds <= 0)
		return;
	switch (_state) {
		case State::Resting: return;
		case State::Held:
		case State::Dragged: return FeelPace(seconds);
		case State::Released: return LetGo(seconds);
		case State::Flying: return Fly(seconds);
		case State::Gliding: return Glide(seconds);
	}
}

// The finger's way over its time, both fading. A frame without a move may lie between two events of the mouse: whether
// the finger rests shows only in the next ones.
void Scroller::FeelPace(float seconds) {
	const Vec2 way = std::exchange(_wayInFrame, {0, 0});
	_unfeltWay += way;
	_unfeltSeconds += seconds;
	if (glm::length(_unfeltWay) < Tremble) {
		if (_unfeltSeconds > RestSeconds) {
			_velocity = {0, 0};
			_feltSeconds = 0;
		}
		return;
	}
	if (_feltSeconds == 0) { // it has only now begun to move
		_unfeltWay = way;
		_unfeltSeconds = seconds;
	}
	const float before = _feltSeconds * std::exp(-_unfeltSeconds / SpeedSeconds);
	_feltSeconds = before + _unfeltSeconds;
	_velocity = (_velocity * before + _unfeltWay) / _feltSeconds;
	_unfeltWay = {0, 0};
	_unfeltSeconds = 0;
}

// The finger was lifted in the midst of this frame, as far in as its last way took it. For the remainder the content
// already moves by itself.
void Scroller::LetGo(float seconds) {
	const float pace = glm::length(_velocity);
	const float held = pace > 0 ? std::clamp(glm::dot(_wayInFrame, _velocity) / (pace * pace), 0.f, seconds) : seconds;
	FeelPace(held);
	const Vec2 limited = Limited(_position);
	const int axis = MainAxis();
	const float speed = _velocity[axis];
	Vec2 goal = _position;
	if (isPaged) {
		const float page = _position[axis] / PageLength();
		goal[axis] = PageLength() * (speed > FlickSpeed	   ? std::floor(page) + 1
									 : speed < -FlickSpeed ? std::ceil(page) - 1
														   : std::round(page));
		GlideTo(Limited(goal), PageSeconds);
	} else if (raster > 0) { // to where it would have flown, more or less
		goal[axis] = raster * std::round((_position[axis] + speed / Friction) / raster);
		const float way = std::abs(goal[axis] - _position[axis]);
		GlideTo(Limited(goal), std::clamp(3 * way / std::max(1.0f, std::abs(speed)), PageSeconds, 3 * PageSeconds));
	} else if (limited != _position) {
		GlideTo(limited, BackSeconds);
	} else {
		_state = State::Flying;
	}
	Update(seconds - held);
}

void Scroller::Fly(float seconds) {
	const Vec2 next = _position + _velocity * seconds, limited = Limited(next);
	_velocity *= std::exp(-Friction * seconds);
	MoveTo(limited + glm::clamp(next - limited, -MostOvershoot, MostOvershoot));
	if (_state != State::Flying) // whoever heard of it sent it elsewhere
		return;
	if (limited != next)
		GlideTo(limited, BackSeconds);
	else if (std::max(std::abs(_velocity.x), std::abs(_velocity.y)) < SlowestSpeed)
		ComeToRest();
}

void Scroller::GlideTo(Vec2 position, float seconds) {
	_velocity = {0, 0};
	_glideFrom = _position;
	_glideTo = position;
	_glideTime = 0;
	_glideDuration = seconds;
	_state = State::Gliding;
}

void Scroller::Glide(float seconds) {
	_glideTime += seconds;
	MoveTo(_glideFrom + (_glideTo - _glideFrom) * Apply(EaseType::CubicOut, _glideTime / _glideDuration));
	if (_state == State::Gliding && _glideTime >= _glideDuration)
		ComeToRest();
}

void Scroller::ComeToRest() {
	_velocity = {0, 0};
	_state = State::Resting;
	onEnd.Send();
}

}
