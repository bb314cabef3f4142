#pragma once

#include <array>
#include <memory>
#include <tuple>
#include <vector>

#include "battle/base_manager.h"
#include "battle/battle_config.h"
#include "engine/async/task.h"
#include "framework/args.h"

namespace engine {
class Engine;
}

namespace DOvid {

class AssetCacheManager;
class BattleManager;
class DamageTextManager;
class EffectManager;
class HeroStatisticsManager;
class MainBattle;

enum class TimeSpeedState { Default = 0, Pause = 1, Combat = 2 };

// One battle with all that serves it, from the scene's loading until the scene is gone. It alone sets the time scale.
class GameManager final : public engine::Living {
public:
	GameManager(engine::Engine &engine, const JXLite::Args &sceneArgs); // throws when there is no such battle
	~GameManager() override;

	// For windows; none outside a battle. The battle's own code is handed its battle.
	static GameManager *Ins();

	engine::Engine &GetEngine() const { return _engine; }
	CombatType GetCombatType() const { return _combatType; }
	BattleManager &GetBattleManager() const { return *_battleManager; }
	MainBattle &Battle() const;
	template <class Manager> Manager &GetMgr() const { return *std::get<std::unique_ptr<Manager>>(_owned); }

	engine::Task<> LoadBattle();
	void EnterBattle();
	void OnFixedUpdate();
	void OnUpdate();
	void ExitBattle(); // before the hub is loaded

	// Time stands still for as long as any window, or step of the guide, holds it. Frames go on, fixed steps don't.
	void HoldTime(engine::Living &holder);
	void ReleaseTime(engine::Living &holder, TimeSpeedState then = TimeSpeedState::Combat);
	void RefreshTimeSpeed(TimeSpeedState state); // Combat waits for the last holder; Default ends them all
	TimeSpeedState GetCurTimeSpeedState() const { return _curTimeSpeedState; }

	// Stops the frames too. No window of the campaign does that.
	void PauseBattle();
	void UnPauseBattle();
	bool IsPause() const;

private:
	template <class Manager> Manager *AddManager();

	engine::Engine &_engine;
	CombatType _combatType;
	TimeSpeedState _curTimeSpeedState = TimeSpeedState::Default;
	std::vector<engine::Ref<engine::Living>> _timeHolders;
	std::tuple<std::unique_ptr<AssetCacheManager>, std::unique_ptr<HeroStatisticsManager>,
			   std::unique_ptr<EffectManager>, std::unique_ptr<DamageTextManager>>
		_owned;
	std::array<BaseManager *, 4> _mgrs{}; // in the order in which they have their turn
	std::unique_ptr<BattleManager> _battleManager;
};

}
