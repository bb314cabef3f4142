/*
 * Turns touches, pointer and wheel into gesture messages. Each Update takes either the path of
 * several fingers or that of one: the first zooms and marks the state, the second checks press,
 * release, long press and drag in that order, and then the glide and the wheel. The state of the
 * press carries over between frames, so a finger left over from a pinch starts no drag until there
 * is a new press.
 */
#include "battle/spare/input_controller.h"

#include <cmath>

#include <glm/geometric.hpp>

#include "data/common_config.h"
#include "data/event_ids.h"
#include "engine/app/engine.h"
#include "engine/world/camera.h"
#include "framework/va_dozavu.h"

namespace Main {
namespace {

constexpr float StillWidth = 3;			 // root units that a resting finger may tremble from frame to frame
constexpr float ZoomPerUnit = 0.1f;		 // of the distance between two fingers
constexpr float ZoomPerWheel = 10;		 // the wheel counts a notch as 0.1
constexpr float SpeedLeftASecond = 0.1f; // of a glide
constexpr float SlowestGlide = 1;		 // world units a second

void Send(int id, const JXLite::IEvent &message) {
	JXLite::VadoZavu::EventMgr().SendMessage(id, message);
}

}

void InputController::Update() {
	if (!_mainCamera)
		return;
	const engine::Engine &engine = _mainCamera->GetEngine();
	if (TwoFinger(engine.input))
		_inputType = InputType::TwoScale;
	else
		OneFinger(engine.input, engine.clock.UnscaledDelta());
}

// Whether several fingers are down. Two of them zoom.
bool InputController::TwoFinger(const engine::Input &input) {
	const std::vector<engine::Touch> &touches = input.Touches();
	// With any number but two the last distance is forgotten, so a new pinch does not jump from
	// the old one.
	if (touches.size() != 2)
		_twoFingerLastDistance = -1;
	if (touches.size() < 2)
		return false;
	Send(EventConfig::MultFingers, {});
	if (touches.size() == 2 && (touches[0].hasMoved || touches[1].hasMoved)) {
		const float distance = glm::distance(touches[0].position, touches[1].position);
		// The first moved frame is compared with itself and sends no zoom; after that, fingers
		// going from 200 to 230 apart send 3.
		const float previous = _twoFingerLastDistance < 0 ? distance : _twoFingerLastDistance;
		_twoFingerLastDistance = distance;
		Struct::ScaleEvent zoom;
		zoom.Dis = (distance - previous) * ZoomPerUnit;
		if (zoom.Dis != 0)
			Send(EventConfig::ScaleEvent, zoom);
	}
	return true;
}

void InputController::OneFinger(const engine::Input &input, float seconds) {
	// The press is read before the release, so a tap that starts and ends within one frame still
	// sends both.
	TouchDownCheck(input);
	TouchUpCheck(input, seconds);
	if (_inputType != InputType::None && _inputType != InputType::TwoScale) {
		_curTime += seconds;
		_mouseCurPos = input.Pointer();
		LongPressCheck();
		TouchMoveCheck(seconds);
		_mousePrePos = _mouseCurPos;
	}
	// The power makes the slowing independent of the frame rate: a second leaves a tenth of the
	// speed, whether in one step or in many.
	if (!input.IsDown())
		_moveSpeed *= std::pow(SpeedLeftASecond, seconds);
	if (_inputType == InputType::None)
		MoveUpInertance(seconds);
	Struct::ScaleEvent zoom;
	zoom.Dis = input.Wheel() * ZoomPerWheel;
	if (zoom.Dis != 0)
		Send(EventConfig::ScaleEvent, zoom);
}

void InputController::TouchDownCheck(const engine::Input &input) {
	if (!input.WentDown())
		return;
	_inputType = InputType::MouseDown;
	_curTime = 0; // the last release may have come among other fingers, unseen
	_moveSpeed = {0, 0};
	_mousePrePos = _mouseCurPos = input.Pointer();
	Struct::DownEvent down;
	down.WPos = GetWorldPos(_mousePrePos);
	Send(EventConfig::DownEvent, down);
}

void InputController::TouchUpCheck(const engine::Input &input, float seconds) {
	if (!input.WentUp())
		return;
	Struct::UpEvent up;
	up.Pos = GetWorldPos(input.Pointer());
	up.State = KindOfRelease(seconds);
	_curTime = 0;
	_inputType = InputType::None;
	Send(EventConfig::UpEvent, up);
}

Struct::MouseUpType InputController::KindOfRelease(float seconds) const {
	// _curTime does not yet hold the present frame. A press held for 0.016 s before a frame of
	// 0.017 s is released as a tap even if it moved; after 0.3 s the same movement ends as a drag.
	const bool lastedAFrame = seconds >= _curTime;
	switch (_inputType) {
		case InputType::MouseDown: return Struct::MouseUpType::OnDownUp;
		case InputType::MouseMove: return lastedAFrame ? Struct::MouseUpType::OnDownUp : Struct::MouseUpType::OnMoveUp;
		case InputType::LongPress: return Struct::MouseUpType::OnLongUp;
		default: // the end of a pinch, or of a press that began before there was a reader, is no tap
			return Struct::MouseUpType::OnNone;
	}
}

void InputController::LongPressCheck() {
	const bool isStill = glm::distance(_mouseCurPos, _mousePrePos) <= StillWidth;
	if (_inputType == InputType::MouseMove || !isStill || _curTime < CommonConfig::Input::LongPressTime)
		return;
	_inputType = InputType::LongPress;
	Struct::DownEvent press;
	press.WPos = GetWorldPos(_mousePrePos);
	Send(EventConfig::LongPressEvent, press);
}

void InputController::TouchMoveCheck(float seconds) {
	// The distance is from frame to frame and not from the press, so a slow drift does not become
	// a drag.
	if (glm::distance(_mouseCurPos, _mousePrePos) <= StillWidth)
		return;
	_inputType = InputType::MouseMove;
	Struct::MoveEvent move;
	// Both places go through the camera as it stands now, so its own movement since the last frame
	// does not count as the finger's.
	move.OldWPos = GetWorldPos(_mousePrePos);
	move.NewWPos = GetWorldPos(_mouseCurPos);
	if (seconds > 0)
		_moveSpeed = (move.NewWPos - move.OldWPos) / seconds;
	Send(EventConfig::MoveEvent, move);
}

void InputController::MoveUpInertance(float seconds) {
	if (glm::length(_moveSpeed) < SlowestGlide) {
		_moveSpeed = {0, 0};
		return;
	}
	Struct::MoveUpInertance glide;
	// The offset runs against the finger's way: a speed of (10, 0) over 0.02 s gives (-0.2, 0).
	glide.Offset = -_moveSpeed * seconds;
	Send(EventConfig::MoveUpInertance, glide);
}

engine::Vec2 InputController::GetWorldPos(engine::Vec2 screen) const {
	return _mainCamera->ToWorld(screen);
}

}
