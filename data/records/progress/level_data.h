#pragma once

#include "data/records/data_block.h"
#include "data/records/db_name_config.h"

namespace Main {

// The report of a battle against another player.
struct CombatLog {
	int PlayerHP = 0, OpponentHP = 0; // the score
	int Win = 0;
	int PlayerCup = 0, DifCup = 0, OpponentCup = 0; // trophies afterwards, and what the battle changed
	std::vector<int> Time;							// year, month, day, hour, minute, second
	std::vector<int> PlayerHeros, OpponentHeros;
	std::string OpponentName;
	std::vector<std::string> OpponentIcons; // avatar, frame
};
BOOST_DESCRIBE_STRUCT(CombatLog, (),
					  (PlayerHP, OpponentHP, Win, PlayerCup, DifCup, OpponentCup, Time, PlayerHeros, OpponentHeros,
					   OpponentName, OpponentIcons))

// How far the campaign has come, and the clocks and daily counters that hang on it. Times are server seconds.
class LevelData : public DataBlock {
public:
	LevelData() : DataBlock(DBNameConfig::LevelDBName) {}

	Property<int> CreatSupplyNum{*this, "CreatSupplyNum"}; // dormant
	Property<int> CurrentLevel{*this, "CurrentLevel", 1};  // the one to be won next
	Property<int> MaxLayer{*this, "MaxLayer"};			   // the best try at it, in percent
	Property<int64_t> Timing{*this, "Timing"};			   // since when the next ticket grows
	Property<int> PatrolTimes{*this, "PatrolTimes"};	   // paid with tickets today
	Property<std::vector<std::vector<int>>> EvolutionBallIds{*this, "EvolutionBallIds"}; // pairs fused once
	Property<int> CurrentChapterLevel{*this, "CurrentChapterLevel", 1};
	Property<int> ChapterPassLevel{*this, "ChapterPassLevel", 1};					   // dormant
	Property<OrderedMap<std::string, bool>> PotatoStoryData{*this, "PotatoStoryData"}; // dormant
	Property<std::vector<int>> LevelBox{*this, "LevelBox"};							   // claimed, by LevelBoxId
	Property<int64_t> AFKTimeStamp{*this, "AFKTimeStamp"};							   // since when idle rewards gather
	Property<OrderedMap<int, int>> AFKRewards{*this, "AFKRewards"};					   // found since then
	Property<int> AFKRewardTimes{*this, "AFKRewardTimes"};			  // the intervals in which that was found
	Property<int> AFKAdTimes{*this, "AFKAdTimes"};					  // idle rewards and patrols for an advert today
	Property<int> MainFailTimes{*this, "MainFailTimes"};			  // defeats since the last victory
	Property<std::vector<CombatLog>> CombatLogs{*this, "CombatLogs"}; // the newest first
	Property<int> IsShowGuidePop{*this, "IsShowGuidePop"};			  // 1 once the hint on balls was followed
	Property<int> MainChallengeCount{*this, "MainChallengeCount"};	  // campaign battles ever begun

	static constexpr int BoxesPerLevel = 3;
	// Levels count from 1, a level's boxes from 0.
	static constexpr int LevelBoxId(int level, int position) { return BoxesPerLevel * (level - 1) + position; }

	void ResetPatrolTimes(); // for a new day
	void RefreshMaxLayer(int layer) { MaxLayer = layer; }
	void UpdateTiming(int64_t timing) { Timing = timing; }
	void UpdateAFKTiming(int64_t timing); // a new night, with nothing found yet
	void UpdateLevelBox(int id);

	int GetCompatibleVer() const override { return 1; }
	bool OnCompatible(const JXLite::Json &json, int oldVer) override;

	// Asleep: the game calls none of these.
	void UpdateCombatRecords(CombatLog report);
};

}
