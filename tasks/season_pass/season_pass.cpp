/*
 * Keeps the level, the claims and the purchases of the season's pass. The activity's round picks
 * the season's rows, and the level is a number in the saved record. Item changes lead to
 * RefreshSeasonExp, which pays for levels; claims go from Claimable to ReceiveReward, and paid
 * orders arrive at Delivery. Each of these changes the record first and then calls ShowChange, so
 * the red dot and the window read the new state.
 */
#include "tasks/season_pass/season_pass.h"

#include "data/game_config.h"
#include "data/records/local_data_manager.h"
#include "data/records/progress/items_data.h"
#include "data/tables/table_manager.h"
#include "data/tables/task_rows.h"
#include "framework/jxlite_log.h"
#include "player/rewards/show_reward.h"
#include "player/time/time_tools.h"
#include "services/analytics/ta_sdk.h"
#include "services/payments/order_ext_data.h"
#include "tasks/activities/operation_activity_manager.h"
#include "tasks/season_pass/season_pass_window.h"
#include "ui/ui_manager.h"

#include <algorithm>

using namespace JXLite;

namespace Main::SeasonPass {
namespace {

constexpr EActivityType Kind = EActivityType::SeasonPass;

ActiveSeasonPassData &Record() {
	return VadoZavu::DBMgr().Load<ActiveSeasonPassData>();
}

auto Ledger() {
	return PassLedger<ActiveSeasonPassData, Track>(Record());
}

int Season() {
	return OperationActivityManager::Ins().GetActivityInfo(Kind).RoundID;
}

// The map keeps one row per level; a later row with the same level takes the place of the earlier
// one.
std::vector<const SeasonPassCfg *> RowsOf(int season) {
	engine::OrderedMap<int, const SeasonPassCfg *> byLevel;
	for (const SeasonPassCfg &row : VadoZavu::TableMgr().GetTable<SeasonPassCfg>())
		if (row.SeasonId == season)
			byLevel[row.Level] = &row;
	std::vector<const SeasonPassCfg *> rows;
	for (const auto &[level, row] : byLevel)
		rows.push_back(row);
	return rows;
}

// The red dot has to be right even without the window, which is refreshed only if there is one.
void ShowChange() {
	OperationActivityManager::Ins().RefreshReddotWithType(Kind);
	if (auto *window = VadoZavu::UIMgr().GetWindow<ActiveSeasonPassPresenter>())
		window->RefreshView();
}

}

const std::vector<std::vector<int>> &Cell::Reward() const {
	return track == Track::SeasonPassFree ? row->Free : track == Track::SeasonPassBase ? row->Base : row->Advanced;
}

SeasonPassState Cell::State() const {
	return Ledger().StateOf(row->Level, track);
}

std::string_view Cell::WhyLocked() const {
	return Ledger().WhyLocked(track);
}

// Levels

std::vector<const SeasonPassCfg *> GetCurSeasonCfgs() {
	std::vector<const SeasonPassCfg *> rows = RowsOf(Season());
	if (rows.empty())
		JXLiteLog::LogError("没有找到赛季配置:", Season());
	return rows;
}

// Null means that the season has no such level; RefreshSeasonExp finds the top by it.
const SeasonPassCfg *RowOfLevel(int level) {
	const std::vector<const SeasonPassCfg *> rows = RowsOf(Season());
	const auto row = std::ranges::find(rows, level, &SeasonPassCfg::Level);
	return row == rows.end() ? nullptr : *row;
}

int Level() {
	return Record().SeasonCurLv;
}

// It runs at every change of an item, so the flames are taken from the record itself, which tells nobody.
void RefreshSeasonExp() {
	if (!OperationActivityManager::Ins().IsActivityOpen(Kind))
		return;
	ItemsData &items = VadoZavu::DBMgr().Load<ItemsData>();
	const int before = Level();
	while (const SeasonPassCfg *row = RowOfLevel(Level())) {
		// A level is paid only if a next one exists, so at the top the flames stay unspent. With
		// 250 flames and needs of 100, 120 and 150, two levels are gained and 30 flames remain.
		if (row->Need.size() < 2 || items.GetNumById(row->Need[0]) < row->Need[1] || !RowOfLevel(Level() + 1))
			break;
		Record().SeasonCurLv += 1;
		items.AddItem({row->Need[0], -row->Need[1]}, TAEvents::NewResChangeReason::SeasonPassUpgrade);
		TASDK::Track(TAEvents::SeasonPassLevel, TAParams::SeasonPassLevel{.season_pass_lv = Level()}, true);
	}
	// One refresh at the end is enough, however many levels were gained.
	if (Level() != before)
		ShowChange();
}

// Rewards

std::vector<Cell> Claimable() {
	// Rows are the outer loop, so the front cell belongs to the first row with something to claim,
	// which RowToShow relies on. Cells without goods are left out, as there would be nothing to
	// pay.
	std::vector<Cell> cells;
	for (const SeasonPassCfg *row : RowsOf(Season()))
		for (const Track track : Tracks)
			if (const Cell cell{row, track}; cell.State() == SeasonPassState::CanReceive && !cell.Reward().empty())
				cells.push_back(cell);
	return cells;
}

bool CheckReceiveReward() {
	return !Claimable().empty();
}

// States aren't tested here, so callers must pass only cells that can be claimed. Every cell is
// noted as claimed before the rewards are shown and the views refreshed.
void ReceiveReward(const std::vector<Cell> &cells, std::string_view reason) {
	if (cells.empty())
		return;
	RewardMap rewards;
	for (const Cell &cell : cells) {
		RewardTools::MergeIntDic(rewards, RewardTools::FromPairs(cell.Reward()));
		Ledger().NoteClaimed(cell.row->Level, cell.track);
	}
	SimTools::ShowReward({.RewardDic = rewards, .IsAddRwd = true}, reason);
	ShowChange();
}

// Tracks for money

bool CheckSeasonBuy(Track track) {
	return Ledger().Owns(track);
}

// One that ends during a battle stays until the next visit to the hub. One without an end has the time 0.
bool IsOnSale(Track track) {
	const OperationActivityManager &activities = OperationActivityManager::Ins();
	const int64_t end = activities.GetActivityEndTime(Kind);
	return activities.IsActivityOpen(Kind) && (end == 0 || CommonTools::GetUtcTimeStamp() < end) &&
		   !CheckSeasonBuy(track);
}

// Whatever isn't the base track gets the high goods, so ask only for the two tracks that are sold.
int GoodsOf(Track track) {
	return track == Track::SeasonPassBase ? GameConfig::Purchase::SeasonPassBaseId
										  : GameConfig::Purchase::SeasonPassHighId;
}

// While no pass runs, or the player has the track already, the order stays with the store until the next edition.
bool Delivery(const OrderExtData &good) {
	// The number sent along with the order must equal the goods' id, as the window's buy buttons
	// send it. IsOnSale covers ownership, so a second order for the same track isn't booked again.
	for (const Track track : {Track::SeasonPassBase, Track::SeasonPassPremium})
		if (good.FuncId == GoodsOf(track) && good.Number() == good.FuncId && IsOnSale(track)) {
			Ledger().NoteBought(track);
			ShowChange();
			return true;
		}
	return false;
}

}
