/*
 * Answers a camp's questions by passing them on to the battle. Each answer checks the reference
 * first, so without a battle it is 0 or no.
 */
#include "battle/opponent_ai/ai_interface.h"

#include "battle/systems/base_battle.h"
#include "battle/systems/turn_system.h"

namespace DOvid {

AIInterface::AIInterface(ECamp camp, BaseBattle &battle) : Camp(camp), _baseBattle(battle) {}

int AIInterface::GetCurrentTurn() const {
	return _baseBattle ? _baseBattle->GetCurrTurnNum() : 0;
}

bool AIInterface::CheckSelfTurn() const {
	return _baseBattle && _baseBattle->GetSystem<TurnSystem>().CheckMyTurn();
}

bool AIInterface::CheckIsCanCreateHero() const {
	return _baseBattle && _baseBattle->InBattle();
}

}
