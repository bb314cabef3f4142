#pragma once

#include <string>

#include "battle/systems/base_battle.h"
#include "framework/args.h"

namespace DOvid {

// What analytics and windows say of a battle.
struct DOvidInfo {
	std::string kind;
	int level = 0, wave = 0;
};

// The battle of one level of the campaign. Its end is written into the player's progress.
class MainBattle final : public BaseBattle {
public:
	using BaseBattle::BaseBattle;

	int MainLevelId = 0;		   // the next one after a victory that opened it
	int MainLevelWaveId = 0;	   // the best try before this one, in percent
	bool IsMainNewLV = false;	   // for the hub
	float MonsterHpCorrection = 1; // what defeats in a row would take off the monsters; no monster asks
	int CupChange = 0;
	float WaveTime = 0; // seconds of game time

	void CreateBattle(const JXLite::Args &sceneArgs);
	void SetBattleState(EBattleState state) override;
	void BattleBegin() override;
	void OnUpdate() override;
	void BattleEnd(EBattleState result) override;
	DOvidInfo GetBattleInfo() const { return {"main", MainLevelId, GetCurrTurnNum()}; }
	int WavesHeld() const; // percent; the wave that is being fought doesn't count

	// A second life. In the campaign a hero's death goes straight to CheckBattleFail.
	bool IsCanRelive() const { return _reliveCount > 0; }
	void IncReliveCount(int count) { _reliveCount += count; }
	void HeroRelive();

	// Asleep: the game calls none of these.
	void OnHeroDeath();

private:
	void InitSystem() override;
	void CupSettlement(EBattleState result);
	void TellTasks(bool isWin) const;
	void RecordVictory();
	void RecordDefeat();

	int _reliveCount = 1;
};

}
