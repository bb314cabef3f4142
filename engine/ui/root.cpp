#include "engine/ui/root.h"

#include "engine/app/engine.h"
#include "engine/input/input.h"
#include "engine/ui/button.h"
#include "engine/ui/scroller.h"

namespace engine::ui {
namespace {

// The scrolling components around an element, the innermost first, until one is enough.
template <class Visit> void EachScrolling(Element *from, Visit visit) {
	for (Element *element = from; element; element = element->Parent())
		if (auto *component = dynamic_cast<Component *>(element); component && component->GetScroller())
			if (visit(*component))
				return;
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
	_isMeant = _quickTaps.Press(_touched.Get(), point);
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
	if (!_scrolled && !_isKept)
		_quickTaps.Release(_touched.Get(), point, !_isClickCancelled);
	if (_isClickCancelled || !_touched || !_touched->IsWithinReach())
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
	if (_focus && !_focus->IsWithinReach())
		SetFocus(nullptr);
	_quickTaps.Update();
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
