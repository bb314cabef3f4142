#pragma once

#include <array>
#include <cstdint>
#include <vector>

#include "battle/base_manager.h"
#include "battle/battle_config.h"
#include "battle/systems/equiped_item.h"
#include "engine/core/on_exit.h"

namespace DOvid {

// Adds up the damage that each unit deals in one battle, the player's camp apart from all others, and what comes of
// each ball that the hero holds.
class HeroStatisticsManager final : public BaseManager {
public:
	struct StatisticsData {
		int Cid = 0;
		int64_t Damage = 0;
	};
	struct Report {
		std::vector<StatisticsData> Units; // who dealt most comes first
		int64_t TotalDamage = 0;
	};

	StatisticsData &AddHero(int cid, ECamp camp); // unless he is there
	void UpdateDamage(int cid, int damage, ECamp camp) { AddHero(cid, camp).Damage += damage; }

	// All that happens until the answer is gone comes of this ball, or of none. Whatever begins meanwhile, a cast, a
	// buff or another ball, keeps `Worker`, and works for it later.
	[[nodiscard]] auto WorkFor(EquipedItemPtr ball) {
		std::swap(_worker, ball);
		return engine::OnExit([this, before = std::move(ball)]() mutable { _worker = std::move(before); });
	}
	const EquipedItemPtr &Worker() const { return _worker; }
	void RecordDamage(int damage, ECamp camp) {
		if (_worker && camp == ECamp::Player) // a monster that a ball has killed may strike back
			_worker->Damage += damage;
	}

	// Asleep: the game calls none of these.
	Report GetStatisticsData(bool isPlayer) const;

private:
	std::array<std::vector<StatisticsData>, 2> _statistics; // the others', the player's
	EquipedItemPtr _worker;
};

}
