#pragma once

#include <functional>
#include <memory>
#include <string>
#include <string_view>
#include <vector>

#include "engine/ui/component.h"
#include "engine/ui/layouts.h"
#include "engine/ui/quick_taps.h"

namespace engine {
class Engine;
class Input;
}

namespace engine::ui {

class Scroller;

// The whole user interface: one component as large as the screen, 1080 wide. It hands each touch to what lies on top,
// moves transitions and scrolling on, and frees what was destroyed at the end of the frame.
class Root {
public:
	explicit Root(Engine &engine);
	~Root();
	Root(const Root &) = delete;
	Root &operator=(const Root &) = delete;

	Engine &GetEngine() const { return _engine; }
	Component &Top() { return *_top; }
	Layouts &GetLayouts() { return _layouts; }

	// Strips at the top and the bottom that a notch or a gesture bar covers; a desktop has none.
	struct UnsafeStrips {
		float top = 0, bottom = 0;
	} unsafe;

	Signal<> onResized;
	std::function<std::string(std::string_view key)> translate; // texts that layouts name by "@key"
	std::function<void()> onTap;								// every click on a button, for its sound

	// The pointer: the mouse or the first finger
	Vec2 Pointer() const { return _pointer; }
	Element *Touched() const { return _touched.Get(); } // what the pointer went down on last
	Element *UnderPointer();							// what it would touch now
	bool IsPointerOverUi() const { return _isOverUi; }	// its press isn't for the world; until its release's frame ends

	// For handlers of a touch
	Element *Sender() const { return _sender.Get(); } // the innermost element that the touch or click is about
	void StopPropagation() { _isStopped = true; }	  // the elements around it don't hear of this step
	void KeepTouch() { _isKept = true; }			  // it is a drag of our own: nothing scrolls, no click comes

	void CancelClick(); // what is pressed now will not be clicked

	const QuickTaps &GetQuickTaps() const { return _quickTaps; }

	// What a finger would do: the pressed look for a moment, and the handlers if wanted.
	void FireClick(Element &element, bool runHandlers = true);

	Element *Focus() const { return _focus.Get(); } // gets what is typed
	void SetFocus(Element *element);

	// Steps of a frame, called by the engine.
	void SetSize(Vec2 size);
	void HandleInput(const Input &input);
	void Update(float unscaledSeconds);
	void Draw(Canvas &canvas, const Affine &toPixels);
	void FreeDestroyed();

	void ArrangeNow() { Arrange(*_top); }
	// With all below it that needs it; one that stands alone gets the whole screen as its room.
	void Arrange(Element &top);
	void Bury(std::unique_ptr<Element> element);

	// Where in a layout file the element that is being made comes from; empty while none is.
	std::string PlaceBeingBuilt() const { return _layouts.PlaceBeingBuilt(); }
	std::string Translated(std::string_view text) const;

private:
	void Press(Vec2 point);
	void Move(Vec2 point);
	void Release(Vec2 point);
	void Scroll(Vec2 point);
	void Click(Element &element);
	void TellTouched(TouchStep step);
	void Tell(Element *innermost, TouchStep step);

	Engine &_engine;
	Layouts _layouts;
	std::unique_ptr<Component> _top;
	std::vector<std::unique_ptr<Element>> _dead;
	Ref<Element> _touched, _sender, _focus;
	Ref<Component> _scrolled; // owns the running touch
	Vec2 _pointer{0, 0};
	QuickTaps _quickTaps{*this};
	bool _isMeant = true; // the touch, for what it meets; otherwise it can only scroll
	bool _isPressed = false, _isOverUi = false, _isStopped = false, _isKept = false, _isClickCancelled = false;
	bool _isArranging = false;
};

}
