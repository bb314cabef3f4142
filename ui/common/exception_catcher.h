#pragma once

#include <mutex>
#include <string>

#include "engine/core/log.h"
#include "engine/world/component.h"

namespace engine::ui {
class Component;
}

namespace Main {

// Shows developers the latest exception that nobody caught. It is no window of the window manager: it must work before
// there is one, and stay when the scene changes.
class ExceptionCatcher final : public engine::Component {
public:
	void OnLateFrame() override;

private:
	void Hear(engine::LogLevel level, std::string_view line);
	void Show(const std::string &text);
	void MakeWindow();

	engine::Ref<engine::ui::Component> _window;
	engine::Vec2 _grip{0, 0}; // from the panel's corner to the pointer that drags it
	std::mutex _lock;		  // any thread may log
	std::string _unshown;
	engine::LogListener _listener{[this](engine::LogLevel level, std::string_view line) { Hear(level, line); }};
};

}
