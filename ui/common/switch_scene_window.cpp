/*
 * Draws two panels over the screen before a scene change and parts them afterwards. Lower opens
 * the window, whose OnOpened starts the closing slide, and waits while the panels meet; Lift later
 * has CloseView part them and close the window. Both movements go through Slide, which works with
 * the covered share of the screen.
 */
#include "ui/common/switch_scene_window.h"

#include "engine/app/engine.h"
#include "framework/game.h"
#include "player/sound/sound_manager.h"
#include "ui/ui_manager.h"

namespace Main {
namespace {
constexpr float OpenTime = 0.2f, CloseTime = 0.1f; // seconds
constexpr double CurtainMilliseconds = 200;
}

engine::Task<> SwitchScenePresenter::Lower(std::string previousScene) {
	co_await engine::NextFrame();
	// Done before any window is shown, so Lift finds no curtain and does nothing.
	if (previousScene.empty() || previousScene == "ClearScene")
		co_return;
	JXLite::VadoZavu::UIMgr().ShowWindow<SwitchScenePresenter>();
	// The panels need 0.1 seconds to meet, so 200 milliseconds leave some time for the window to
	// open first.
	co_await engine::Milliseconds(CurtainMilliseconds, engine::TimeKind::Unscaled);
}

void SwitchScenePresenter::Lift() {
	if (auto *curtain = JXLite::VadoZavu::UIMgr().GetWindow<SwitchScenePresenter>())
		curtain->CloseView();
}

void SwitchScenePresenter::OnOpened(const JXLite::Args &args) {
	if (args.Count() > 0)
		_closeCallback = args.Get<std::function<void()>>(0);
	if (args.Count() > 1)
		_openCallback = args.Get<std::function<void()>>(1);
	OpenView();
}

void SwitchScenePresenter::OpenView() {
	Slide(0, 1, CloseTime, engine::TimeKind::Scaled).OnDone([this] {
		SoundManager::Ins().PlaySkill("gate-shuts");
		SoundManager::Ins().StopBgm(); // the next scene brings its own
		if (_closeCallback)
			_closeCallback();
	});
}

// On unscaled time, so that the new scene is revealed even if it starts with a pause.
void SwitchScenePresenter::CloseView() {
	if (!GetIsLoadDone()) { // it has covered nothing yet, and would stay shut for good
		Close();
		return;
	}
	SoundManager::Ins().PlaySkill("gate-parts");
	Slide(1, 0, OpenTime, engine::TimeKind::Unscaled).OnDone([this] {
		if (_openCallback)
			_openCallback();
		Close();
	});
}

// At cover 0 the left panel lies at minus its width and the right one begins at the screen's right
// edge, both out of sight. At cover 1 each stands flush with its own edge.
engine::Tween SwitchScenePresenter::Slide(float fromCover, float toCover, float seconds, engine::TimeKind time) {
	const auto place = [this, &left = Child("left"), &right = Child("right")](float cover) {
		left.SetX((cover - 1) * left.Width());
		right.SetX(Content().Width() - cover * right.Width());
	};
	engine::Tweens &tweens = JXLite::Game::Current().engine.tweens;
	// A slide that is still running would go on setting the same positions as the new one.
	tweens.KillAllOf(*this);
	return tweens.Change<float>(*this, fromCover, toCover, seconds, place, {.time = time});
}

}
