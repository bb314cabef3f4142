// The records of three modes that this version of the game doesn't offer. They stay so that saves keep what they hold.
#pragma once

#include "data/records/data_block.h"
#include "data/records/db_name_config.h"

namespace Main {

// Counts for a season and for a day stand side by side, and nothing here notices that either has
// ended; the caller decides when to reset. The quoted names are the keys of the stored values, so
// their spelling has to stay, odd or not, for old saves to be found.
class ArenaData : public DataBlock {
public:
	ArenaData() : DataBlock(DBNameConfig::ArenaSystemDBName) {}

	Property<int> SeasonIDForChallengeCount{*this, "SeasonIDForChallengeCount", -1};
	Property<std::optional<std::string>> SettledGroup{*this, "SettledGroup"};
	Property<int> PrepareAdTimes{*this, "PrepareAdTimes"};
	Property<int> ArenaSeasonChallengeCount{*this, "ArenaSeasonChallengeCount"};
	Property<std::vector<int>> ArenaSeasonReceiveBoxs{*this, "ArenaSeasonReceiveBoxs"};
	Property<int> ArenaDayChallengeCount{*this, "ArenaDayChallengeCount"};
	Property<std::optional<std::string>> ArenaDayChallengeDate{*this, "ArenaDayChallengeDate"};
	Property<int> SeasonIDForSeasonSettlement{*this, "SeasonIDForSeasonSettlement"};

	// The day's count and date and both season numbers stay, so the caller has to bring those up
	// to date itself.
	void SeasonReset() {
		ArenaSeasonChallengeCount = 0;
		ArenaSeasonReceiveBoxs = {};
	}
};

class TrialTowerData : public DataBlock {
public:
	TrialTowerData() : DataBlock(DBNameConfig::TrialTowerDBName) {}

	Property<int> SweepAdTimes{*this, "SweepAdTimes", 1};
	Property<int> SweepTimes{*this, "SweepTimes"};
	Property<int> IsConfirmSkill{*this, "IsConfirmSkill"};
	Property<int> FailedTimes{*this, "FailedTimes"};
	Property<int> SkillRandomTimes{*this, "SkillRandomTimes"};
	Property<int> MaxLayer{*this, "MaxLayer"};
	Property<int> CurScore{*this, "CurScore"};
	Property<int> CurboxLv{*this, "CurboxLv", 1};
	Property<std::vector<int>> Skills{*this, "Skills"};
	Property<int> RepetLayerTimesToday{*this, "RepetLayerTimesToday"};
	Property<int> InitLayerToday{*this, "InitLayerToday"};
	Property<int> ExtraTimes{*this, "ExtraTimes"};

	// The day's attempts come back; the progress stays.
	void ResetData() {
		// Matches the field's initial value, so that a new record and a reset one start the day
		// alike.
		SweepAdTimes = 1;
		Skills = {};
		// Pointers let one loop assign to the properties themselves rather than to copies. A new
		// daily count that starts at 0 has to join this list.
		for (Property<int> *count : {&SweepTimes, &IsConfirmSkill, &FailedTimes, &SkillRandomTimes,
									 &RepetLayerTimesToday, &InitLayerToday, &ExtraTimes})
			*count = 0;
	}
};

class VirusHomeData : public DataBlock {
public:
	VirusHomeData() : DataBlock(DBNameConfig::VirusHomeDBName) {}

	Property<int> LevelMax{*this, "LevelMax", 1};
	Property<int> CurDayTimes{*this, "CurDayTimes"};

	void ResetData() { CurDayTimes = 0; }
};

}
