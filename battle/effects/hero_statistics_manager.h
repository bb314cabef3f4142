#pragma once

#include <array>
#include <cstdint>
#include <vector>

#include "battle/base_manager.h"
#include "battle/battle_config.h"

namespace DOvid {

// Adds up the damage that each unit deals in one battle: the player's camp apart from all others.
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

	// Asleep: the game calls none of these.
	Report GetStatisticsData(bool isPlayer) const;

private:
	std::array<std::vector<StatisticsData>, 2> _statistics; // the others', the player's
};

}
