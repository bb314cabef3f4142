/*
 * Owns the opponents of a battle in a map by id. New match data replaces them all, and pointers
 * from GetOpponent end with the next Clear.
 */
#include "battle/opponent/opponent_manager.h"

#include "battle/opponent/opponent_entity.h"
#include "battle/opponent/two_camps.h"
#include "framework/utility/id_factory.h"
#include "services/server/combat_match_service.h"

namespace DOvid {

OpponentManager::OpponentManager(BaseBattle &battle) : _battle(battle) {}
// Defined here because the header only declares OpponentEntity, and unique_ptr needs the whole
// type to delete it.
OpponentManager::~OpponentManager() = default;

void OpponentManager::SetOpponentData(const Main::OpponentMatchData *matchData) {
	// Comes before the null check, so null match data leaves the battle without opponents.
	Clear();
	if (matchData)
		AddOpponent({.InsID = JXLite::IdFactory::NewGuid(),
					 .BattleID = TwoCamps::Of(_battle).ID,
					 .Icon = matchData->icon,
					 .Username = matchData->uname,
					 .Frame = matchData->frame,
					 .Rank = matchData->rank,
					 .CP = matchData->cp,
					 .Turn = matchData->wave});
}

void OpponentManager::AddOpponent(const OpponentData &opponent) {
	if (_opponents.contains(opponent.InsID))
		return;
	OpponentEntity &entity = *(_opponents[opponent.InsID] = std::make_unique<OpponentEntity>(_battle));
	entity.Username = opponent.Username;
	entity.Icon = opponent.Icon;
	entity.Frame = opponent.Frame;
	entity.Rank = opponent.Rank;
	entity.CP = opponent.CP;
	entity.Turn = opponent.Turn;
}

void OpponentManager::Clear() {
	_opponents.clear();
}

OpponentEntity *OpponentManager::GetOpponent(int insID) const {
	// The map is sorted, so 0 gives the opponent with the lowest id, not the one added first. In
	// an empty map begin() equals end(), which leads to null.
	const auto found = insID == 0 ? _opponents.begin() : _opponents.find(insID);
	return found == _opponents.end() ? nullptr : found->second.get();
}

}
