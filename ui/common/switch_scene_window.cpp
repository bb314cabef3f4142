#include "ui/common/switch_scene_window.h"

#include "engine/app/engine.h"
#include "framework/game.h"
#include "ui/ui_manager.h"

using namespace JXLite;

namespace Main {
namespace {
constexpr float OpenTime = 0.2f, CloseTime = 0.1f; // seconds
}

void SwitchSceneView::OnOpened(const Args &args) {
	if (args.Count() > 0)
		_closeCallback = args.Get<std::function<void()>>(0);
	if (args.Count() > 1)
		_openCallback = args.Get<std::function<void()>>(1);
}

void SwitchSceneView::CloseTween() {
	const float left = Child("left").Width(), right = Child("right").Width(), whole = Content().Width();
	Slide(-left, 0, whole, whole - right, CloseTime, engine::TimeKind::Scaled, [this] {
		if (_closeCallback)
			_closeCallback();
	});
}

// On unscaled time, so that the new scene is revealed even if it starts with a pause.
void SwitchSceneView::OpenTween() {
	const float left = Child("left").Width(), right = Child("right").Width(), whole = Content().Width();
	Slide(0, -left, whole - right, whole, OpenTime, engine::TimeKind::Unscaled, [this] {
		if (_openCallback)
			_openCallback();
		VadoZavu::UIMgr().HideWindow<SwitchScenePresenter>();
	});
}

void SwitchSceneView::Slide(float leftFrom, float leftTo, float rightFrom, float rightTo, float seconds,
							engine::TimeKind time, std::function<void()> onDone) {
	engine::Tweens &tweens = Game::Current().engine.tweens;
	engine::ui::Element &left = Child("left"), &right = Child("right");
	tweens.KillAllOf(left);
	tweens.KillAllOf(right);
	tweens.Change<float>(left, leftFrom, leftTo, seconds, [&left](float x) { left.SetX(x); }, {.time = time});
	tweens.Change<float>(right, rightFrom, rightTo, seconds, [&right](float x) { right.SetX(x); }, {.time = time})
		.OnDone(std::move(onDone));
}

}
