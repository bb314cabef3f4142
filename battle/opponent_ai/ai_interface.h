#pragma once

#include "battle/battle_config.h"
#include "engine/core/living.h"

namespace DOvid {

class BaseBattle;

// All that the tasks of one camp may ask of the battle and do to it. No battle lets a camp place heroes, choose or
// answer, so its moves come to nothing and most of its questions to a no.
class AIInterface {
public:
	AIInterface(ECamp camp, BaseBattle &battle);

	ECamp Camp;

	int GetCurrentTurn() const;
	bool CheckSelfTurn() const;
	bool CheckIsCanCreateHero() const;
	bool CheckHeroCombine() const { return false; }
	bool CheckSelectSkill() const { return false; }
	bool CheckRoundShowTime() const { return false; }
	bool CheckUpgradeCaptain() const { return false; }
	bool BeHurtLastTurn() const { return false; }

	void CreateHero(bool /* isRandom */ = true) {}
	void CompoundHero(bool /* isRandomBlock */ = true) {}
	void SelectSkillList() {}
	void SendEmoji() {}
	void OpponentSurrender() {}

private:
	engine::Ref<BaseBattle> _baseBattle; // its node outlasts the battle
};

}
