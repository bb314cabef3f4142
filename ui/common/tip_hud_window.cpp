#include "ui/common/tip_hud_window.h"

#include "data/event_ids.h"
#include "engine/app/engine.h"
#include "framework/game.h"
#include "player/language/language_manager.h"
#include "ui/ui_manager.h"

namespace Main {
namespace {
constexpr float UsualSeconds = 2, TopY = 260;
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
	Content().MoveChild(button, -1);

	// Its place stays the layout's, so that it starts right on a screen of any size.
	const auto lift = [&button](float y) { button.motion.offset.y = y; };
	const engine::Tween rise = JXLite::Game::Current().engine.tweens.Change<float>(
		button, 0, TopY - button.Y(), tip.Time > 0 ? tip.Time : UsualSeconds, lift,
		{.time = engine::TimeKind::Unscaled});
	co_await rise;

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
