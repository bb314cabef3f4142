#pragma once

#include <any>
#include <functional>
#include <map>
#include <string>
#include <string_view>

#include "engine/async/task.h"
#include "engine/ui/button.h"
#include "engine/ui/component.h"
#include "engine/ui/image.h"
#include "engine/ui/text.h"
#include "framework/args.h"
#include "ui/window_types.h"

namespace JXLite {

class BasePersenter;

// The visible side of a window: its content comes from the component "Main" of a layout package. A derived view says in
// SetUIConfig which package, layer and cache time it has, and fills its content in the hooks:
//
//	OnCreated     once, when the content has just been made
//	OnOpened      each time, when the opening animation has ended: a frame after ShowWindow by default
//	OnUpdate      every frame while it is on the screen, from before OnOpened to the end of the closing animation
//	OnClosed      when it has left the screen
//	OnDestroyed
class BaseView : public engine::Living {
public:
	virtual void SetUIConfig() = 0;

	virtual void OnCreated() {}
	virtual void OnOpened(const Args &) {}
	virtual void OnUpdate(float /* scaled seconds */) {}
	virtual void OnClosed() {}
	virtual void OnDestroyed() {}
	// Plays the layout's transition "open", if it has one, and lets the window open a frame later.
	virtual engine::Task<> DoOpenAnimation();
	virtual engine::Task<> DoCloseAnimation();

	UILayer Layer() const { return _layer; }
	CacheTime Cache() const { return _cache; }
	const std::string &PackageName() const { return _package; }

	engine::ui::Component &Content() { return *_content; }
	template <class T = engine::ui::Element> T &Child(std::string_view path) { return _content->Child<T>(path); }
	void SetText(std::string_view path, std::string_view text) { Child<engine::ui::Text>(path).SetText(text); }
	void SetPage(std::string_view controller, int page) { _content->GetController(controller).SetPage(page); }
	void OnClick(std::string_view path, std::function<void()> action);
	void Close(); // hides the window

	// What others may do by name: the tutorial asks windows for their buttons and presses them. Nothing when the window
	// offers no such operation.
	std::any Call(const std::string &operation, const Args &args = {});
	bool Offers(const std::string &operation) const { return _operations.contains(operation); }

protected:
	// For SetUIConfig
	void Use(std::string package, UILayer layer, CacheTime cache) {
		_package = std::move(package);
		_layer = layer;
		_cache = cache;
	}
	void Offer(std::string operation, std::function<std::any(const Args &)> function) {
		_operations.emplace(std::move(operation), std::move(function));
	}
	// `Offer("GetGuide", &TipView::GetGuide)`; the name is part of the content, however it is spelled.
	template <class View, class Result> void Offer(std::string operation, Result (View::*method)()) {
		Offer(std::move(operation), [this, method](const Args &) -> std::any {
			if constexpr (std::is_void_v<Result>) {
				(static_cast<View *>(this)->*method)();
				return {};
			} else {
				return (static_cast<View *>(this)->*method)();
			}
		});
	}

	// Lets a flow run for as long as this window exists.
	void Start(engine::Task<> flow) { std::move(flow).BoundTo(*this); }

private:
	friend class BasePersenter;
	friend class UIManager;

	std::string _package;
	UILayer _layer = UILayer::PopWin;
	CacheTime _cache = CacheTime::Once;
	std::map<std::string, std::function<std::any(const Args &)>> _operations;
	engine::ui::Component *_content = nullptr; // owned by the toolkit's root while the window exists
	BasePersenter *_presenter = nullptr;
};

}
