/*
 * Runs windows through their life. Show finds or creates a window, puts it on top of its layer and
 * lets Attach start Open, which fills it and marks it loaded; Hide takes it off the open list and
 * starts Close, which ends in Detach. Destroy unlists a window, detaches it if it is on screen and
 * buries it. The list of windows owns them, while the open list merely points into it, so both
 * must change together. Hooks may re-enter nearly any of this, hence the repeated checks after
 * them and the walks over snapshots.
 */
#include "ui/ui_manager.h"

#include <algorithm>

#include "engine/app/engine.h"
#include "engine/core/exceptions.h"
#include "engine/core/log.h"
#include "framework/events/app_events.h"

namespace JXLite {
namespace {

// Runs a hook of the presenter, the model and the view, as far as the window survives it.
template <class Hook> void RunHooks(BasePersenter &window, BaseModel &model, Hook hook) {
	hook(window);
	if (!window.HasVanished())
		hook(model);
	if (!window.HasVanished())
		hook(window.GetView());
}

void RunHooks(BasePersenter &window, void (WindowPart::*hook)()) {
	(window.*hook)();
	if (!window.HasVanished())
		(window.GetView().*hook)();
}

void Announce(int id, BasePersenter &window, const Args &args = {}) {
	VadoZavu::EventMgr().SendMessage(id, UIEventMsg(window, args));
}

// The bottom bar grows by the strip it has to cover: with 34 unsafe units below, it becomes 34 +
// 176 = 210 high. Without a strip, the bars keep the size and place their layout gave them.
void KeepClearOfUnsafeStrips(engine::ui::Component &content) {
	constexpr float bottomBarHeight = 176;
	const auto [top, bottom] = content.GetRoot().unsafe;
	if (engine::ui::Element *bar = content.FindChild("ResBar"); bar && top > 0)
		bar->SetY(top);
	if (engine::ui::Element *bar = content.FindChild("BottomBar"); bar && bottom > 0)
		bar->SetHeight(bottom + bottomBarHeight);
	if (engine::ui::Element *area = content.FindChild("SafeArea")) {
		area->SetAttribute("top", fmt::to_string(top));
		area->SetAttribute("bottom", fmt::to_string(bottom));
	}
}

}

UIManager::UIManager(engine::ui::Root &root) : _root(root) {
	root.onResized.Add(*this, [this] {
		// Hidden windows are refreshed too, since they keep their content and may be shown again
		// without being created anew.
		for (const engine::Ref<BasePersenter> &window : Snapshot())
			if (window)
				RunHooks(*window, &WindowPart::RefreshScreen);
	});
}

UIManager::~UIManager() {
	CleanAll();
}

// Showing

BasePersenter *UIManager::ShowWindowWithName(std::string_view name, Args args, const HandleWindowCallback &callback) {
	const WindowKind *kind = WindowKind::Named(name);
	return kind ? &Show(*kind, args, callback) : nullptr;
}

// Any hook on the way may change the scene, and so destroy the window.
BasePersenter &UIManager::Show(const WindowKind &kind, const Args &args, const HandleWindowCallback &callback) {
	BasePersenter *known = Find(kind.type);
	BasePersenter &window = known ? *known : CreateMVP(kind);
	// OnCreated may have led to the window's destruction. The reference can still be returned,
	// because Unlist keeps the object in the list of destroyed ones.
	if (window.HasVanished())
		return window;
	window._args = args;
	// Erasing first keeps the window from standing in the list twice and moves it to the end, the
	// place of the one shown last.
	std::erase(_open, &window);
	_open.push_back(&window);
	ResetWindowLayer(window);
	// A window that is open and not closing needs neither branch: it has been raised, and its
	// hooks don't run again.
	if (window._closing)
		CancelClosing(window);
	else if (!window.IsOnScreen())
		Attach(window);
	if (callback)
		callback();
	if (!window.HasVanished())
		Announce(JXLiteEventConfig::UIEvent::OpenWindow, window, args);
	return window;
}

BasePersenter &UIManager::CreateMVP(const WindowKind &kind) {
	std::unique_ptr<BasePersenter> made = kind.make();
	BasePersenter &window = *made;
	window._name = engine::SimpleName(kind.type);
	window.GetView().SetUIConfig();
	engine::ui::Component &content = _root.Top().Add(_root.GetLayouts().Create(window._package, "Main"));
	content.name = window._package;
	window._content = window.GetView()._content = &content;
	_windows.push_back(std::move(made));
	KeepClearOfUnsafeStrips(content);
	// The layout is settled before OnCreated, so that hooks can read sizes and positions.
	_root.ArrangeNow();
	try {
		RunHooks(window, *window._model, [](auto &part) { part.OnCreated(); });
	} catch (...) { // whoever asked for the window hears of it; nothing half made stays behind
		// False when the hook had the window destroyed before it threw; it must not be buried
		// twice.
		if (Unlist(window))
			Bury(window);
		throw;
	}
	// OnCreated may have shown its own window, which attached it already. A second Attach would
	// replace the showing and open it twice.
	if (!window.HasVanished() && !window.IsOnScreen())
		Attach(window);
	return window;
}

void UIManager::Attach(BasePersenter &window) {
	window._showing = std::make_unique<engine::Living>();
	// This reference empties when the showing ends before the flow is bound below; the window's
	// own pointer could by then be gone or belong to a newer showing.
	const engine::Ref<engine::Living> showing = *window._showing;
	window.Content().SetVisible(false); // until OnOpened has filled it
	window.GetView().RewindCloseTransition();
	engine::Task<> opening = Open(window);
	if (showing)
		std::move(opening).BoundTo(*showing);
}

// It also opens when it was hidden meanwhile, so that OnClosed finds what OnOpened has prepared.
engine::Task<> UIManager::Open(BasePersenter &window) {
	co_await window.DoOpenAnimation();
	const Args args = window._args; // a hook may show the window again, with others
	window.Content().SetVisible(true);
	try {
		RunHooks(window, *window._model, [&args](auto &part) { part.OnOpened(args); });
	} catch (...) { // half filled, it may have no way out: it is never seen, and whoever awaits it goes on
		if (!window.HasVanished())
			window.Content().SetVisible(false);
		Hide(window);
		throw;
	}
	// OnOpened may have ended the showing; a window off the screen must not count as loaded or
	// begin its seconds.
	if (!window.IsOnScreen())
		co_return;
	window._isLoadDone = true;
	_handover.Come();
	// Set before the first OnSecond, so the next one follows a full second later.
	window._untilNextSecond = 1;
	RunHooks(window, &WindowPart::OnSecond);
}

void UIManager::EndClosing(BasePersenter &window) {
	// Taking the record out makes a second call do nothing, so touchability is restored once per
	// closing.
	if (const auto closing = std::exchange(window._closing, std::nullopt))
		window.Content().SetTouchable(closing->wasTouchable);
}

void UIManager::CancelClosing(BasePersenter &window) {
	// Copied, because EndClosing clears the original while the token and the frame are still
	// needed.
	const BasePersenter::Closing closing = *window._closing;
	EndClosing(window);
	// This stops Close before it reaches Detach: OnClosed doesn't run, and whoever awaits the
	// window goes on waiting for its next closing.
	closing.token.Cancel();
	window.GetView().RewindCloseTransition();
	// Hidden and shown again in frame 120, the window has not visibly moved, so no opening is
	// played; shown again in frame 121, it is.
	const bool wasSeenClosing = closing.firstFrame < _root.GetEngine().clock.Frame();
	if (wasSeenClosing && window._isLoadDone)
		window.StartWhileOpen(window.DoOpenAnimation());
}

// No other window is moved: that would take the keyboard from a text that is being typed in it.
void UIManager::ResetWindowLayer(BasePersenter &window) {
	engine::ui::Component &top = _root.Top();
	int lowestAbove = static_cast<int>(top.Children().size());
	for (const auto &other : _windows)
		if (other->_layer > window._layer)
			lowestAbove = std::min(lowestAbove, top.IndexOf(other->Content()));
	const int now = top.IndexOf(window.Content());
	// Taking the window out from below shifts the others down by one. In the order W, A, B with
	// only B on a higher layer, B is at 2, so W goes to 1: A, W, B. From A, B, W it goes to 1 as
	// well.
	const int wanted = now < lowestAbove ? lowestAbove - 1 : lowestAbove;
	if (wanted != now)
		top.MoveChild(window.Content(), wanted);
}

engine::Task<> UIManager::Await(BasePersenter &window) {
	if (window.HasVanished())
		throw SceneLeft();
	// Makes Detach announce the closing, which Hide alone doesn't do.
	window._announcesClose = true;
	if (window.IsOnScreen())
		co_await WithinScene(window._closed);
}

engine::Task<> UIManager::WithinScene(engine::Completion<> promised) {
	// Destroying a window completes its promise just as closing does. The counter tells the two
	// apart: a wait begun at 3 that wakes at 4 has outlived its scene.
	const int before = _scenesLeft;
	co_await promised;
	if (_scenesLeft != before)
		throw SceneLeft();
}

// Hiding

void UIManager::HideWindow(BasePersenter &window) {
	if (Hide(window))
		Announce(JXLiteEventConfig::UIEvent::CloseWindow, window);
}

bool UIManager::Hide(BasePersenter &window) {
	// A window that is already closing is no longer in this list, so a second call can't start a
	// second Close.
	if (std::erase(_open, &window) == 0)
		return false;
	const engine::CancelToken token = engine::CancelToken::Make();
	// Recorded before touches are switched off, as the old setting is to be restored, and before
	// Close starts, as Detach may need the record.
	window._closing = {token, _root.GetEngine().clock.Frame(), window.Content().IsTouchable()};
	window.Content().SetTouchable(false); // or a second tap would buy a second time
	Close(window).With(token).BoundTo(window);
	return true;
}

void UIManager::HidePanel(engine::ui::Component &panel) {
	_handover.Leave(panel);
	panel.SetVisible(false);
}

engine::Task<> UIManager::Close(BasePersenter &window) {
	co_await window.DoCloseAnimation();
	Detach(window, window._announcesClose);
}

// All is put away before the hooks run, since they may show the window again.
void UIManager::Detach(BasePersenter &window, bool announces) {
	// The window gets a fresh promise first. If a hook shows it again, those who await the new
	// showing are not released by the completion below.
	engine::Completion<> closed = std::exchange(window._closed, {});
	window._showing.reset();
	EndClosing(window);
	window._args = {};
	window._isLoadDone = false;
	_handover.Leave(window.Content());
	window.Content().SetVisible(false);
	// Whoever waits for the window is released even when a hook fails.
	engine::Guarded(window.Name(), [&] { RunHooks(window, *window._model, [](auto &part) { part.OnClosed(); }); });
	if (announces)
		Announce(JXLiteEventConfig::UIEvent::CloseWindow, window);
	closed.Complete();
}

void UIManager::Destroy(BasePersenter &window) {
	// Unlisting comes before the hooks, so a hook that destroys the same window again ends here.
	if (!Unlist(window))
		return;
	if (window.IsOnScreen())
		Detach(window, false);
	// The reverse of the usual order of hooks: view, model, presenter. Bury follows even if one of
	// them fails.
	engine::Guarded(window.Name(), [&] {
		window.GetView().OnDestroyed();
		window._model->OnDestroyed();
		window.OnDestroyed();
	});
	Bury(window);
}

// Whoever shows this kind from here on gets a new window.
bool UIManager::Unlist(BasePersenter &window) {
	const auto place = std::ranges::find_if(_windows, [&window](const auto &kept) { return kept.get() == &window; });
	if (place == _windows.end())
		return false;
	_destroyed.push_back(std::move(*place));
	_windows.erase(place);
	std::erase(_open, &window);
	return true;
}

void UIManager::Bury(BasePersenter &window) {
	window.Content().Destroy();
	window.GetView().Vanish();
	window.Vanish();
}

void UIManager::CleanAll() {
	constexpr int mostRounds = 8; // a window that shows itself whenever it closes must not hang the game
	for (int round = 0; round < mostRounds && !_windows.empty(); ++round) {
		++_scenesLeft; // in each round, for those who began to wait during the last
		auto windows = Snapshot();
		// Windows that are closing or hidden go first, the open ones after them, each group in
		// order of creation.
		std::ranges::stable_partition(
			windows, [this](const auto &window) { return std::ranges::count(_open, window.Get()) == 0; });
		for (const engine::Ref<BasePersenter> &window : windows)
			if (window)
				Destroy(*window);
	}
	for (const auto &window : _windows)
		engine::LogError("{} is shown again and again while its scene is left", window->Name());
	_root.GetLayouts().ForgetAllPackages();
}

// Each frame

void UIManager::OnUpdate() {
	// This assignment frees the windows of the update before. One destroyed later in frame 10 is
	// set aside here in frame 11 and freed in frame 12.
	_destroyedBefore = std::exchange(_destroyed, {}); // their flows have yet to unwind
	for (const engine::Ref<BasePersenter> &window : Snapshot())
		if (window && window->IsOnScreen())
			engine::Guarded(window->Name(), [&] { Update(*window); });
	if (_untilCacheCheck <= 0) {
		_untilCacheCheck = CacheCheckSeconds;
		CheckCacheTime();
	}
	_untilCacheCheck -= _root.GetEngine().clock.Delta();
}

void UIManager::OnLateUpdate() {
	_handover.EndFrame(_windows);
}

void UIManager::Update(BasePersenter &window) {
	const engine::Clock &clock = _root.GetEngine().clock;
	RunHooks(window, *window._model, [&clock](auto &part) { part.OnUpdate(clock.Delta()); });
	if (!window._isLoadDone)
		return;
	// Real time, so countdowns keep their pace when game time is scaled.
	window._untilNextSecond -= clock.UnscaledDelta();
	if (window._untilNextSecond > 0)
		return;
	// Adding keeps the remainder: at -0.03 the next wait is 0.97, and the seconds don't drift.
	// After a long frame the missed calls follow one per frame.
	window._untilNextSecond += 1;
	RunHooks(window, &WindowPart::OnSecond);
}

void UIManager::CheckCacheTime() {
	// A lingering window still lends its picture to the handover, so it is spared until a later
	// check.
	for (const engine::Ref<BasePersenter> &window : Snapshot())
		if (window && !window->IsOnScreen() && !window->Content().lingers && window->_cache == CacheTime::Once)
			Destroy(*window);
}

// Looking up

BasePersenter *UIManager::Find(const std::type_info &type) const {
	// The exact class has to match; a derived presenter is a kind of its own.
	for (const auto &kept : _windows)
		if (BasePersenter &window = *kept; typeid(window) == type)
			return &window;
	return nullptr;
}

BasePersenter *UIManager::FindOpen(const std::type_info &type) const {
	for (BasePersenter *window : _open)
		if (typeid(*window) == type)
			return window;
	return nullptr;
}

BasePersenter *UIManager::GetWindowWithName(std::string_view name) const {
	const auto found = std::ranges::find(_open, std::string(name) + "Presenter", &BasePersenter::Name);
	return found == _open.end() ? nullptr : *found;
}

bool UIManager::IsOnlyOpen(WindowRole screen) const {
	return std::ranges::none_of(_open, [screen](const auto *window) { return window->IsGuestOf(screen); });
}

bool UIManager::IsAnyBetween(const BasePersenter &lower, const BasePersenter &upper) const {
	const engine::ui::Component &top = _root.Top();
	const int from = top.IndexOf(lower.Content()), to = top.IndexOf(upper.Content());
	return std::ranges::any_of(_windows, [&](const auto &window) {
		const int place = top.IndexOf(window->Content());
		// Both bounds are exclusive, and if the lower window in fact lies above the upper, nothing
		// is found.
		return from < place && place < to && window->IsOnScreen() && window->IsGuestOf(WindowRole::PartOfHub);
	});
}

// A reference in the result empties when its window is destroyed, so walkers test each one;
// windows made during the walk are not in it.
engine::RecycledVector<engine::Ref<BasePersenter>> UIManager::Snapshot() const {
	engine::RecycledVector<engine::Ref<BasePersenter>> windows;
	windows.reserve(_windows.size());
	for (const auto &window : _windows)
		windows.emplace_back(*window);
	return windows;
}

}
