/*
 * Shows the trophies and lives after a round and animates the one that changed. OnOpened starts
 * two tasks side by side: UnlockNext frees the next button after a while, and SetView draws the
 * marks as they were and then changes one. A win sends a trophy flying to its slot through
 * FlyTrophy, a loss plays the slot's own transition. Retreat ends the whole match as lost.
 */
#include "battle/rounds/x_wave_settlement_window.h"

#include "battle/systems/main_battle.h"
#include "battle/systems/turn_system.h"
#include "battle/windows/battle_window.h"
#include "engine/app/engine.h"
#include "engine/ui/list.h"
#include "framework/jxlite_log.h"
#include "player/data_manager.h"

using namespace JXLite;
using namespace Main;
using engine::TimeKind;

namespace DOvid {
namespace {

constexpr int LockMilliseconds = 1000, PauseMilliseconds = 500;
constexpr float FlightSeconds = 0.5f, LandedScale = 0.35f;

}

void XWaveSettlementPresenter::OnCreated() {
	OnClick("btn_retreat", [this] { Retreat(); });
	// Does nothing while _canClick is false, so a hasty tap cannot skip the result. The retreat
	// button has no such lock.
	OnClick("btn_next", [this] {
		if (_canClick)
			Close();
	});
}

void XWaveSettlementPresenter::OnOpened(const Args &args) {
	SetVisible("win_anim", false);
	// Started before the arguments are checked, so that the window can still be left when they are
	// too few.
	StartWhileOpen(UnlockNext());
	if (args.Count() < 3)
		return JXLiteLog::LogError("波次结算场次参数错误!");
	const engine::CancelToken &battleEnd = BattleWindow::Battle().CancelTokens.Get();
	StartWhileOpen(SetView(args.Get<bool>(0), args.Get<int>(1), args.Get<int>(2)).With(battleEnd));
}

engine::Task<> XWaveSettlementPresenter::UnlockNext() {
	co_await engine::Milliseconds(LockMilliseconds, TimeKind::Unscaled);
	_canClick = true;
}

// First as it stood before the round.
engine::Task<> XWaveSettlementPresenter::SetView(bool isWon, int played, int won) {
	// Lives left are the starting lives minus the lost rounds. With 5 lives, 4 rounds played and 2
	// won, 3 are left. If the last round was lost, 4 are drawn first and slot 3 then plays its
	// loss; if it was won, one trophy is drawn and slot 1 gets the second.
	const int lives = GlobalInt(GameConfig::GlobalConfig::CombatInitHp), left = lives + won - played;
	FillMarks("list_trophy", GlobalInt(GameConfig::GlobalConfig::CombatWinNum), isWon ? won - 1 : won);
	FillMarks("list_hp", lives, isWon ? left : left + 1);
	co_await engine::Milliseconds(PauseMilliseconds, TimeKind::Unscaled);

	const auto &list = Child<engine::ui::List>(isWon ? "list_trophy" : "list_hp");
	const int changed = isWon ? won - 1 : left;
	// A count beyond the slots on show has nothing to animate, and FindRow must not be asked for
	// it.
	if (changed < 0 || changed >= list.Count())
		co_return;
	const Pane slot = *list.FindRow(changed);
	if (isWon)
		co_await FlyTrophy(slot);
	else
		slot.Transition("lose").Play();
}

// A negative count becomes 0 before the cast, which would otherwise turn it into a huge size.
void XWaveSettlementPresenter::FillMarks(std::string_view list, int count, int lit) {
	FillList(list, static_cast<size_t>(std::max(count, 0)), [lit](int index, Pane slot) {
		// Undoes a loss played earlier on the same row. It comes before the alpha is set, so that
		// the alpha set here is the one that stays.
		slot.Transition("lose").Rewind();
		slot.Child("loader_icon").alpha = index < lit ? 1 : 0;
	});
}

engine::Task<> XWaveSettlementPresenter::FlyTrophy(Pane slot) {
	engine::ui::Element &trophy = Child("win_anim"), &icon = slot.Child("loader_icon");
	trophy.SetVisible(true);
	co_await Transition("win_anim/anim").Show();
	const Vec2 from = trophy.Position();
	// The icon's centre is taken to root coordinates and from there into those of the trophy's
	// parent. Half the trophy's size is then taken off, as a position is a corner: a centre at
	// (300, 200) and a trophy of 100 by 100 give (250, 150).
	const Vec2 to = trophy.Parent()->FromRoot(icon.ToRoot(icon.Size() / 2.0f)) - trophy.Size() / 2.0f;
	// Part runs from 0 to 1 and moves and shrinks together: halfway, the scale is 0.675.
	const auto place = [&trophy, from, to](float part) {
		trophy.SetPosition(from + (to - from) * part);
		trophy.SetScale(std::lerp(1.0f, LandedScale, part));
	};
	co_await BattleWindow::Battle().GetEngine().tweens.Run(trophy, FlightSeconds, place, {.time = TimeKind::Unscaled});
	// The slot lights up only on landing. Then the trophy is hidden and put back to its start and
	// full size; otherwise the next flight would take this slot as its starting point.
	icon.alpha = 1;
	trophy.SetVisible(false);
	place(0);
}

// The window stays: the settlement comes over it.
void XWaveSettlementPresenter::Retreat() {
	BattleWindow::Battle().GetSystem<TurnSystem>().SetTurnState(EBattleState::End, EBattleState::Lose);
}

}
