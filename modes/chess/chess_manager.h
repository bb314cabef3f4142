#pragma once

#include <cstdint>
#include <string>

#include "data/records/modes/chess_data.h"
#include "data/tables/hub_enums.h"
#include "engine/async/task.h"
#include "framework/base_manager.h"

namespace Main {

struct AutoChessSeasonCfg;

// Lantern chess: seasons in which the player stands for a quarter of the city, ranked by the game server and paid by
// mail. No game is played, so nothing raises the points. Without a server any quarter can be chosen, and a season ends
// unranked.
class ChessManager : public BaseManager<ChessManager> {
public:
	ChessManager(); // needs the open database

	Main::ChessData &ChessData;
	const AutoChessSeasonCfg *CurrentSeasonCfg = nullptr; // as last looked up

	void EnterScene(JXLite::BaseScene *) override { CheckAndSettleSeason(); }

	// Joins the running season and opens the chess screen. True only when the player was also asked for their quarter.
	engine::Task<bool> CheckAndEnterChess();
	engine::Task<> SetArea(int area); // stored once the server has taken it
	bool ShouldSeasonSettlement();
	engine::Task<> CheckAndSettleSeason();

	// Seasons, in the order of their starts
	bool IsDuringSeason(); // looks CurrentSeasonCfg up anew
	void RefreshSeasonCfg() { CurrentSeasonCfg = FindCurrentSeasonCfg(); }
	static int64_t GetSeasonEndTimestamp(const AutoChessSeasonCfg &season);
	static const AutoChessSeasonCfg *FindCurrentSeasonCfg();
	static const AutoChessSeasonCfg *FindPrevCloseSeasonCfg();

	static std::string AreaName(int area); // empty for none

	// Keeps the waiting window up until a request has ended. False when it failed; the player has been told.
	static engine::Task<bool> WaitFor(engine::Task<> request);

	// Asleep: the game calls none of these.
	static const AutoChessSeasonCfg *FindNextCloseSeasonCfg();

private:
	static engine::Task<> OpenAreaChoice();
	engine::Task<> SettleSeason();

	bool _isSettling = false;
};

}
