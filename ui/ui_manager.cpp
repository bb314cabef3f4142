#include "ui/ui_manager.h"

#include <algorithm>
#include <array>

#include "engine/app/engine.h"
#include "engine/core/log.h"
#include "framework/va_dozavu.h"

namespace JXLite {
namespace {

constexpr int OpenWindowEvent = -1, CloseWindowEvent = -2;
constexpr float CacheCheckSeconds = 1;

}

UIManager::UIManager(engine::ui::Root &root) : _root(root) {}
UIManager::~UIManager() { CleanAll(); }

// Showing

BasePersenter &UIManager::Show(std::type_index type, Maker make, Args args, const std::function<void()> &callback) {
	const auto known = _windows.find(type);
	BasePersenter &window = known != _windows.end() ? *known->second : Create(type, make);
	window._args = std::move(args);
	window._shownOrder = ++_lastOrder;
	using State = BasePersenter::State;
	if (window._state == State::Hidden)
		Attach(window);
	else if (window._state == State::Closing) // the pending close finds that it is no longer wanted
		window._state = window._isLoadDone ? State::Open : State::Opening;
	std::erase(_open, &window);
	_open.push_back(&window);
	Restack();
	if (callback)
		callback();
	SendEvent(OpenWindowEvent, window, window._args);
	return window;
}

BasePersenter &UIManager::Create(std::type_index type, Maker make) {
	std::unique_ptr<BasePersenter> made = make();
	BasePersenter &window = *made;
	window._name = engine::SimpleName(typeid(window));
	BaseView &view = window.GetView();
	view.SetUIConfig();
	view._content = &_root.Top().Add(_root.GetLayouts().Create(view._package, "Main"));
	view._content->name = view._package;
	_root.ArrangeNow();
	try {
		window.OnCreated();
		window._model->OnCreated();
		view.OnCreated();
	} catch (...) { // whoever asked for the window hears of it; nothing half made stays behind
		view._content->Destroy();
		throw;
	}
	BasePersenter &kept = *_windows.emplace(type, std::move(made)).first->second;
	Attach(kept);
	return kept;
}

void UIManager::Attach(BasePersenter &window) {
	window._state = BasePersenter::State::Opening;
	window.GetView()._content->SetVisible(false); // until OnOpened has filled it
	Open(window).BoundTo(window);
}

engine::Task<> UIManager::Open(BasePersenter &window) {
	BaseView &view = window.GetView();
	co_await view.DoOpenAnimation();
	if (window._state != BasePersenter::State::Opening)
		co_return;
	window.OnOpened(window._args);
	window._model->OnOpened(window._args);
	view._content->SetVisible(true);
	view.OnOpened(window._args);
	window._isLoadDone = true;
	if (window._state == BasePersenter::State::Opening)
		window._state = BasePersenter::State::Open;
}

engine::Completion<> UIManager::Await(BasePersenter &window) {
	if (!window._isAwaited)
		window._closed = {};
	window._isAwaited = true;
	return window._closed;
}

// Hiding

void UIManager::Hide(std::type_index type) {
	if (BasePersenter *window = FindOpen(type))
		HideWindow(*window);
}

void UIManager::HideWindow(BasePersenter &window) {
	if (std::erase(_open, &window) == 0)
		return;
	window._state = BasePersenter::State::Closing;
	Close(window).BoundTo(window);
	SendEvent(CloseWindowEvent, window, {});
}

engine::Task<> UIManager::Close(BasePersenter &window) {
	const int order = window._shownOrder;
	co_await window.GetView().DoCloseAnimation();
	if (window._state == BasePersenter::State::Closing && window._shownOrder == order)
		Detach(window);
}

void UIManager::Detach(BasePersenter &window) {
	BaseView &view = window.GetView();
	window._state = BasePersenter::State::Hidden;
	window._args = {};
	window.OnClosed();
	window._model->OnClosed();
	view._content->SetVisible(false);
	view.OnClosed();
	window._isLoadDone = false;
	if (std::exchange(window._isAwaited, false))
		window._closed.Complete();
}

void UIManager::Destroy(std::type_index type) {
	const auto place = _windows.find(type);
	if (place == _windows.end())
		return;
	std::unique_ptr<BasePersenter> window = std::move(place->second);
	_windows.erase(place);
	std::erase(_open, window.get());
	BaseView &view = window->GetView();
	if (window->_state != BasePersenter::State::Hidden)
		Detach(*window);
	view.OnDestroyed();
	window->_model->OnDestroyed();
	window->OnDestroyed();
	view._content->Destroy();
	view.Vanish();
	window->Vanish();
	_destroyed.push_back(std::move(window));
}

void UIManager::CleanAll() {
	const auto destroyWhere = [&](bool isOpen) {
		std::vector<std::type_index> types;
		for (const auto &[type, window] : _windows)
			if ((FindOpen(type) != nullptr) == isOpen)
				types.push_back(type);
		for (const std::type_index &type : types)
			Destroy(type);
	};
	destroyWhere(false);
	destroyWhere(true);
	_root.GetLayouts().ForgetAllPackages();
}

// Each frame

void UIManager::OnUpdate() {
	_destroyed.clear();
	const engine::Clock &clock = _root.GetEngine().clock;
	for (size_t i = 0; i < _open.size(); ++i) {
		BasePersenter &window = *_open[i];
		const engine::Ref<BasePersenter> kept(window);
		window.OnUpdate(clock.Delta());
		if (kept)
			window._model->OnUpdate(clock.Delta());
		if (kept)
			window.GetView().OnUpdate(clock.Delta());
	}
	_untilCacheCheck -= clock.Delta();
	if (_untilCacheCheck > 0)
		return;
	_untilCacheCheck = CacheCheckSeconds;
	std::vector<std::type_index> expired;
	for (const auto &[type, window] : _windows)
		if (window->_state == BasePersenter::State::Hidden && window->GetView().Cache() == CacheTime::Once)
			expired.push_back(type);
	for (const std::type_index &type : expired)
		Destroy(type);
}

// Looking up

BasePersenter *UIManager::FindOpen(std::type_index type) const {
	const auto found = _windows.find(type);
	const bool isOpen = found != _windows.end() && std::find(_open.begin(), _open.end(), found->second.get()) != _open.end();
	return isOpen ? found->second.get() : nullptr;
}

BasePersenter *UIManager::GetWindowWithName(std::string_view name) const {
	for (BasePersenter *window : _open)
		if (window->Name() == std::string(name) + "Presenter")
			return window;
	return nullptr;
}

bool UIManager::IsOnlyCityView() const {
	static constexpr std::array<std::string_view, 7> cityWindows = {
		"CityPresenter",   "MainLevelPresenter", "GMPresenter",			 "RewardAnimPresenter",
		"TipHudPresenter", "MainTagPresenter",	 "TreasureChestPresenter"};
	return std::all_of(_open.begin(), _open.end(), [](const BasePersenter *window) {
		return std::find(cityWindows.begin(), cityWindows.end(), window->Name()) != cityWindows.end();
	});
}

void UIManager::Restack() {
	std::vector<BasePersenter *> windows;
	for (const auto &[type, window] : _windows)
		windows.push_back(window.get());
	std::sort(windows.begin(), windows.end(), [](const BasePersenter *a, const BasePersenter *b) {
		return std::pair(a->GetView().Layer(), a->_shownOrder) < std::pair(b->GetView().Layer(), b->_shownOrder);
	});
	for (const BasePersenter *window : windows)
		_root.Top().MoveChild(*window->GetView()._content, -1);
}

void UIManager::SendEvent(int id, BasePersenter &window, const Args &args) {
	VadoZavu::EventMgr().SendMessage(id, UIEventMsg(window, args));
}

}
