#pragma once

#include <string>

#include "battle/entities/entity.h"

namespace DOvid {

// TO BUILD
class PlayerEntity : public Entity {
public:
	explicit PlayerEntity(BaseBattle &battle) : Entity(battle, EntityType::Player) { Camp = ECamp::Player; }

	std::string Username;
	int Icon = 0, Frame = 0, Rank = 0, CP = 0, Cup = 0, WinRounds = 0;
	int Exp = 0, ExpLv = 0;
	int SilverCoin = 0, TotalSilverCoin = 0;

	void AddSilverCoin(int) {}
	void AddResurrectSilverCoin() {}
	void ChangeUpgradeExp(int) {}
};

}
