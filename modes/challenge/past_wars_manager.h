#pragma once

#include <vector>

#include "data/records/modes/past_wars_data.h"
#include "data/system_define.h"
#include "framework/base_manager.h"

namespace Main {

struct FightPastChallengeCfg;

// Where one level of a war stands; also the pages of its cell.
enum class PastWarDefine { Received = 0, Cur = 1, Lock = 2, UnReceive = 3 };

// Old battles: chapters that lie behind the player come back as wars of a few levels, each won once and paid once. No
// battle follows a start, so nothing calls PassCombat; that is why its row of SystemUnlock keeps it locked.
class PastWarsManager : public BaseManager<PastWarsManager> {
public:
	PastWarsManager(); // needs the open database

	// The level that was chosen last; not saved
	int CurId = 0, CurIndex = 0;
	int BossId = 0;
	std::vector<int> MonsterIds;

	static int GetCombatChapterLv();
	static std::vector<const FightPastChallengeCfg *> OpenWars(); // those whose chapter lies behind the player
	int GetWarIndex(int id) const { return _pastWarsData.GetWarIndex(id); } // its levels won, and so the next one
	PastWarDefine GetLevelState(int id, int index) const;
	int LevelsLeft() const; // in all open wars
	SystemDefine::BtnState CheckCurState() const;

	void StartCombat(int id, int index);
	bool CheckRewardReveice(int id, int index) const { return _pastWarsData.CheckRewardReveice(id, index); }
	void ReceiveReward(int id, int index) { _pastWarsData.ReceiveReward(id, index); } // notes it; the window grants

	// Asleep: the game calls none of these.
	void PassCombat() { _pastWarsData.PassWar(CurId); }

private:
	PastWarsData &_pastWarsData;
};

}
