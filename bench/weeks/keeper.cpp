/*
 * Plays one evening by touches. PlayUntil is the loop: errands and spending first, then a level is
 * chosen and fought, until time, tickets or the day's number of battles run out. Each battle runs
 * through PlayBattle and LeaveSettlement, which notes the result and ends at home. Nothing here
 * recovers from a dead end: it throws a Surprise, and the caller decides whether to start again.
 */
#include "bench/weeks/keeper.h"

#include "battle/game_manager.h"
#include "data/records/progress/level_data.h"
#include "data/task_type.h"
#include "hub/campaign/campaign_battle.h"
#include "player/items/sim_data_manager.h"
#include "tasks/rules/task_manager.h"
#include "tests/journeys/runner/auto_player.h"
#include "tests/journeys/runner/battle_steps.h"

using namespace Main;
using journeys::Surprise;

namespace weeks {
namespace {

constexpr int BattlesADay = 13, FramesBetweenLooks = 10;
constexpr int LevelsBack = 5, LevelsAChapter = 8;
constexpr double LongestBattleSeconds = 20 * 60, LastErrandsSeconds = 3 * 60;

}

bool Keeper::IsInBattle() {
	return DOvid::GameManager::Ins() != nullptr;
}

void Keeper::PlayUntil(double wallTime) {
	// Three minutes are kept back: of an hour, no battle begins after minute 57. One that has
	// begun is still played out, even beyond wallTime.
	const auto hasTime = [&] { return _player.Engine().clock.WallNow() < wallTime - LastErrandsSeconds; };
	GoHome();
	bool hasShopped = false;
	while (true) {
		if (IsInBattle()) { // the guide leads into the first two
			PlayBattle();
			continue;
		}
		FollowRedDots();
		// Shop is false while it is locked, so it is tried again each round, until it has worked
		// once.
		if (!hasShopped)
			hasShopped = Shop();
		Patrol();
		if (CanTrain() && FollowTask(TaskType::HeroUpgradeTimes))
			TrainHeroes();
		Equip();
		// HasTickets stands last because it may buy some, which would be a waste if no battle
		// followed.
		if (!hasTime() || _diary.Battles() >= BattlesADay || !HasTickets())
			break;
		const int frontier = SimDataManager::Ins().LevelDB().CurrentLevel;
		// After enough defeats it plays five levels back, but not below the first: a frontier of 3
		// gives 1.
		Select(_diary.Defeats() < _habits.defeatsADay ? frontier : std::max(frontier - LevelsBack, 1));
		if (!Do("MainLevelWin/btn_challenge") || !IsInBattle())
			throw Surprise("Combat begins no battle");
	}
	FollowRedDots();
}

bool Keeper::HasTickets() {
	const auto hasEnough = [] {
		return SimDataManager::Ins().GetResItemNum(GameConfig::Ticket) >= CampaignBattle::TicketCost;
	};
	if (!hasEnough())
		BuyTickets();
	return hasEnough();
}

void Keeper::Select(int level) {
	constexpr engine::Vec2 left{220, 800}, right{860, 800};
	const int &selected = SimDataManager::Ins().CurSelectedLevelId;
	// Eight levels make a page: from level 8 to 17 it is 16 / 8 - 7 / 8 = 2 drags forward, then a
	// tap on place 0.
	for (int pages = (level - 1) / LevelsAChapter - (selected - 1) / LevelsAChapter; pages != 0;) {
		pages > 0 ? _hands.Drag(right, left) : _hands.Drag(left, right);
		pages += pages > 0 ? -1 : 1;
		_hands.Wait(1);
	}
	if (selected != level)
		Walk({fmt::format("MainLevelWin/list_level/{}", (level - 1) % LevelsAChapter)});
	if (selected != level)
		throw Surprise(fmt::format("the level {} can't be selected", level));
}

void Keeper::PlayBattle() {
	journeys::AutoPlayer fighter({.seed = _player.seed});
	const double start = _player.Engine().clock.WallNow();
	while (!_hands.Shown("X_SettlementWin")) {
		if (_player.Engine().clock.WallNow() > start + LongestBattleSeconds)
			throw Surprise("the battle doesn't end");
		// Windows in the way go first; the fighter gets its ten frames only when nothing is left
		// to answer.
		if (AnswerGuide() || AnswerPrompt())
			continue;
		_hands.Notice(_hands.Front());
		for (int frame = 0; frame < FramesBetweenLooks; ++frame) {
			_player.Frame();
			fighter.Step(_player);
		}
	}
	LeaveSettlement();
}

// A defeat is the way to the heroes and the talents.
void Keeper::LeaveSettlement() {
	const DOvid::MainBattle &battle = journeys::BattleOf(_player);
	// Noted before the taps below lead out of the battle.
	_diary.NoteBattle(battle.BattleData.BattleId, battle.GetBattleState() == DOvid::EBattleState::Win);
	_hands.Wait(3); // after a defeat the sheet comes when the hero lies
	Settle();
	// Talents come before heroes, and one piece of advice is enough. If its tap leaves the battle
	// standing, btn_exit is still needed.
	const bool takesAdvice =
		(CanLearn() && Do("X_SettlementWin/btn_fail_talent")) || (CanTrain() && Do("X_SettlementWin/btn_fail_hero"));
	if ((!takesAdvice || IsInBattle()) && !Do("X_SettlementWin/btn_exit"))
		throw Surprise("the settlement has no way out");
	_hands.Wait(1);
	Settle();
	if (_hands.Shown("HeroV2Win"))
		TrainHeroes();
	else if (_hands.Shown("TechnologyWin"))
		LearnTalents();
	GoHome();
}

}
