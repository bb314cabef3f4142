#pragma once

#include <functional>
#include <memory>
#include <string_view>
#include <typeinfo>
#include <vector>

#include "engine/core/recycling.h"
#include "engine/core/type_name.h"
#include "framework/events/event_manager.h"
#include "framework/module.h"
#include "framework/va_dozavu.h"
#include "ui/base_presenter.h"
#include "ui/handover.h"
#include "ui/window_kind.h"

namespace engine::ui {
class Root;
}

namespace JXLite {

// Carried by the events of JXLiteEventConfig::UIEvent.
struct UIEventMsg : IEvent {
	UIEventMsg(BasePersenter &presenter, const Args &args) : Presenter(presenter), Args(args) {}

	BasePersenter &Presenter;
	const JXLite::Args &Args;
};

// Thrown at whoever awaits a window that goes with its scene. It is a cancellation: a chain of windows simply ends.
struct SceneLeft : engine::Cancelled {};

// Shows, stacks, hides and destroys windows. There is at most one of each kind; it is known by its presenter's class.
//
//	VadoZavu::UIMgr().ShowWindow<ShopPresenter>(Args(3));          OnOpened runs a frame later
//	co_await VadoZavu::UIMgr().ShowWindowAsync<StoryPresenter>();  goes on when the window has closed; see SceneLeft
//
// A window that is open already, or still closing, comes to the top and stays; no hook runs. Handlers may hide their
// own window or change the scene: a destroyed window's memory stays for a whole frame.
class UIManager : public Module, public engine::Living {
public:
	using HandleWindowCallback = std::function<void()>;

	explicit UIManager(engine::ui::Root &root);
	~UIManager() override;

	template <class T> T &ShowWindow(Args args = {}, const HandleWindowCallback &callback = nullptr) {
		return static_cast<T &>(Show(WindowKind::Of<T>, args, callback));
	}
	template <class T> engine::Task<> ShowWindowAsync(Args args = {}, const HandleWindowCallback &callback = nullptr) {
		return Await(Show(WindowKind::Of<T>, args, callback));
	}
	BasePersenter *ShowWindowWithName(std::string_view name, Args args = {},
									  const HandleWindowCallback &callback = nullptr);
	// For a window that promises something else than its closing: awaits it, and throws SceneLeft like the above.
	engine::Task<> WithinScene(engine::Completion<> promised);

	template <class T> void HideWindow() {
		if (T *window = GetWindow<T>())
			Hide(*window);
	}
	void HideWindow(BasePersenter &window); // this form alone tells the bus at once

	// A dark panel that gives way to another, or to a window, does so like a window.
	void HidePanel(engine::ui::Component &panel);
	// Whoever knows that another window follows within a moment says so: until then, the last one's picture stays.
	void ExpectAnother(engine::Living &untilThen) { _handover.Expect(untilThen); }
	bool ExpectsAnother() const { return _handover.Expects(); }

	// Open ones only: a window that is closing is not among them.
	template <class T> T *GetWindow() const { return static_cast<T *>(FindOpen(typeid(T))); }
	BasePersenter *GetWindowWithName(std::string_view name) const;			  // "City" finds the CityPresenter
	const std::vector<BasePersenter *> &OpenWindows() const { return _open; } // the one shown last at the end
	template <class T> bool IsOnScreen() const {							  // open, or still closing
		const BasePersenter *window = Find(typeid(T));
		return window && window->IsOnScreen();
	}

	// Nothing is open but the city, or the battle's main window, with what belongs to it and what floats above all.
	bool IsOnlyCityView() const { return IsOnlyOpen(WindowRole::PartOfHub); }

	// Something lies between these two, be it about to go. The hub's own parts don't count, nor what floats above all.
	bool IsAnyBetween(const BasePersenter &lower, const BasePersenter &upper) const;

	// Destroys all windows, as a scene is left; also those that are shown meanwhile.
	void CleanAll();

	void OnUpdate() override;
	void OnLateUpdate() override;

	// Asleep: the game calls none of these.
	bool IsOnlyXMainView() const { return IsOnlyOpen(WindowRole::PartOfBattle); }

private:
	friend class WindowPart;

	BasePersenter &Show(const WindowKind &kind, const Args &args, const HandleWindowCallback &callback);
	BasePersenter &CreateMVP(const WindowKind &kind);
	void Attach(BasePersenter &window);
	engine::Task<> Open(BasePersenter &window);
	void EndClosing(BasePersenter &window);
	void CancelClosing(BasePersenter &window);
	void ResetWindowLayer(BasePersenter &window);
	engine::Task<> Await(BasePersenter &window);

	bool Hide(BasePersenter &window);
	engine::Task<> Close(BasePersenter &window);
	void Detach(BasePersenter &window, bool announces);
	void Destroy(BasePersenter &window);
	bool Unlist(BasePersenter &window);
	void Bury(BasePersenter &window);

	void Update(BasePersenter &window);
	void CheckCacheTime();

	BasePersenter *Find(const std::type_info &type) const;
	BasePersenter *FindOpen(const std::type_info &type) const;
	bool IsOnlyOpen(WindowRole screen) const;
	engine::RecycledVector<engine::Ref<BasePersenter>>
	Snapshot() const; // for walks whose hooks may show and destroy windows

	static constexpr float CacheCheckSeconds = 1;

	engine::ui::Root &_root;
	std::vector<std::unique_ptr<BasePersenter>> _windows; // open, closing and hidden ones, the oldest first
	std::vector<BasePersenter *> _open;
	std::vector<std::unique_ptr<BasePersenter>> _destroyed, _destroyedBefore;
	Handover _handover;
	int _scenesLeft = 0;
	float _untilCacheCheck = CacheCheckSeconds;
};

}
