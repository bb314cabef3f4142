#pragma once

#include "data/event_messages.h"
#include "engine/core/geometry.h"
#include "engine/core/living.h"

namespace engine {
class Camera;
class Input;
}

namespace Main {

// Makes gestures of what the fingers or the mouse do, and tells the event bus of them in places of the world: press,
// drag, long press, release and the glide that follows, pinch and wheel. Whoever wants them makes a reader for the
// camera that looks at the thing touched, and gives it its frames. Time runs on for it while the game stands still.
class InputController {
public:
	explicit InputController(engine::Camera &camera) : _mainCamera(camera) {}

	void Update(); // once a frame

private:
	enum class InputType { None, MouseDown, MouseMove, LongPress, TwoScale };

	bool TwoFinger(const engine::Input &input);
	void OneFinger(const engine::Input &input, float seconds);
	void TouchDownCheck(const engine::Input &input);
	void TouchUpCheck(const engine::Input &input, float seconds);
	Struct::MouseUpType KindOfRelease(float seconds) const;
	void LongPressCheck();
	void TouchMoveCheck(float seconds);
	void MoveUpInertance(float seconds);
	engine::Vec2 GetWorldPos(engine::Vec2 screen) const;

	engine::Ref<engine::Camera> _mainCamera;
	InputType _inputType = InputType::None;
	engine::Vec2 _mousePrePos{0, 0}, _mouseCurPos{0, 0}; // root units, in the last frame and in this one
	engine::Vec2 _moveSpeed{0, 0};						 // world units a second
	float _curTime = 0;									 // seconds since the press
	float _twoFingerLastDistance = -1;					 // none yet
};

}
