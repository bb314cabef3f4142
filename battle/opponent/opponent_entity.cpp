/*
 * Keeps the opponent's purse and the difficulty that follows the player's results. The points live
 * in the player's data, not in the entity, and select a row of the luck table.
 */
#include "battle/opponent/opponent_entity.h"

#include "data/enum_names.h"
#include "data/tables/battle_rows.h"
#include "data/tables/table_manager.h"
#include "framework/jxlite_log.h"
#include "framework/va_dozavu.h"
#include "player/data_manager.h"
#include "player/profile/player_manager.h"

using namespace JXLite;
using namespace Main;

namespace DOvid {

OpponentEntity::OpponentEntity(BaseBattle &battle, EntityType type) : PlayerEntity(battle, type) {
	Camp = ECamp::Opponent;
}

void OpponentEntity::AddSilverCoin(int amount) {
	if (amount == 0)
		return;
	// Only income counts towards the total: 30 gained and then 10 spent add 20 to SilverCoin but
	// 30 here.
	TotalSilverCoin += std::max(amount, 0);
	SilverCoin += amount;
	Debugger::Log(LogKey::DEV3, " AIAI ", Main::NameOf(Camp), " ", amount, " 当前银币：", SilverCoin, "， 最高银币：",
				  TotalSilverCoin);
}

const AILuckControlCfg *OpponentEntity::GetAILuckControlCfg(int luckyPoint) {
	const auto &rows = VadoZavu::TableMgr().GetTable<AILuckControlCfg>();
	// Searches by difficulty points, not by the row's id; without a match the caller gets null.
	const auto found = std::ranges::find(rows, luckyPoint, &AILuckControlCfg::DifficultyPoint);
	return found == rows.end() ? nullptr : &*found;
}

void OpponentEntity::UpdateAIPoint(bool isWin) {
	using namespace GameConfig::GlobalConfig;
	auto &point = PlayerManager::Ins().PlayerData.LuckyPoint;
	const int highest = static_cast<int>(VadoZavu::TableMgr().GetTable<AILuckControlCfg>().size()) - 1;
	const int moved = point + GlobalInt(isWin ? Q3WinDifficultyPointChange : Q3LoseDifficultyPointChange);
	// A win stops at the row count less one, and either result stops at 0. With 5 rows, 3 points
	// and a change of 2, a win gives 4. An empty table makes highest -1, which the outer max lifts
	// to 0.
	point = std::max(isWin ? std::min(moved, highest) : moved, 0);
}

}
