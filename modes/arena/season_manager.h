#pragma once

#include <optional>
#include <vector>

#include "data/records/modes/competitive_data.h"
#include "data/records/reward_show.h"
#include "engine/async/task.h"
#include "framework/base_manager.h"

namespace Main {

struct ArenaSeasonCfg;
struct SeasonEdition;

// The seasons of the trophy ladder. Who has trophies enough joins the one that runs. At the first change of scene after
// its end they are paid for the best rank they reached, and set back by the rank they hold. A season that another one
// takes the place of before its end is only put aside.
class SeasonManager : public BaseManager<SeasonManager> {
public:
	SeasonManager() : BaseManager(33) {}

	void Init() override;
	void EnterScene(JXLite::BaseScene *scene) override;

	bool IsDuringSeason() const { return CurrentSeasonCfg() != nullptr; }
	const ArenaSeasonCfg *CurrentSeasonCfg() const;
	const ArenaSeasonCfg *FindPrevCloseSeasonCfg() const;
	int64_t CurrentEndTimestamp() const; // 0 while none runs
	int64_t SecondsLeft() const;		 // the same
	int RoadSeason() const; // whose rows the trophy road pays: the one that began last, but not before the player's own
							// is settled; 0 before the first

	static int CupThreshold(); // from so many trophies on a player takes part
	static bool IsJoinSeason();
	static Main::SeasonData &SeasonData();

	bool ShouldSeasonSettlement() const;
	void CheckAndSettleSeason();
	void InitSeasonData(); // joins the running season, if the player may, or takes it up again
	void NoteTrophies();   // after they have changed: joins, and keeps the season's best
	bool IsShowingResult() const { return _showing && !_showing->IsDone(); } // also between two of its windows

	// Asleep: the game calls none of these.
	const ArenaSeasonCfg *FindNextCloseSeasonCfg() const;

private:
	// What the windows tell of a season that is settled and saved already.
	struct Result {
		int bestCups = 0, lastCups = 0, resetCups = 0;
		bool isPaidBefore = false;
		std::vector<RewardShow> rewards;
	};

	static SeasonEdition Joined();
	static void PutAside(SeasonEdition season);
	static void TakeUp(const SeasonEdition &season);
	static Result Settle();
	static engine::Task<> ShowResult(Result result);

	std::vector<const ArenaSeasonCfg *> _seasons; // by their beginnings
	std::optional<Result> _untold;				  // waits for the hub: a battle wouldn't stand still for it
	std::optional<engine::Task<>> _showing;
};

}
