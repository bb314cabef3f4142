/*
 * Carries out what a window's parts ask for: setup, closing, named operations and flows. The state
 * lies in the presenter behind _window, so presenter and view share one table of operations and
 * one showing.
 */
#include "ui/window_part.h"

#include "ui/ui_manager.h"

namespace JXLite {

void WindowPart::Use(std::string package, UILayer layer, CacheTime cache, WindowRole role) {
	_window->_package = std::move(package);
	_window->_layer = layer;
	_window->_cache = cache;
	_window->_role = role;
}

void WindowPart::Close() {
	VadoZavu::UIMgr().Hide(*_window);
}

void WindowPart::CloseOn(std::initializer_list<std::string_view> buttons) {
	for (const std::string_view button : buttons)
		OnClick(button, [this] { Close(); });
}

void WindowPart::CloseOnceOpen(std::initializer_list<std::string_view> buttons) {
	for (const std::string_view button : buttons)
		OnClickOnceOpen(button, [this] { Close(); });
}

void WindowPart::OnClickOnceOpen(std::string_view path, std::function<void()> action) {
	OnClick(path, [this, action = std::move(action)] {
		if (HasFinishedOpening())
			action();
	});
}

bool WindowPart::HasFinishedOpening() const {
	const engine::ui::Transition *opening = _content->FindTransition("Open");
	// A layout without this transition counts as finished once the window is loaded.
	return _window->GetIsLoadDone() && !(opening && opening->IsPlaying());
}

void WindowPart::Offer(std::string operation, Operation function) {
	// The first function offered under a name stays; emplace ignores later ones.
	_window->_operations.emplace(std::move(operation), std::move(function));
}

bool WindowPart::Offers(const std::string &operation) const {
	return _window->_operations.contains(operation);
}

std::any WindowPart::Call(const std::string &operation, const Args &args) {
	const auto found = _window->_operations.find(operation);
	return found == _window->_operations.end() ? std::any() : found->second(args);
}

void WindowPart::StartWhileOpen(engine::Task<> flow) {
	// Before the window is attached, as usually in OnCreated, there is no showing, and the flow
	// lives as long as this part.
	std::move(flow).BoundTo(_window->_showing ? *_window->_showing : *this);
}

engine::Living &WindowPart::ListenersOwner() {
	return _window->_showing ? *_window->_showing : *this;
}

}
