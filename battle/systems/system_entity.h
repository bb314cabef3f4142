#pragma once

#include <memory>
#include <tuple>
#include <vector>

#include "battle/systems/system_base.h"

namespace DOvid {

class AISystem;
class BallSystem;
class DropItemSystem;
class LoadBattleSystem;
class MapSystem;
class OpponentSystem;
class SelectedSystem;
class TurnSystem;
class UISystem;
class WaveSystem;

// Holds a battle's systems and tells them what happens, in the order in which they were added.
class SystemEntity : public engine::Living {
public:
	template <class System> System &GetSystem() const { return *std::get<System *>(_named); }

	engine::Task<> Loading();
	void LoadingFinished() { Tell(&SystemBase::OnLoadingFinished); }
	void OnFixUpdate() { Tell(&SystemBase::OnFixUpdate); }

	void BallAdd(BaseBallEntity &ball) { Tell(&SystemBase::OnBallAdd, ball); }
	void BallShoot(BaseBallEntity &ball) { Tell(&SystemBase::OnBallShoot, ball); }
	void BallHitCombatEntity(const HitInfo &hit, CombatEntity &target) {
		Tell(&SystemBase::OnBallHitCombatEntity, hit, target);
	}
	void BallHitWall(const HitInfo &hit) { Tell(&SystemBase::OnBallHitWall, hit); }
	void BallRecycle(BaseBallEntity &ball) { Tell(&SystemBase::OnBallRecycle, ball); }

protected:
	template <class System> void AddSystem(BaseBattle &battle) {
		auto system = std::make_unique<System>(battle);
		std::get<System *>(_named) = system.get();
		_allSystems.push_back(std::move(system));
	}
	template <class Hook, class... Values> void Tell(Hook hook, Values &...values) {
		for (const auto &system : _allSystems)
			(*system.*hook)(values...);
	}

private:
	std::vector<std::unique_ptr<SystemBase>> _allSystems;
	std::tuple<MapSystem *, UISystem *, LoadBattleSystem *, AISystem *, TurnSystem *, OpponentSystem *, BallSystem *,
			   SelectedSystem *, WaveSystem *, DropItemSystem *>
		_named{};
};

inline engine::Task<> SystemEntity::Loading() {
	for (const auto &system : _allSystems)
		co_await system->OnLoading();
}

}
