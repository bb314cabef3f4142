/*
 * Runs one battle from its making to its exit: the constructor builds the helpers and the battle,
 * LoadBattle and EnterBattle start them, and the two update methods drive them until ExitBattle.
 * Loading, entering and updating give the helpers their turn in the order of Managers() and then
 * the battle. Two kinds of standstill exist side by side: holders in _timeHolders bring the
 * engine's time scale to 0, while a paused battle makes both updates return early.
 */
#include "battle/game_manager.h"

#include "account/developer/gm_tools.h"
#include "battle/battle_manager.h"
#include "battle/effects/asset_cache_manager.h"
#include "battle/effects/damage_text_manager.h"
#include "battle/effects/effect_manager.h"
#include "battle/effects/hero_statistics_manager.h"
#include "battle/entities/entity_manager.h"
#include "battle/systems/main_battle.h"
#include "data/records/local_data_manager.h"
#include "framework/va_dozavu.h"
#include "player/profile/player_manager.h"

using JXLite::VadoZavu;

namespace DOvid {
namespace {

struct RunningBattle : JXLite::Singleton<RunningBattle> {
	engine::Ref<GameManager> manager;
};

float TimeScaleOf(TimeSpeedState state) {
	if (state != TimeSpeedState::Combat)
		return state == TimeSpeedState::Pause ? 0 : 1;
	return Main::GMTools::Ins().GMSpeedState ? Main::GMTools::GMSpeed
											 : Main::PlayerManager::Ins().PlayerData.GetCurTimeSpeed();
}

}

GameManager::GameManager(engine::Engine &engine, const JXLite::Args &sceneArgs)
	: _engine(engine), _combatType(sceneArgs.Get(0, CombatType::Main)),
	  _statistics(std::make_unique<HeroStatisticsManager>()), _damageTexts(std::make_unique<DamageTextManager>(*this)),
	  _effects(std::make_unique<EffectManager>(*this)), _assets(std::make_unique<AssetCacheManager>(*this)) {
	// The count is checked too, because Get falls back to Main: without arguments the type alone
	// would pass.
	if (sceneArgs.Count() == 0 || _combatType != CombatType::Main)
		throw std::runtime_error("战斗类型为空");
	_battleManager = std::make_unique<BattleManager>(*this);
	// Set before CreateBattle, so that code running while the battle is made can already use
	// Ins().
	RunningBattle::Ins().manager = *this;
	_battleManager->CreateBattle(sceneArgs);
	Battle().Entities().CreatHeroEntitys();
}

GameManager::~GameManager() {
	// The body runs before the members are destroyed, so this happens while the helpers and the
	// battle still exist.
	Vanish();
}

std::array<BaseManager *, 4> GameManager::Managers() const {
	return {_statistics.get(), _damageTexts.get(), _effects.get(), _assets.get()};
}

GameManager *GameManager::Ins() {
	return RunningBattle::Ins().manager.Get();
}

MainBattle &GameManager::Battle() const {
	return _battleManager->Battle();
}

engine::Task<> GameManager::LoadBattle() {
	for (BaseManager *manager : Managers())
		manager->InitBattle();
	co_await Battle().Loading();
}

void GameManager::EnterBattle() {
	for (BaseManager *manager : Managers())
		manager->EnterBattle();
	Battle().BattleBegin();
}

void GameManager::OnFixedUpdate() {
	if (IsPause())
		return;
	for (BaseManager *manager : Managers())
		manager->OnFixedUpdate();
	_battleManager->OnFixedUpdate();
}

void GameManager::OnUpdate() {
	if (IsPause())
		return;
	for (BaseManager *manager : Managers())
		manager->OnUpdate();
	_battleManager->OnUpdate();
}

void GameManager::ExitBattle() {
	RefreshTimeSpeed(TimeSpeedState::Default);
	Battle().TrapFinished.Clear();
	Battle().CancelTokens.CancelAll();
	for (BaseManager *manager : Managers())
		manager->ExitBattle();
	VadoZavu::DBMgr().SetEnabled(true);
}

void GameManager::HoldTime(engine::Living &holder) {
	_timeHolders.emplace_back(holder);
	RefreshTimeSpeed(TimeSpeedState::Pause);
}

void GameManager::ReleaseTime(engine::Living &holder, TimeSpeedState then) {
	// Takes out every entry of this holder, so one release ends repeated holds. If A and B hold
	// time, releasing A leaves the scale at 0, and releasing B applies the given state.
	std::erase(_timeHolders, &holder);
	// An empty reference is a holder that is gone; left in the list, it would keep time standing.
	std::erase(_timeHolders, nullptr);
	if (_timeHolders.empty())
		RefreshTimeSpeed(then);
}

void GameManager::RefreshTimeSpeed(TimeSpeedState state) {
	if (state == TimeSpeedState::Default)
		_timeHolders.clear();
	std::erase(_timeHolders, nullptr);
	// Any holder left turns the wish into Pause. Default has emptied the list above, so it takes
	// effect at once.
	_curTimeSpeedState = _timeHolders.empty() ? state : TimeSpeedState::Pause;
	_engine.clock.timeScale = TimeScaleOf(_curTimeSpeedState);
}

void GameManager::PauseBattle() {
	VadoZavu::DBMgr().SetEnabled(true);
	for (BaseManager *manager : Managers())
		manager->PauseBattle();
	Battle().PauseBattle();
	Battle().Entities().OnPauseBattle();
}

void GameManager::UnPauseBattle() {
	// Comes before the check, so it takes effect even when the battle isn't paused.
	VadoZavu::DBMgr().SetEnabled(false);
	if (!IsPause())
		return;
	for (BaseManager *manager : Managers())
		manager->UnPauseBattle();
	Battle().UnPauseBattle();
	Battle().Entities().OnUnPauseBattle();
}

bool GameManager::IsPause() const {
	return Battle().GetBattleState() == EBattleState::Pause;
}

}
