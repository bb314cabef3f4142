/*
 * Drives the developer's overlay. Two presses on the handle toggle the panel; its list is filled
 * from GMCommand::All, and its number fields are wired once from GMInputCommand::All. A command
 * that did something goes on to AfterCommand, which closes the panel or shows it again, and
 * showing it redraws the titles, so a switch displays its new position.
 */
#include "account/developer/gm_window.h"

#include <cmath>

#include "account/developer/gm_commands.h"
#include "account/developer/gm_tools.h"
#include "battle/game_manager.h"
#include "engine/app/engine.h"
#include "engine/ui/text_input.h"
#include "framework/game.h"
#include "player/time/time_tools.h"
#include "ui/common/tip_hud_window.h"
#include "ui/ui_manager.h"

using namespace JXLite;

namespace Main {
namespace {

std::string TitleOf(const GMCommand &command) {
	if (!command.position)
		return std::string(command.label);
	return fmt::format("{}<br>当前：[color=#FF0000]{}[/color]", command.label, command.position());
}

}

void GMPresenter::OnCreated() {
	OnClick("btn_action", [this] { OnHandleClick(); });
	OnClick("btn_close", [this] { ShowPanel(false); });
	for (const GMInputCommand &command : GMInputCommand::All()) {
		OnClick(command.button, [this, &command] {
			if (command.Run(Child<engine::ui::TextInput>(command.input).GetText()))
				AfterCommand(command.closesPanel);
		});
	}
}

void GMPresenter::OnOpened(const Args &) {
	GMTools &tools = GMTools::Ins();
	tools.CombatCanDrag = tools.GMSpeedState = false;
	// Only Default gives way to Open, so a Close chosen earlier in the run survives a reopening.
	if (tools.GMSkipAdState == GMSkipAdState::Default)
		tools.GMSkipAdState = GMSkipAdState::Open;
	ShowCommands();
}

void GMPresenter::OnClosed() {
	GMTools::Ins().GMSpeedState = false;
}

void GMPresenter::OnHandleClick() {
	const int64_t now = CommonTools::GetUtcTimeStamp();
	// exchange stores this press and returns the one before. Presses in seconds 41 and 41 toggle
	// the panel; presses in 41 and 42 don't, however close together they are.
	if (std::exchange(_lastPress, now) == now)
		ShowPanel(!Child("group").IsVisible());
}

void GMPresenter::ShowPanel(bool isShown) {
	SetVisible("group", isShown);
	if (!isShown)
		return;
	ShowCommands();
	VadoZavu::UIMgr().ShowWindow<TipHudPresenter>(); // toasts share this layer, and must be read above the panel
}

void GMPresenter::ShowCommands() {
	FillList("list", GMCommand::All().size(), [this](int index, Pane button) {
		const GMCommand &command = GMCommand::All()[static_cast<size_t>(index)];
		button.SetText("title", TitleOf(command));
		button.SetPage("state", static_cast<int>(command.group));
		button.Content().onClick.Set([this, &command] {
			if (command.Run())
				AfterCommand(command.closesPanel);
		});
	});
}

void GMPresenter::AfterCommand(bool closesPanel) {
	if (!HasVanished()) // the command may have changed the scene
		ShowPanel(!closesPanel);
}

void GMPresenter::OpenGMSkipAd(std::function<void()> onWatched) {
	SetVisible("advert", true);
	Transition("openAd").Play([this, onWatched = std::move(onWatched)] {
		// Hidden before the callback runs, so that onWatched doesn't find the advert still on top.
		SetVisible("advert", false);
		onWatched();
	});
}

void GMPresenter::SetGMSpeed() {
	GMTools::Ins().GMSpeedState = !GMTools::Ins().GMSpeedState;
	// The flag alone changes nothing in a running battle; its current speed state is applied again
	// to take it in.
	if (auto *battle = DOvid::GameManager::Ins())
		battle->RefreshTimeSpeed(battle->GetCurTimeSpeedState());
	ShowPanel(!Child("group").IsVisible());
}

void GMPresenter::UpdateDps() {
	const DOvid::GameManager *battle = DOvid::GameManager::Ins();
	if (!battle || battle->IsPause())
		return;
	const double before = std::floor(_wave.seconds);
	_wave.seconds += Game::Current().engine.clock.UnscaledDelta();
	const double seconds = std::floor(_wave.seconds);
	// The text is written when a whole second is completed, as from 2.98 to 3.01: damage of 600
	// then reads 200.00. The divisor is at least 1 here.
	if (seconds > before)
		SetText("text_dps",
				fmt::format("非溢出DPS：{:.2f}<br>总DPS：{:.2f}", static_cast<double>(_wave.damage) / seconds,
							static_cast<double>(_wave.damageWithOverflow) / seconds));
}

}
