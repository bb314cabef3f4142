#include "engine/ui/scroller.h"

#include <algorithm>
#include <cmath>

#include "engine/tween/ease.h"
#include "engine/ui/component.h"

namespace engine::ui {
namespace {

constexpr float DragThreshold = 16;		 // units that a finger may tremble during a tap
constexpr float Friction = 3.2f;			 // share of the speed lost in a second, as an exponent
constexpr float SlowestSpeed = 30;		 // units a second
constexpr float Stretch = 0.35f;			 // how much of a drag beyond the end is followed
constexpr float BackSeconds = 0.3f, PageSeconds = 0.3f, WheelUnits = 160;

}

Vec2 Scroller::Masked(Vec2 value) const {
	return {direction == Direction::Down ? 0 : value.x, direction == Direction::Across ? 0 : value.y};
}

Vec2 Scroller::MostPosition() const {
	return Masked({std::max(0.0f, _contentSize.x - _owner.Width()), std::max(0.0f, _contentSize.y - _owner.Height())});
}

Vec2 Scroller::Limited(Vec2 position) const {
	if (isEndless)
		return Masked(position);
	const Vec2 most = MostPosition();
	return {std::clamp(position.x, 0.0f, most.x), std::clamp(position.y, 0.0f, most.y)};
}

void Scroller::SetContentSize(Vec2 size) {
	_contentSize = size;
	if (!_isDragged && !_isGliding)
		MoveTo(Limited(_position));
}

void Scroller::MoveTo(Vec2 position) {
	if (position == _position)
		return;
	_position = position;
	onScroll.Send();
}

void Scroller::ScrollTo(Vec2 position, bool animated) {
	_velocity = {0, 0};
	if (animated) {
		GlideTo(Limited(position), PageSeconds);
		return;
	}
	_isGliding = false;
	MoveTo(Limited(position));
}

float Scroller::Fraction() const {
	const Vec2 most = MostPosition();
	const float whole = most.x + most.y; // one of them is 0 unless it goes both ways
	return whole <= 0 ? 0 : (_position.x + _position.y) / whole;
}

void Scroller::SetFraction(float fraction, bool animated) { ScrollTo(MostPosition() * fraction, animated); }

bool Scroller::IsAtEnd() const {
	const Vec2 left = MostPosition() - _position;
	return left.x < 1 && left.y < 1;
}

int Scroller::Page() const {
	const bool isAcross = direction != Direction::Down;
	const float size = isAcross ? _owner.Width() : _owner.Height();
	return size <= 0 ? 0 : static_cast<int>(std::lround((isAcross ? _position.x : _position.y) / size));
}

void Scroller::ScrollToPage(int page, bool animated) {
	ScrollTo(Masked(_owner.Size() * static_cast<float>(page)), animated);
}

void Scroller::Press(Vec2 point) {
	_isPressed = true;
	_isDragged = false;
	_isGliding = false;
	_velocity = {0, 0};
	_pressPoint = _lastPoint = point;
}

bool Scroller::Drag(Vec2 point) {
	if (!_isPressed)
		return false;
	if (!_isDragged) {
		const Vec2 way = point - _pressPoint;
		const Vec2 own = Masked(way), other = way - own;
		const float far = std::max(std::abs(own.x), std::abs(own.y));
		if (far < DragThreshold || far < std::max(std::abs(other.x), std::abs(other.y)))
			return false;
		_isDragged = true;
		_lastPoint = point;
		return true;
	}
	Vec2 step = Masked(_lastPoint - point);
	_lastPoint = point;
	const Vec2 most = MostPosition();
	for (int i = 0; i < 2; ++i) // beyond the end the content follows the finger only in part
		if (!isEndless && (_position[i] + step[i] < 0 || _position[i] + step[i] > most[i]))
			step[i] *= Stretch;
	_movedInFrame += step;
	MoveTo(_position + step);
	return true;
}

void Scroller::Release() {
	_isPressed = false;
	if (!_isDragged)
		return;
	_isDragged = false;
	if (isPaged) {
		const bool isAcross = direction != Direction::Down;
		const float size = isAcross ? _owner.Width() : _owner.Height();
		const float position = isAcross ? _position.x : _position.y, speed = isAcross ? _velocity.x : _velocity.y;
		constexpr float flick = 300;
		const float page = position / size;
		const float goal = speed > flick ? std::floor(page) + 1 : speed < -flick ? std::ceil(page) - 1 : std::round(page);
		GlideTo(Limited(Masked(_owner.Size() * goal)), PageSeconds);
	} else if (Limited(_position) != _position) {
		GlideTo(Limited(_position), BackSeconds);
	}
}

void Scroller::Wheel(float notches) {
	const Vec2 start = _isGliding ? _glideTo : _position;
	const float way = isPaged ? (direction == Direction::Down ? _owner.Height() : _owner.Width()) : WheelUnits;
	GlideTo(Limited(start - Masked(Vec2(way, way)) * notches), 0.15f);
}

void Scroller::GlideTo(Vec2 position, float seconds) {
	_velocity = {0, 0};
	_glideFrom = _position;
	_glideTo = position;
	_glideTime = 0;
	_glideDuration = seconds;
	_isGliding = true;
}

void Scroller::ComeToRest() {
	_velocity = {0, 0};
	_isGliding = false;
	onEnd.Send();
}

void Scroller::Update(float seconds) {
	if (seconds <= 0)
		return;
	if (_isPressed) {
		_velocity = _velocity * 0.4f + _movedInFrame / seconds * 0.6f;
		_movedInFrame = {0, 0};
		return;
	}
	if (_isGliding) {
		_glideTime += seconds;
		const float part = _glideDuration > 0 ? std::min(1.0f, _glideTime / _glideDuration) : 1;
		MoveTo(_glideFrom + (_glideTo - _glideFrom) * Apply(Ease::OutCubic, part));
		if (part >= 1)
			ComeToRest();
		return;
	}
	if (_velocity == Vec2(0, 0))
		return;
	MoveTo(_position + _velocity * seconds);
	_velocity *= std::exp(-Friction * seconds);
	const Vec2 limited = Limited(_position);
	if (limited != _position)
		GlideTo(limited, BackSeconds);
	else if (std::max(std::abs(_velocity.x), std::abs(_velocity.y)) < SlowestSpeed)
		ComeToRest();
}

}
