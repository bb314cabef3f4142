#include "battle/systems/ui_system.h"

#include "battle/effects/battle_effect_component.h"
#include "battle/entities/entity_manager.h"
#include "battle/entities/hero/player_entity.h"
#include "battle/game_manager.h"
#include "battle/systems/main_battle.h"
#include "battle/windows/x_entity_detail_window.h"
#include "battle/windows/x_fusion_ball_window.h"
#include "battle/windows/x_main_window.h"
#include "battle/windows/x_pause_window.h"
#include "battle/windows/x_surrender_window.h"
#include "battle/windows/x_tip_window.h"
#include "battle/windows/x_upgrade_attr_window.h"
#include "battle/windows/x_upgrade_select_window.h"
#include "engine/app/engine.h"
#include "hub/settlement/settlement_window.h"
#include "player/tools/world_tools.h"
#include "ui/common/switch_scene_window.h"
#include "ui/ui_manager.h"

using JXLite::Args;
using JXLite::VadoZavu;

namespace DOvid {
namespace {

constexpr float LookAroundSeconds = 0.7f; // at the yard, once its gate has opened
constexpr int Hurt = 10, MostHurt = 100;  // how red the screen's edge turns at any blow

template <class... Windows> struct WindowGroup {
	static bool IsAnyOnScreen() { return (VadoZavu::UIMgr().IsOnScreen<Windows>() || ...); }
	static void Hide() { (VadoZavu::UIMgr().HideWindow<Windows>(), ...); }
};
using PopUps = WindowGroup<XUpgradeAttrPresenter, XUpgradeSelectPresenter, XFusionBallPresenter, XPausePresenter,
						   XSurrenderPresenter, XEntityDetailPresenter, XTipPresenter>;

}

void UISystem::OnInit() {
	if (auto *hud = VadoZavu::UIMgr().GetWindow<XMainPresenter>())
		_xMainWin = *hud;
	Battle.GetEngine().onAway.Add(*this, [this](bool isAway) {
		if (isAway)
			PauseForPlayer();
	});
}

// Who was away finds the battle as it was left, and goes on when ready.
void UISystem::PauseForPlayer() {
	if (Battle.InBattle() && Battle.GetEngine().clock.timeScale > 0)
		VadoZavu::UIMgr().ShowWindow<XPausePresenter>();
}

void UISystem::OnUpdate() {
	if (Battle.IsFinished())
		return;
	SetTime(Battle.Game().Battle().WaveTime);
	const bool isGateSeen = VadoZavu::UIMgr().IsOnScreen<Main::SwitchScenePresenter>();
	_gateSeconds = isGateSeen ? LookAroundSeconds : _gateSeconds - Battle.GetEngine().clock.UnscaledDelta();
	HoldTimeForChoices();
	if (_isHoldingTime && _gateSeconds <= 0 && !PopUps::IsAnyOnScreen())
		ShowNextChoice();
}

// What was still to be chosen no longer matters, and a finger that is on its way to a button comes too late.
void UISystem::OnBattleEnd(EBattleState result) {
	_choices.clear();
	PopUps::Hide();
	if (_xMainWin)
		_xMainWin->Content().SetTouchable(false);
	VadoZavu::UIMgr().ShowWindow<Main::SettlementPresenter>(Args(result, CombatType::Main));
}

void UISystem::AskLevelUp(int startLevel, int levelsGained, std::function<void()> then) {
	Ask([startLevel, args = Args(levelsGained, std::move(then), startLevel)] {
		if (startLevel == 0)
			VadoZavu::UIMgr().ShowWindow<XUpgradeSelectPresenter>(args);
		else
			VadoZavu::UIMgr().ShowWindow<XUpgradeAttrPresenter>(args);
	});
}

void UISystem::AskFusion() {
	Ask([] { VadoZavu::UIMgr().ShowWindow<XFusionBallPresenter>(); });
}

void UISystem::Ask(std::function<void()> showChoice) {
	if (Battle.IsFinished())
		return;
	_choices.push_back(std::move(showChoice));
	HoldTimeForChoices();
}

// Whoever has as good as won is asked nothing more. What is left waits, since the dead may leave somebody behind.
bool UISystem::HasToAsk() const {
	return !_choices.empty() && !Battle.IsAsGoodAsWon();
}

// Time stands from the first question to the last answer, also in the frames between two windows.
void UISystem::HoldTimeForChoices() {
	if (_isHoldingTime || !HasToAsk())
		return;
	_isHoldingTime = true;
	Battle.Game().HoldTime(*this);
}

void UISystem::ShowNextChoice() {
	if (!HasToAsk()) {
		_isHoldingTime = false;
		return Battle.Game().ReleaseTime(*this);
	}
	const std::function<void()> show = std::move(_choices.front());
	_choices.pop_front();
	show();
}

// The HUD goes with the other windows, a moment before the battle.

void UISystem::SetCoin(int coin) {
	if (_xMainWin)
		_xMainWin->SetCoin(coin);
}

void UISystem::SetExp(int current, int needed, int level) {
	if (_xMainWin)
		_xMainWin->SetExpBar(current, needed, level);
}

void UISystem::SetTime(float seconds) {
	if (_xMainWin)
		_xMainWin->SetTime(seconds);
}

void UISystem::SetTimeVisible(bool visible) {
	if (_xMainWin)
		_xMainWin->SetTimeCommEnable(visible);
}

void UISystem::RefreshTime(int secondsToBoss) {
	if (_xMainWin)
		_xMainWin->SetCDTime(secondsToBoss);
}

void UISystem::RefreshEquipList() {
	if (_xMainWin)
		_xMainWin->RefreshEquipList();
}

void UISystem::ShowBossComing() {
	if (_xMainWin)
		_xMainWin->ShowBossComing();
}

void UISystem::SetPlayerBeAttacked() {
	PlayerEntity &player = Battle.Entities().Player();
	if (BattleEffectComponent *screen = player.GetBattleEffectComponent())
		screen->Shake();
	player.PlayHurt(Hurt, MostHurt);
}

Vec2 UISystem::GetCoinPos() const {
	return _xMainWin ? _xMainWin->GetCoinPos() : Vec2{0, 0};
}

Vec2 UISystem::GetCoinWorldPos() const {
	return Main::CommonTools::UI2WorldPos(GetCoinPos());
}

}
