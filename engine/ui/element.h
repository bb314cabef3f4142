#pragma once

#include <any>
#include <string>
#include <string_view>

#include "engine/core/living.h"
#include "engine/core/signal.h"
#include "engine/graphics/canvas.h"
#include "engine/ui/placement.h"

namespace engine {
struct InputEvent;
}

namespace engine::ui {

class Component;
class Root;

// What a transition does to an element on top of its own place and look, so that both can change at once.
struct Motion {
	Vec2 offset{0, 0}, scale{1, 1};
	float alpha = 1, rotation = 0;
};

// Anything that stands in the user interface. Units are those of the root, y points down, (0, 0) is the parent's upper
// left corner. Scale and rotation leave the room an element takes as it is.
class Element : public Living {
public:
	explicit Element(Root &root) : _root(root) {}

	std::string name;
	std::any data; // whatever the owner wants to remember with it

	Signal<> onClick;			   // pressed and released here, without scrolling in between
	Signal<> onPress, onRelease; // the pointer went down here; it went up, wherever it is by then
	Signal<> onDrag;			   // the pointer moved after it went down here

	Root &GetRoot() const { return _root; }
	Component *Parent() const { return _parent; }
	void Destroy();

	// Place and size
	Vec2 Position() const { return _position; }
	Vec2 Size() const { return _size; }
	float X() const { return _position.x; }
	float Y() const { return _position.y; }
	float Width() const { return _size.x; }
	float Height() const { return _size.y; }
	void SetPosition(Vec2 position); // keeps its distance from where the layout would put it
	void SetX(float x) { SetPosition({x, _position.y}); }
	void SetY(float y) { SetPosition({_position.x, y}); }
	void SetSize(Vec2 size);
	void SetWidth(float width);
	void SetHeight(float height);
	// The size it would like to have. A side that is settled already is 0 or more in `given`, a free one is negative.
	virtual Vec2 NaturalSize(Vec2 /* given */) { return {0, 0}; }

	// Look
	Vec2 pivot{0.5f, 0.5f}; // what scale and rotation turn about, in parts of the size
	Vec2 scale{1, 1};
	float rotation = 0; // degrees with the clock
	float alpha = 1;
	Motion motion;
	void SetScale(float both) { scale = {both, both}; }

	bool IsVisible() const { return _isVisible && !_isHiddenByPage; }
	bool IsShown() const; // with everything above it
	void SetVisible(bool visible);
	bool IsGrey() const { return _isGrey; }
	void SetGrey(bool grey) { _isGrey = grey; } // looks switched off, still takes taps
	bool IsTouchable() const { return _isTouchable; }
	void SetTouchable(bool touchable) { _isTouchable = touchable; }

	// Coordinates of the root and of this element's own box
	Vec2 ToRoot(Vec2 local) const;
	Vec2 FromRoot(Vec2 point) const;
	Rect RootArea() const;

	// One setting as a layout writes it. False: this kind of element has no such setting.
	virtual bool SetAttribute(std::string_view key, std::string_view value);

	// What the player reads on it, mark-up left out.
	virtual std::string ShownText() const { return {}; }

	virtual void Draw(Canvas &, const DrawState &) {}
	virtual void Update(float /* unscaled seconds */) {}
	virtual Element *Hit(Vec2 local); // the topmost element at this point that takes touches

	Affine LocalTransform() const; // from the own box to the parent's
	DrawState StateUnder(const DrawState &above) const;

protected:
	friend class Component;
	friend class Layouts;
	friend class Root;

	virtual void OnResized() {}
	virtual bool TakesTouches() const { return !onClick.IsEmpty() || !onPress.IsEmpty() || !onDrag.IsEmpty(); }
	virtual void End() { Vanish(); }
	virtual void TakeInput(const InputEvent &) {} // typed while it has the focus
	virtual void OnFocusChanged(bool /* has it now */) {}
	void RoomChanged(); // the parent has to arrange its children again
	void Place(Vec2 parentSize);
	void MoveTo(Vec2 placed);
	void TakeSize(Vec2 size);
	void Complain(std::string_view what) const;

	Root &_root;
	Component *_parent = nullptr;
	Placement _placement;
	Vec2 _position{0, 0}, _size{0, 0};
	Vec2 _moved{0, 0}; // by code, away from the layout's place
	bool _isVisible = true, _isHiddenByPage = false, _isGrey = false, _isTouchable = true;
	bool _isOutOfFlow = false;
};

}
