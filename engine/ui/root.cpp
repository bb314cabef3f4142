#include "engine/ui/root.h"

#include <cmath>

#include "engine/app/engine.h"
#include "engine/input/input.h"
#include "engine/ui/button.h"
#include "engine/ui/scroller.h"

namespace engine::ui {
namespace {

constexpr float PressedSeconds = 0.1f; // how long a click by code shows the pressed look

// The scrollers around an element, the innermost first.
template <class Visit> void EachScroller(Element *from, Visit visit) {
	for (Element *element = from; element; element = element->Parent())
		if (auto *component = dynamic_cast<Component *>(element); component && component->GetScroller())
			if (visit(*component->GetScroller()))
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
	if (size == _top->Size())
		return;
	_top->SetSize(size);
	_top->ArrangeSoon();
	ArrangeNow();
	onResized.Send();
}

std::string Root::Translated(std::string_view text) const {
	if (text.size() < 2 || text[0] != '@' || !translate)
		return std::string(text);
	return translate(text.substr(1));
}

// Calls `send` for the element and all around it, until one stops it.
template <class Send> void Root::SendUp(Element *from, Send send) {
	_isStopped = false;
	for (Ref<Element> element = from; element && !_isStopped;) {
		const Ref<Element> next = element->Parent();
		send(*element);
		element = next;
	}
}

void Root::HandleInput(const Input &input) {
	for (const InputEvent &event : input.Events()) {
		using Kind = InputEvent::Kind;
		if (event.pointer != 0)
			continue;
		if (event.kind == Kind::Press)
			Press(event.position);
		else if (event.kind == Kind::Move)
			Move(event.position);
		else if (event.kind == Kind::Release)
			Release(event.position);
		else if (event.kind == Kind::Wheel) {
			ArrangeNow();
			EachScroller(_top->Hit(event.position), [&](Scroller &scroller) {
				scroller.Wheel(event.wheel * 10);
				return true;
			});
		} else if (_focus) {
			_focus->TakeInput(event);
		}
	}
}

void Root::Press(Vec2 point) {
	ArrangeNow();
	_pointer = _pressPoint = point;
	_isPressed = true;
	_isClickCancelled = false;
	_touched = _top->Hit(point);
	_isOverUi = static_cast<bool>(_touched);
	if (_focus && _focus != _touched)
		SetFocus(nullptr);
	EachScroller(_touched.Get(), [&](Scroller &scroller) {
		scroller.Press(point);
		return false;
	});
	SendUp(_touched.Get(), [](Element &element) {
		if (auto *button = dynamic_cast<Button *>(&element))
			button->ShowPressed(true);
		element.onPress.Send();
	});
}

void Root::Move(Vec2 point) {
	_pointer = point;
	if (!_isPressed || !_touched)
		return;
	EachScroller(_touched.Get(), [&](Scroller &scroller) {
		if (!scroller.Drag(point))
			return false;
		if (!_isClickCancelled) {
			_isClickCancelled = true;
			SendUp(_touched.Get(), [](Element &element) {
				if (auto *button = dynamic_cast<Button *>(&element))
					button->ShowPressed(false);
			});
		}
		return true;
	});
	SendUp(_touched.Get(), [](Element &element) { element.onDrag.Send(); });
}

void Root::Release(Vec2 point) {
	_pointer = point;
	_isPressed = false;
	EachScroller(_touched.Get(), [](Scroller &scroller) {
		scroller.Release();
		return false;
	});
	SendUp(_touched.Get(), [](Element &element) {
		if (auto *button = dynamic_cast<Button *>(&element))
			button->ShowPressed(false);
		element.onRelease.Send();
	});
	if (_isClickCancelled || !_touched)
		return;
	const Vec2 local = _touched->FromRoot(point);
	constexpr float slack = 24; // a thumb rolls a little while it lifts
	if (Rect{-slack, -slack, _touched->Width() + 2 * slack, _touched->Height() + 2 * slack}.Contains(local))
		FireClick(*_touched, true);
}

void Root::FireClick(Element &target, bool runHandlers) {
	const Ref<Element> kept = target;
	if (auto *button = dynamic_cast<Button *>(&target)) {
		if (!_isPressed && _touched != kept)
			button->ShowPressedFor(PressedSeconds);
		if (onTap && runHandlers)
			onTap();
	}
	if (runHandlers)
		SendUp(kept.Get(), [](Element &element) { element.onClick.Send(); });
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

void Root::ArrangeNow() {
	if (_isArranging)
		return;
	_isArranging = true;
	constexpr int mostPasses = 4; // content that fits itself may need another look; a quarrel must not last for ever
	for (int pass = 0; pass < mostPasses && _top->_mustArrange; ++pass)
		_top->Arrange();
	_isArranging = false;
}

void Root::Update(float unscaledSeconds) {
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
