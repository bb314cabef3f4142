#include "framework/fps_tool.h"

#include <cmath>

#include "engine/app/engine.h"
#include "engine/ui/text.h"

namespace Main {

void FPSTool::OnFrame() {
	if (GetEngine().input.WentKeyDown(SDLK_F3))
		Toggle();
	if (_label)
		Count(GetEngine().clock.Now(engine::TimeKind::Real));
}

void FPSTool::Toggle() {
	if (_label) {
		_label->Destroy();
		return;
	}
	engine::ui::Root &ui = GetEngine().ui;
	engine::ui::Text &label = ui.Top().Add(std::make_unique<engine::ui::Text>(ui));
	label.name = "fps";
	label.SetStyle({.size = 44, .outline = 6});
	label.SetPosition({32, 32});
	_label = label;
	_frames = 0;
	_countedSince = GetEngine().clock.Now(engine::TimeKind::Real);
}

void FPSTool::Count(double now) {
	constexpr double pause = 0.2;
	++_frames;
	if (now - _countedSince <= pause)
		return;
	constexpr double noise = 0.01; // of the clock: sixty frames are not sixty-one
	_label->SetText(std::to_string(std::lround(std::ceil(_frames / (now - _countedSince) - noise))));
	GetEngine().ui.Top().MoveChild(*_label, -1); // above windows that have opened meanwhile
	_frames = 0;
	_countedSince = now;
}

}
