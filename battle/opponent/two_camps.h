#pragma once

#include <optional>
#include <string>
#include <vector>

#include "battle/battle_config.h"

namespace Main {
struct OpponentMatchData;
}

namespace DOvid {

class BaseBattle;
class CombatEntity;
struct AllGridData;
struct OpponentData;

// What a battle has to know when two players fight it in rounds: who is above and who below, what a lost round costs,
// and what goes to and comes from the server. In the campaign all of it stays as it is made.
class TwoCamps {
public:
	explicit TwoCamps(BaseBattle &battle);
	static TwoCamps &Of(const BaseBattle &battle);

	const std::string ID; // "0" for the first battle since the start
	int TopPlayerDataInsID = 0, BottomPlayerDataInsID = 0;
	int WinTurnCount = 0, LoseTurnCount = 0;

	// As the windows show the other side
	std::string OpponentName;
	int OpponentCup = 0, OpponentAvatarId = 0, OpponentFrameId = 0;

	// The battle, for those who play it and their fighters.
	BaseBattle *GetBattle(int playerInsID) const;
	BaseBattle *GetBattle(const CombatEntity *entity) const;
	bool IsDisplayer() const; // the player is the one below
	bool IsNeedisplayer(ECamp camp) const { return IsDisplayer() && camp != ECamp::Opponent; }
	static std::vector<int> GetEntitySkills(const CombatEntity *entity); // the active ones first

	// A round that is lost
	int GetFinalDamage(int playerInsID); // uses up an immunity
	bool DeductionHP(OpponentData &loser);
	static int InjuryCoin();

	// The server. The answer is the opponent's field, with ids of this battle; what is no field changes nothing.
	std::optional<AllGridData> OnRecvOpponentData(const Main::OpponentMatchData *matchData);
	void UploadWaveResult() const;
	std::string GetGridDataJson() const { return {}; } // the campaign's field is nothing to meet
	static int GetPlayerRank();
	static int GetPlayerPower(); // the lineup's mean level

private:
	BaseBattle &_battle;
};

}
