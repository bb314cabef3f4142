#pragma once

#include <functional>
#include <map>
#include <memory>
#include <string_view>
#include <typeindex>
#include <vector>

#include "engine/core/type_name.h"
#include "framework/events/event_manager.h"
#include "framework/module.h"
#include "framework/va_dozavu.h"
#include "ui/base_presenter.h"

namespace engine::ui {
class Root;
}

namespace JXLite {

// Sent with -1 when a window is shown and -2 when one is hidden.
struct UIEventMsg : IEvent {
	UIEventMsg(BasePersenter &presenter, const Args &args) : Presenter(presenter), Args(args) {}

	BasePersenter &Presenter;
	const JXLite::Args &Args;
};

// Shows, stacks, hides and destroys windows. There is at most one of each kind; it is known by its presenter's class.
//
//	VadoZavu::UIMgr().ShowWindow<ShopPresenter>(Args(3));      OnOpened runs a frame later
//	co_await VadoZavu::UIMgr().ShowWindowAsync<StoryPresenter>();  goes on when the window has closed
//
// A window that is open already comes to the top and gets the new arguments; no hook runs. Handlers may hide their own
// window or change the scene: a destroyed window's memory stays until the next frame.
class UIManager : public Module {
public:
	explicit UIManager(engine::ui::Root &root);
	~UIManager() override;

	template <class T> T &ShowWindow(Args args = {}, const std::function<void()> &callback = nullptr) {
		return static_cast<T &>(Show(typeid(T), &Make<T>, std::move(args), callback));
	}
	template <class T> engine::Completion<> ShowWindowAsync(Args args = {}) {
		return Await(Show(typeid(T), &Make<T>, std::move(args), nullptr));
	}
	template <class T> void HideWindow() { Hide(typeid(T)); }
	void HideWindow(BasePersenter &presenter);
	template <class T> T *GetWindow() const { return static_cast<T *>(FindOpen(typeid(T))); } // open ones only
	BasePersenter *GetWindowWithName(std::string_view name) const; // "City" finds the CityPresenter

	const std::vector<BasePersenter *> &OpenWindows() const { return _open; } // the one shown last at the end
	// Nothing but the city, what belongs to it, and what floats above all.
	bool IsOnlyCityView() const;

	// Destroys all windows, as a scene is left.
	void CleanAll();

	void OnUpdate() override;

private:
	using Maker = std::unique_ptr<BasePersenter> (*)();

	template <class T> static std::unique_ptr<BasePersenter> Make() { return std::make_unique<T>(); }

	BasePersenter &Show(std::type_index type, Maker make, Args args, const std::function<void()> &callback);
	BasePersenter &Create(std::type_index type, Maker make);
	engine::Completion<> Await(BasePersenter &window);
	void Hide(std::type_index type);
	BasePersenter *FindOpen(std::type_index type) const;

	void Attach(BasePersenter &window);
	engine::Task<> Open(BasePersenter &window);
	engine::Task<> Close(BasePersenter &window);
	void Detach(BasePersenter &window);
	void Destroy(std::type_index type);
	void Restack();
	void SendEvent(int id, BasePersenter &window, const Args &args);

	engine::ui::Root &_root;
	std::map<std::type_index, std::unique_ptr<BasePersenter>> _windows;
	std::vector<BasePersenter *> _open;
	std::vector<std::unique_ptr<BasePersenter>> _destroyed;
	int _lastOrder = 0;
	float _untilCacheCheck = 0;
};

}
