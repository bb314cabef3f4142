#pragma once

#include <functional>
#include <memory>
#include <string>
#include <string_view>
#include <vector>

#include "engine/ui/component.h"
#include "engine/ui/layouts.h"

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

	Signal<> onResized;
	std::function<std::string(std::string_view key)> translate; // texts that layouts name by "@key"
	std::function<void()> onTap;								 // every click on a button, for its sound

	// The touch being handled
	Vec2 Pointer() const { return _pointer; }
	Element *Touched() const { return _touched.Get(); } // what the pointer went down on last
	bool IsPointerOverUi() const { return _isOverUi; }
	void StopPropagation() { _isStopped = true; } // the elements around the touched one don't hear of it
	void CancelClick() { _isClickCancelled = true; } // the touch became a drag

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

	void ArrangeNow();
	void Bury(std::unique_ptr<Element> element);

	// Where in a layout file the element that is being made comes from.
	std::string PlaceBeingBuilt() const { return _layouts.PlaceBeingBuilt(); }
	std::string Translated(std::string_view text) const;

private:
	void Press(Vec2 point);
	void Move(Vec2 point);
	void Release(Vec2 point);
	template <class Send> void SendUp(Element *from, Send send);

	Engine &_engine;
	Layouts _layouts;
	std::unique_ptr<Component> _top;
	std::vector<std::unique_ptr<Element>> _dead;
	Ref<Element> _touched, _focus;
	Vec2 _pointer{0, 0}, _pressPoint{0, 0};
	bool _isPressed = false, _isOverUi = false, _isStopped = false, _isClickCancelled = false, _isArranging = false;
};

}
