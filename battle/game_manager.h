#pragma once

#include <array>
#include <memory>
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
	HeroStatisticsManager &Statistics() const { return *_statistics; }
	DamageTextManager &DamageTexts() const { return *_damageTexts; }
	EffectManager &Effects() const { return *_effects; }
	AssetCacheManager &Assets() const { return *_assets; }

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
	std::array<BaseManager *, 4> Managers() const; // in the order in which they have their turn

	engine::Engine &_engine;
	CombatType _combatType;
	TimeSpeedState _curTimeSpeedState = TimeSpeedState::Default;
	std::vector<engine::Ref<engine::Living>> _timeHolders;
	std::unique_ptr<HeroStatisticsManager> _statistics;
	std::unique_ptr<DamageTextManager> _damageTexts;
	std::unique_ptr<EffectManager> _effects;
	std::unique_ptr<AssetCacheManager> _assets;
	std::unique_ptr<BattleManager> _battleManager;
};

}
