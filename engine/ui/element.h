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

// What becomes of a touch, for the element on which it began and all around it.
enum class TouchStep {
	Press,
	Drag,	 // the pointer moved, wherever it is by then
	Cancel,	 // it became a scroll: no click will come
	Release, // wherever the pointer is by then
	Click	 // pressed and released here, or fired by code
};

// Anything that stands in the user interface. Units are those of the root, y points down, (0, 0) is the parent's upper
// left corner. Scale and rotation leave the room an element takes as it is.
class Element : public Living {
public:
	explicit Element(Root &root) : _root(root) {}

	std::string name;
	std::any data; // whatever the owner wants to remember with it

	Signal<> onClick, onPress, onDrag, onRelease;

	Root &GetRoot() const { return _root; }
	Component *Parent() const { return _parent; }
	bool IsWithin(const Element &around) const; // also true for the element itself
	void Destroy();

	// Place and size. They are true at any moment: what still has to be arranged is arranged first.
	Vec2 Position() const { return Settle(), _position; }
	Vec2 Size() const { return Settle(), _size; }
	float X() const { return Position().x; }
	float Y() const { return Position().y; }
	float Width() const { return Size().x; }
	float Height() const { return Size().y; }
	void SetPosition(Vec2 position); // keeps its distance from where the layout would put it
	void SetX(float x) { SetPosition({x, Y()}); }
	void SetY(float y) { SetPosition({X(), y}); }
	void SetSize(Vec2 size);
	void SetWidth(float width) { SetSide(0, width); }
	void SetHeight(float height) { SetSide(1, height); }
	// The size it would like to have. A side that is settled already is 0 or more in `given`, a free one is negative.
	virtual Vec2 NaturalSize(Vec2 /* given */) { return {0, 0}; }
	// Below this size it can't be drawn undistorted.
	virtual Vec2 LeastSize() const { return {0, 0}; }

	// Look
	Vec2 pivot{0.5f, 0.5f}; // what scale and rotation turn about, in parts of the size
	Vec2 scale{1, 1};
	float rotation = 0; // degrees with the clock
	float alpha = 1;
	Motion motion;
	void SetScale(float both) { scale = {both, both}; }

	bool IsVisible() const { return _isVisible && !_isHiddenByPage; }
	bool IsShown() const; // visible with everything above it, up to the root
	void SetVisible(bool visible);
	bool lingers = false; // it is drawn while it is hidden, too, and stands still
	bool IsGrey() const { return _isGrey; }
	void SetGrey(bool grey) { _isGrey = grey; } // looks switched off, still takes taps
	bool isSolid = false;						// takes every touch on its area, so that nothing below gets it
	bool IsTouchable() const { return _isTouchable; }
	void SetTouchable(bool touchable) { _isTouchable = touchable; }
	void SetEnabled(bool enabled) { _isTouchable = enabled, _isGrey = !enabled; }
	bool IsWithinReach() const; // shown, and neither it nor what is around it is switched off

	// Whom quick taps are for: see QuickTaps. All but the first hold for what is inside, too.
	bool isWayOut = false;		 // a window's cross, or the veil beside a pop-up
	bool hearsQuickTaps = false; // also those that have laid it bare
	void KeepFromHaste();		 // it has come by itself, and a hand that taps on hasn't seen it yet
	double seenFrom = 0;		 // unscaled seconds

	// Coordinates of the root and of this element's own box
	Vec2 ToRoot(Vec2 local) const { return ToRootTransform() * local; }
	Vec2 FromRoot(Vec2 point) const { return ToRootTransform().Inverse() * point; }
	Rect RootArea() const;
	bool IsLarge() const; // as half of the screen or more: a veil, say, or a page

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
	friend class List;
	friend class Root;

	virtual void OnResized() {}
	virtual void OnVisibleChanged() {}
	virtual void OnTakenOut() {} // with something around it, or alone; it may come back
	virtual bool TakesTouches() const;
	virtual void TakeTouch(TouchStep step); // tells those who listen
	virtual void End() { Vanish(); }
	virtual void TakeInput(const InputEvent &) {} // typed while it has the focus
	virtual void OnFocusChanged(bool /* has it now */) {}

	// Arranging
	void Settle() const;
	virtual void Place(Vec2 room);
	void MoveTo(Vec2 placed);
	void TakeSize(Vec2 size);
	void SetSide(int axis, float length);
	void RoomChanged(); // the parent has to arrange its children again

	// The value of a setting, or what stands in for one that makes no sense; that is complained about.
	float NumberFrom(std::string_view key, std::string_view value, float otherwise = 0) const;
	Vec2 PairFrom(std::string_view key, std::string_view value, Vec2 otherwise) const;
	Color ColorFrom(std::string_view value) const;
	template <class Choice, size_t Count>
	Choice ChoiceFrom(std::string_view key, std::string_view value, const std::string_view (&names)[Count]) const {
		return static_cast<Choice>(ChoiceIndex(key, value, names, Count));
	}
	void Complain(std::string_view what) const;

	Root &_root;
	Component *_parent = nullptr;
	Placement _placement;
	Vec2 _position{0, 0}, _size{0, 0};
	Vec2 _moved{0, 0}; // by code, away from the layout's place
	bool _isVisible = true, _isHiddenByPage = false, _isGrey = false, _isTouchable = true;
	bool _isOutOfFlow = false;
	bool _staysInFront = false; // of what layouts add to its parent later

private:
	Affine ToRootTransform() const;
	int ChoiceIndex(std::string_view key, std::string_view value, const std::string_view *names, size_t count) const;
};

}
