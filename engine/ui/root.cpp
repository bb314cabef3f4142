#include "engine/ui/root.h"

#include <glm/geometric.hpp>

#include "engine/app/engine.h"
#include "engine/input/input.h"
#include "engine/ui/button.h"
#include "engine/ui/scroller.h"

namespace engine::ui {
namespace {

constexpr float Scatter = 60; // of taps on one place

// The scrolling components around an element, the innermost first, until one is enough.
template <class Visit> void EachScrolling(Element *from, Visit visit) {
	for (Element *element = from; element; element = element->Parent())
		if (auto *component = dynamic_cast<Component *>(element); component && component->GetScroller())
			if (visit(*component))
				return;
}

// What a touch or the keyboard began with may have been hidden or switched off since.
bool IsWithinReach(const Element &element) {
	for (const Element *around = &element; around; around = around->Parent())
		if (!around->IsTouchable())
			return false;
	return element.IsShown();
}

// By names, which a list's rows share. Empty where no window is.
std::string PlaceOf(const Element *element) {
	return element ? PlaceOf(element->Parent()) + "/" + element->name : "";
}

// A lid or a panel only keeps touches from what is below.
bool Answers(const Element *target) {
	if (!target || !target->isSolid)
		return true;
	for (const Element *element = target; element; element = element->Parent())
		if (!element->onClick.IsEmpty() || !element->onPress.IsEmpty())
			return true;
	return false;
}

std::optional<double> TakesHasteFrom(const Element *target) {
	for (const Element *element = target; element; element = element->Parent())
		if (element->takesHasteFrom)
			return element->takesHasteFrom;
	return std::nullopt;
}

}

Root::Root(Engine &engine) : _engine(engine), _layouts(*this, engine.settings.assets / "ui") {
	_top = std::make_unique<Component>(*this);
	_top->name = "Root";
}

Root::~Root() {
	_top->End();
	_top.reset();
	FreeDestroyed();
}

void Root::SetSize(Vec2 size) {
	if (size == _top->_size)
		return;
	_top->SetSize(size);
	ArrangeNow();
	onResized.Send();
}

std::string Root::Translated(std::string_view text) const {
	if (text.size() < 2 || text[0] != '@' || !translate)
		return std::string(text);
	return translate(text.substr(1));
}

// Touches

void Root::HandleInput(const Input &input) {
	_isOverUi = _isOverUi && _isPressed;
	for (const InputEvent &event : input.Events()) {
		using Kind = InputEvent::Kind;
		if (event.pointer != 0)
			continue;
		if (event.kind == Kind::Press)
			Press(event.position);
		else if (event.kind == Kind::Move)
			Move(event.position);
		else if (event.kind == Kind::Release) {
			if (event.isLost)
				CancelClick();
			Release(event.position);
		} else if (event.kind == Kind::Wheel) {
			ArrangeNow();
			EachScrolling(_top->Hit(event.position), [&](Component &component) {
				const bool isMeant = component.GetScroller()->CanScroll();
				if (isMeant)
					component.GetScroller()->Wheel(event.wheel * 10);
				return isMeant;
			});
		} else if (_focus) {
			_focus->TakeInput(event);
		}
	}
}

void Root::Press(Vec2 point) {
	_pointer = point;
	_touched = UnderPointer();
	_isRepeated = IsTappingOn() && glm::distance(point, _lastTouch) < Scatter;
	_isMeant = IsMeantFor(_touched.Get(), point);
	if (_isMeant && Answers(_touched.Get()))
		_tap = {_touched, PlaceOf(_touched.Get()), point};
	_isOverUi = _touched || !_isMeant;
	_isPressed = true;
	_isClickCancelled = !_isMeant;
	_isKept = false;
	_scrolled = nullptr;
	if (_focus && _focus != _touched)
		SetFocus(nullptr);
	bool isCaught = false;
	EachScrolling(_touched.Get(), [&](Component &component) {
		isCaught = component.GetScroller()->Press(point) || isCaught;
		return false;
	});
	TellTouched(TouchStep::Press);
	if (isCaught)
		CancelClick();
}

bool Root::IsTappingOn() const {
	constexpr double pause = 0.5;
	return _engine.clock.Now(TimeKind::Unscaled) < _lastTouchEnd + pause;
}

// Whoever taps on in one place hasn't seen yet what the taps have opened or laid bare there. A double click never means
// it. Later ones may mean what fills the screen, as "Tap to continue" does, but a button, or what lies beside a pop-up,
// only after a pause. Quick taps on one button all count, also where each makes its row anew.
bool Root::IsMeantFor(const Element *target, Vec2 point) const {
	constexpr double doubleClick = 0.3;
	const double now = _engine.clock.Now(TimeKind::Unscaled);
	const std::optional<double> takesHasteFrom = TakesHasteFrom(target);
	if (IsTappingOn() && now < takesHasteFrom.value_or(now))
		return false;
	if (_tap.end < 0 || glm::distance(point, _tap.point) >= Scatter || PlaceOf(_top->Hit(_tap.point)) == _tap.place)
		return true;
	if (now < _tap.end + doubleClick)
		return false;
	return !_isRepeated || !target || (target->IsLarge() && !target->isBeside) || takesHasteFrom.has_value();
}

void Root::Move(Vec2 point) {
	_pointer = point;
	if (!_isPressed || !_touched)
		return;
	if (_isKept)
		CancelClick();
	else
		Scroll(point);
	TellTouched(TouchStep::Drag);
}

// The first component that takes the touch for scrolling keeps it until the finger lifts.
void Root::Scroll(Vec2 point) {
	if (!_scrolled)
		EachScrolling(_touched.Get(), [&](Component &component) {
			if (!component.GetScroller()->Drag(point))
				return false;
			_scrolled = component;
			return true;
		});
	else
		_scrolled->GetScroller()->Drag(point);
	if (_scrolled)
		CancelClick();
}

void Root::Release(Vec2 point) {
	_pointer = point;
	if (!std::exchange(_isPressed, false))
		return;
	EachScrolling(_touched.Get(), [](Component &component) {
		component.GetScroller()->Release();
		return false;
	});
	TellTouched(TouchStep::Release);
	const double now = _engine.clock.Now(TimeKind::Unscaled);
	if (!_scrolled && !_isKept)
		_lastTouch = point, _lastTouchEnd = now;
	if (!_isClickCancelled && _tap.target == _touched)
		_tap.end = now;
	if (_isClickCancelled || !_touched || !IsWithinReach(*_touched))
		return;
	constexpr float slack = 24; // a thumb rolls a little while it lifts
	const Vec2 local = _touched->FromRoot(point), size = _touched->Size();
	if (Rect{-slack, -slack, size.x + 2 * slack, size.y + 2 * slack}.Contains(local))
		Click(*_touched);
}

void Root::CancelClick() {
	if (_isPressed && !std::exchange(_isClickCancelled, true))
		TellTouched(TouchStep::Cancel);
}

void Root::FireClick(Element &element, bool runHandlers) {
	if (auto *button = dynamic_cast<Button *>(&element))
		button->ShowPressedFor(Button::ClickSeconds);
	if (runHandlers)
		Click(element);
}

void Root::Click(Element &element) {
	if (onTap && dynamic_cast<Button *>(&element))
		onTap();
	Tell(&element, TouchStep::Click);
}

void Root::TellTouched(TouchStep step) {
	if (_isMeant)
		Tell(_touched.Get(), step);
}

// Tells the element and all around it, until one stops that. Each of them may be gone after its turn.
void Root::Tell(Element *innermost, TouchStep step) {
	_sender = innermost;
	_isStopped = false;
	for (Ref<Element> element = innermost; element && !_isStopped;) {
		const Ref<Element> next = element->Parent();
		element->TakeTouch(step);
		element = next;
	}
}

Element *Root::UnderPointer() {
	ArrangeNow();
	return _top->Hit(_pointer);
}

void Root::SetFocus(Element *element) {
	if (_focus == element)
		return;
	const Ref<Element> before = _focus;
	_focus = element;
	if (before)
		before->OnFocusChanged(false);
	if (_focus)
		_focus->OnFocusChanged(true);
}

// Frames

void Root::Arrange(Element &top) {
	auto *component = dynamic_cast<Component *>(&top);
	if (_isArranging || !component || !component->_mustArrange)
		return;
	_isArranging = true;
	component->Place(_top->_size);
	_isArranging = false;
}

void Root::Update(float unscaledSeconds) {
	if (_focus && !IsWithinReach(*_focus))
		SetFocus(nullptr);
	if (_tap.target && _tap.target->IsWithin(*_top) && !IsWithinReach(*_tap.target))
		_tap.place.reset(); // what comes there, be it the same window, has something else to say
	_top->Update(unscaledSeconds);
	ArrangeNow();
}

void Root::Draw(Canvas &canvas, const Affine &toPixels) {
	ArrangeNow();
	_top->Draw(canvas, {toPixels, {}, false});
}

void Root::Bury(std::unique_ptr<Element> element) {
	if (element)
		_dead.push_back(std::move(element));
}

void Root::FreeDestroyed() {
	while (!_dead.empty())
		const auto elements = std::exchange(_dead, {});
}

}
