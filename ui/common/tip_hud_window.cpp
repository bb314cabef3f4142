/*
 * Shows short messages that rise, keep clear of each other and vanish. ShowStringTipHud finds or
 * opens the window, and each message runs as its own Show coroutine there. Show borrows a toast,
 * lets a tween lift it, and returns it to _idle, so the window holds only as many toasts as were
 * needed at once.
 */
#include "ui/common/tip_hud_window.h"

#include "data/event_ids.h"
#include "engine/app/engine.h"
#include "framework/game.h"
#include "player/language/language_manager.h"
#include "ui/ui_manager.h"

namespace Main {
namespace {

constexpr float UsualSeconds = 2, TopY = 260, Gap = 12, LeastRise = 60;
constexpr float CloseUpSpeed = 900; // root units a second, into the room that a toast has left

// The highest place at which this toast covers none that came before it.
float FreeY(const engine::ui::Component &toasts, const engine::ui::Element &toast) {
	float free = 0;
	for (const auto &earlier : toasts.Children()) {
		if (earlier.get() == &toast)
			break;
		if (earlier->IsVisible())
			free = earlier->Y() + earlier->motion.offset.y + earlier->Height() + Gap;
	}
	return free;
}

}

void TipHudPresenter::OnCreated() {
	auto &first = Child<engine::ui::Component>("btn_tip");
	first.SetVisible(false);
	_idle.push_back(&first);
}

engine::ui::Component &TipHudPresenter::TakeButton() {
	if (_idle.empty())
		return Content().Add(Content().GetRoot().GetLayouts().Create("ui://TipHudWin/Button_Tip"));
	engine::ui::Component &button = *_idle.back();
	_idle.pop_back();
	return button;
}

engine::Task<> TipHudPresenter::Show(Tip tip) {
	engine::ui::Component &button = TakeButton();
	button.GetController("state").SetPage(tip.IsReward);
	button.SetTitle(tip.Content);
	button.SetVisible(true);
	// A reused toast must come after those already showing, since FreeY looks only at the children
	// before it.
	Content().MoveChild(button, -1);

	// Its place stays the layout's, so that it starts right on a screen of any size.
	engine::Engine &engine = JXLite::Game::Current().engine;
	// The lag is how far the toast hangs below its own path. With a layout y of 200, a wanted
	// offset of -60 and free room from 300, it is 300 - 200 + 60 = 160, so the toast stands at
	// 300. Once there is room, the lag shrinks by 900 units a second, without a jump.
	auto lift = [&toasts = Content(), &button, &clock = engine.clock, lag = 0.0f](float y) mutable {
		lag = std::max({0.0f, lag - CloseUpSpeed * clock.UnscaledDelta(), FreeY(toasts, button) - button.Y() - y});
		button.motion.offset.y = y + lag;
	};
	// With a layout y of 400, a height of 80 and Above at 500, the toast starts at 420 and rises
	// to 260. If Above is near the top, it starts no higher than 60, which leaves it the least
	// rise.
	const float from = tip.Above ? std::max(*tip.Above - button.Height(), LeastRise) - button.Y() : 0;
	const float to = std::min(TopY - button.Y(), from - LeastRise);
	lift(from);
	const engine::Tween rise = engine.tweens.Change<float>(button, from, to, tip.Time > 0 ? tip.Time : UsualSeconds,
														   lift, {.time = engine::TimeKind::Unscaled});
	co_await rise;

	// The toast is idle again before the callback runs, so a message sent from there can reuse it.
	button.SetVisible(false);
	_idle.push_back(&button);
	if (tip.Callback)
		tip.Callback();
}

void SimTools::ShowStringTipHud(const Tip &tip) {
	using JXLite::VadoZavu;
	if (tip.LanguageId == "TIPS_PURCHASE_FAIL" || tip.LanguageId == "Tips_diamond_error_1")
		VadoZavu::EventMgr().SendMessage(EventConfig::PiggyBank::Check); // who lacks diamonds is shown their savings
	TipHudPresenter *window = VadoZavu::UIMgr().GetWindow<TipHudPresenter>();
	(window ? *window : VadoZavu::UIMgr().ShowWindow<TipHudPresenter>()).AddShowContent(tip);
}

void SimTools::ShowStringTipHud(std::string_view key) {
	ShowStringTipHud(Tip{.Content = Tr(key), .LanguageId = std::string(key)});
}

}
