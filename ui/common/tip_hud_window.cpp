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

void TipHudView::OnCreated() {
	auto &button = Child<engine::ui::Button>("btn_tip");
	_start = button.Position();
	button.SetVisible(false);
	_hiddenList.push_back(&button);
}

void TipHudView::AddData(const Tip &tip) {
	++_addIndex;
	Start(Show(TakeButton(), tip));
}

engine::ui::Button &TipHudView::TakeButton() {
	if (_hiddenList.empty()) {
		engine::ui::Root &root = Content().GetRoot();
		auto &button =
			static_cast<engine::ui::Button &>(Content().Add(root.GetLayouts().Create("ui://TipHudWin/Button_Tip")));
		return button;
	}
	engine::ui::Button &button = *_hiddenList.front();
	_hiddenList.erase(_hiddenList.begin());
	return button;
}

engine::Task<> TipHudView::Show(engine::ui::Button &button, Tip tip) {
	const float seconds = tip.Time > 0 ? tip.Time : UsualSeconds;
	button.GetController("state").SetPage(tip.IsReward);
	button.SetTitle(tip.Content);
	button.SetPosition(_start);
	Content().MoveChild(button, _addIndex);
	button.SetVisible(true);
	JXLite::Game::Current().engine.tweens.Change<float>(
		button, _start.y, TopY, seconds, [&button](float y) { button.SetY(y); }, {.time = engine::TimeKind::Unscaled});
	co_await engine::Milliseconds(std::floor(seconds * 1000), engine::TimeKind::Unscaled);

	button.SetVisible(false);
	_hiddenList.push_back(&button);
	if (tip.Callback)
		tip.Callback();
	if (++_endIndex == _addIndex)
		_addIndex = _endIndex = 0;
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
