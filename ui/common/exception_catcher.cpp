/*
 * Hear keeps the newest log line that carries the exception mark, and OnLateFrame puts it on the
 * screen, so the logging thread itself touches no UI. The two share _unshown under _lock, and a
 * later exception in the same frame replaces the earlier one. The window is made when it is first
 * needed and then hidden and shown again.
 */
#include "ui/common/exception_catcher.h"

#include "engine/app/engine.h"
#include "engine/core/exceptions.h"
#include "ui/pane.h"

namespace Main {

void ExceptionCatcher::Hear(engine::LogLevel level, std::string_view line) {
	if (level != engine::LogLevel::Error || !line.starts_with(engine::ExceptionMark))
		return;
	const std::lock_guard guard(_lock);
	_unshown = line.substr(engine::ExceptionMark.size());
}

void ExceptionCatcher::OnLateFrame() {
	std::unique_lock guard(_lock);
	const std::string text = std::exchange(_unshown, {});
	// Unlocked before Show: an exception logged by the UI work would enter Hear on this thread,
	// and std::mutex can't be locked twice by one thread.
	guard.unlock();
	if (!text.empty())
		Show(text);
	engine::ui::Component &top = GetEngine().ui.Top();
	if (_window && _window->IsVisible() && _window.Get() != top.Children().back().get())
		top.MoveChild(*_window, -1);
}

void ExceptionCatcher::Show(const std::string &text) {
	if (!_window)
		MakeWindow();
	_window->Child<engine::ui::Text>("text").SetText(text);
	_window->SetVisible(true);
}

void ExceptionCatcher::MakeWindow() {
	engine::ui::Root &root = GetEngine().ui;
	_window = root.Top().Add(root.GetLayouts().Create("ExceptionWin", "Main"));
	_window->name = "ExceptionWin";
	const JXLite::Pane window(*_window);
	window.Child<engine::ui::Text>("text").SetMarkup(false);
	window.OnClick("btn_confirm", [this] { _window->SetVisible(false); });
	engine::ui::Element &panel = window.Child("panel");
	panel.onPress.Add(*this, [this, &root, &panel] { _grip = root.Pointer() - panel.Position(); });
	panel.onDrag.Add(*this, [this, &root, &panel] { panel.SetPosition(root.Pointer() - _grip); });
}

}
