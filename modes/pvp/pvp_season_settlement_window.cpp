/*
 * Shows the rank that a given number of trophies stands for, under a season's name. The rank is
 * worked out from the argument, not from the manager, whose trophies may have been reset by now.
 */
#include "modes/pvp/pvp_season_settlement_window.h"

#include "data/tables/mode_rows.h"
#include "data/tables/table_manager.h"
#include "modes/pvp/pvp_manager.h"
#include "player/language/language_manager.h"

using namespace JXLite;

namespace Main {

void PvPSeasonSettlementPresenter::OnOpened(const Args &args) {
	const PvPSeasonCfg *season = VadoZavu::TableMgr().GetTable<PvPSeasonCfg>().Find(args.Get<int>(0));
	const int rank = PvPManager::FindRankCfgByTrophies(args.Get<int>(1)).ID;
	// A season whose row is gone from the table still gets its window, titled with the mode's
	// general name.
	SetText("action/title", Tr(season ? season->NameKey : "PVPFunctionName"));
	SetIcon("rank_level_icon", PvPManager::GetPvPRankLevelIcon(rank));
	SetText("rank_level", PvPManager::GetPvPRankLevelLanguage(rank));
	Transition("action/open").Play();
}

}
