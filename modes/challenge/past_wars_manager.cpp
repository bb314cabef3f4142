/*
 * Works out which old wars are open and how far each has been played, and remembers the level
 * chosen last. A war's progress is a single saved count of levels won, from which the state of
 * each level follows, together with the saved record of rewards received. StartCombat only fills
 * in the current choice, which PassCombat needs to know whose count to raise.
 */
#include "modes/challenge/past_wars_manager.h"

#include "data/player_system_unlock.h"
#include "data/records/local_data_manager.h"
#include "data/tables/mode_rows.h"
#include "data/tables/table_manager.h"
#include "framework/va_dozavu.h"
#include "player/tools/chapter_tools.h"
#include "player/unlock/system_unlock_manager.h"

using namespace JXLite;

namespace Main {

using SystemDefine::BtnState;

PastWarsManager::PastWarsManager() : BaseManager(20), _pastWarsData(VadoZavu::DBMgr().Load<PastWarsData>()) {}

int PastWarsManager::GetCombatChapterLv() {
	return CommonTools::GetCurChapter();
}

std::vector<const FightPastChallengeCfg *> PastWarsManager::OpenWars() {
	std::vector<const FightPastChallengeCfg *> wars;
	// The comparison is strict: a war with LockLv 3 opens once the player is in chapter 4. The
	// pointers lead into the loaded table and are not owned by the caller.
	for (const FightPastChallengeCfg &war : VadoZavu::TableMgr().GetTable<FightPastChallengeCfg>())
		if (war.LockLv < GetCombatChapterLv())
			wars.push_back(&war);
	return wars;
}

PastWarDefine PastWarsManager::GetLevelState(int id, int index) const {
	const int passed = GetWarIndex(id);
	// Levels count from 0, so the number won is also the index of the next one. With 2 won, levels
	// 0 and 1 are paid or waiting to be, 2 is Cur and 3 is Lock.
	if (index >= passed)
		return index == passed ? PastWarDefine::Cur : PastWarDefine::Lock;
	return CheckRewardReveice(id, index) ? PastWarDefine::Received : PastWarDefine::UnReceive;
}

int PastWarsManager::LevelsLeft() const {
	int left = 0;
	// A war of 5 levels with 2 won adds 3. The floor of 0 keeps a war with more wins than levels
	// from lowering the sum.
	for (const FightPastChallengeCfg *war : OpenWars())
		left += std::max(war->LevelDiff - GetWarIndex(war->ID), 0);
	return left;
}

BtnState PastWarsManager::CheckCurState() const {
	if (!SystemUnlockManager::Ins().CheckSystemUnlock(SystemDefine::PlayerSystemUnlock::FightPastChallenge))
		return BtnState::Lock;
	for (const FightPastChallengeCfg *war : OpenWars())
		for (int level = 0; level < war->LevelDiff; ++level)
			if (GetLevelState(war->ID, level) == PastWarDefine::UnReceive)
				return BtnState::ShowRedPonit;
	return BtnState::HideRedPoint;
}

void PastWarsManager::StartCombat(int id, int index) {
	const auto *war = VadoZavu::TableMgr().GetTableData<FightPastChallengeCfg>(id);
	// Both lists are checked before anything is written, so a bad id or index leaves the former
	// choice whole.
	if (!war || index < 0 || index >= std::ssize(war->BossShow) || index >= std::ssize(war->Monster))
		return;
	CurId = id;
	CurIndex = index;
	BossId = war->BossShow[index];
	MonsterIds = war->Monster[index];
}

}
