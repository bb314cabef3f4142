/*
 * Keeps the player's standing in the duels: trophies, rank, seasons, reward boxes and daily tries.
 * OnPvPViewOpen brings the season up to date by settling or putting aside the joined one and
 * taking up the running one. The saved PvPData holds the season being played, while the shelf from
 * Aside holds the others by id. PvpOutsidersData.Rank is derived from the trophies and the box
 * states depend on it, so UpdateRank has to follow a change of trophies.
 */
#include "modes/pvp/pvp_manager.h"

#include "data/global_keys.h"
#include "data/records/local_data_manager.h"
#include "data/records/progress/editions_data.h"
#include "data/tables/mode_rows.h"
#include "data/tables/shared_rows.h"
#include "data/tables/task_rows.h"
#include "framework/jxlite_log.h"
#include "modes/pvp/pvp_season_settlement_window.h"
#include "modes/season_calendar.h"
#include "player/data_manager.h"
#include "player/language/language_manager.h"
#include "player/profile/player_manager.h"
#include "player/rewards/reward_tools.h"
#include "services/analytics/change_reasons.h"
#include "ui/common/rewards/reward_pop_window.h"
#include "ui/ui_manager.h"

using namespace JXLite;
using Main::SystemDefine::TaskDefine::TaskBoxState;

namespace Main {
namespace {

// The places in the global row "PvPChallengeTimes"
enum TriesRule : size_t { FreeTries, TriesPerPurchase, PurchasesADay, FirstPrice, PriceStep };

int Number(TriesRule rule) {
	return GlobalInt(GameConfig::GlobalConfig::PvPChallengeTimes, 0, rule);
}

Shelf<SeasonEdition> &Aside() {
	return VadoZavu::DBMgr().Load<EditionsData>().DuelSeasons;
}

const Table<PvPRankCfg> &Ranks() {
	return VadoZavu::TableMgr().GetTable<PvPRankCfg>();
}

engine::Task<> ShowSeasonEnd(int seasonId, int trophies, std::vector<RewardShow> rewards) {
	const Args result(seasonId, trophies);
	co_await VadoZavu::UIMgr().ShowWindowAsync<PvPSeasonSettlementPresenter>(result);
	// Comes after the awaited settlement window, and is skipped for a season that pays nothing.
	if (!rewards.empty())
		RewardPopPresenter::Show(std::move(rewards));
}

}

int PvpOutsidersData::Icon() const {
	const PlayerIconCfg *row = PlayerManager::Ins().GetPlayerAvatar();
	return row ? row->ID : 0;
}

const std::string &PvpOutsidersData::Uname() const {
	return PlayerManager::Ins().GetPlayerName();
}

int PvpOutsidersData::Frame() const {
	const PlayerIconCfg *row = PlayerManager::Ins().GetPlayerAvatarFrame();
	return row ? row->ID : 0;
}

int PvpOutsidersData::Trophies() const {
	return PvPManager::Data().TrophyNum;
}

int PvpOutsidersData::Cp() const {
	return static_cast<int>(PvPManager::GetPlayerCombatPower());
}

PvPData &PvPManager::Data() {
	return VadoZavu::DBMgr().Load<PvPData>();
}

void PvPManager::UpdateRank() {
	PvpOutsidersData.Rank = FindRankCfgByTrophies(Data().TrophyNum).ID;
}

void PvPManager::OnPvPViewOpen() {
	PvPData &data = Data();
	const PvPSeasonCfg *running = FindCurrentPvPSeasonCfg();
	// Copied before SettleSeason, which clears the id and may change the trophies; the result
	// window needs the old values.
	const int joined = data.JoinSeasonID, trophies = data.TrophyNum;
	const bool isOver = ShouldSeasonSettlement(), isPaidBefore = Aside().TakeUp(joined).IsPaid;
	std::vector<RewardShow> rewards;
	// A season that is over is paid. One that isn't over, while another is running, is only put
	// aside and can be taken up again later.
	if (isOver)
		rewards = SettleSeason();
	else if (running && joined != 0 && running->ID != joined)
		PutAside(Joined());
	// Both branches above leave the id at 0, so the running season is joined in the same call.
	if (running && data.JoinSeasonID == 0) {
		data.JoinSeasonID = running->ID;
		TakeUp(Aside().TakeUp(running->ID));
	}
	// A season that was already paid is shown again only if the trophies have changed on the way.
	if (isOver && (!isPaidBefore || data.TrophyNum != trophies))
		ShowSeasonEnd(joined, trophies, std::move(rewards));
	UpdateRank();
}

SeasonEdition PvPManager::Joined() {
	const PvPData &data = Data();
	// IsPaid comes from the shelf under the joined id, so this has to be called before PutAside
	// clears that id.
	return {.Trophies = data.TrophyNum,
			.Claimed = data.SeasonReceiveBoxs,
			.IsPaid = Aside().TakeUp(data.JoinSeasonID).IsPaid};
}

void PvPManager::PutAside(SeasonEdition season) {
	// The record is filed under the current id, which must not be cleared before. The opened boxes
	// are reset after it, as they belong to the season that leaves.
	Aside().PutAside(Data().JoinSeasonID, std::move(season));
	Data().JoinSeasonID = 0;
	Data().ReceiveBoxReset();
}

// Boxes that were opened between two seasons count for the one that comes.
void PvPManager::TakeUp(const SeasonEdition &season) {
	// The higher count stands: 12 on the shelf and 8 now give 12.
	Data().TrophyNum = std::max<int>(season.Trophies, Data().TrophyNum);
	// Ids may occur twice after this, which does no harm: CheckBoxState only asks whether one is
	// there.
	Data().SeasonReceiveBoxs.Edit(
		[&](auto &opened) { opened.insert(opened.end(), season.Claimed.begin(), season.Claimed.end()); });
}

std::vector<RewardShow> PvPManager::SettleSeason() {
	SeasonEdition left = Joined();
	const PvPRankCfg &rank = FindRankCfgByTrophies(left.Trophies);
	std::vector<RewardShow> rewards;
	// A season can be settled more than once after being taken up again, but its reward is given
	// only the first time.
	if (!left.IsPaid)
		rewards = RewardTools::GetRewardsByBagIDNew(rank.SeasonReward, TAEvents::NewResChangeReason::PVPLastRankReward,
													1, true);
	left.IsPaid = true;
	PutAside(std::move(left));
	// The next season starts at the lowest trophy count of the rank named in SeasonRank. If that
	// rank is missing, the trophies aren't moved and the error is logged.
	if (Ranks().Find(rank.SeasonRank))
		Data().TrophyNum = GetRankTrophyScope(rank.SeasonRank).first;
	else
		JXLiteLog::LogError("The next season should begin in duel rank ", rank.SeasonRank, ", which isn't there");
	return rewards;
}

void PvPManager::OnWaveEnd(bool win) {
	if (!win)
		return;
	Data().TrophyNum += 1;
	UpdateRank();
}

bool PvPManager::HasNews() const {
	const auto isReady = [this](const PvPRankCfg *rank) { return CheckBoxState(rank->ID) == TaskBoxState::Available; };
	return FindShownSeasonCfg() && (std::ranges::any_of(RanksWithBox(), isReady) || GetRemainTimes() > 0);
}

// Ranks

const PvPRankCfg &PvPManager::FindRankCfgByTrophies(int stars) {
	// The function returns a reference to a row, so without rows there is nothing to return.
	if (Ranks().empty())
		throw std::runtime_error("The duels have no ranks");
	int end = 0;
	// StartNumb is the width of a rank, and the widths add up in table order. With widths 5 and
	// 10, 4 stars are in the first rank and 5 to 14 in the second; from 15 on the last row
	// applies, as it does for a row with id -1.
	for (const PvPRankCfg &rank : Ranks()) {
		end += rank.StartNumb;
		if (stars < end)
			return rank.ID == -1 ? Ranks().Rows().back() : rank;
	}
	return Ranks().Rows().back();
}

std::pair<int, int> PvPManager::GetRankTrophyScope(int rankLevel) {
	int low = 0;
	for (const PvPRankCfg &rank : Ranks()) {
		// Both ends are inclusive: with widths 5 and 10 the second rank spans 5 to 14.
		if (rank.ID == rankLevel)
			return {low, low + rank.StartNumb - 1};
		low += rank.StartNumb;
	}
	// An unknown rank gives an empty range behind the last one, such as 15 to 14.
	return {low, low - 1};
}

std::string PvPManager::GetPvPRankLevelLanguage(int rankLevel) {
	const PvPRankCfg *rank = Ranks().Find(rankLevel);
	return rank ? fmt::format("[color={}]{}[/color]", rank->RankColor, Tr(rank->NameKey)) : "";
}

std::string PvPManager::GetPvPRankLevelIcon(int rankLevel) {
	const PvPRankCfg *rank = Ranks().Find(rankLevel);
	return rank ? rank->RankIcon : "";
}

float PvPManager::GetPlayerCombatPower() {
	// The player's level stands for their combat power, and Cp passes it on.
	return static_cast<float>(PlayerManager::Ins().GetLv());
}

// Seasons

const PvPSeasonCfg *PvPManager::FindCurrentPvPSeasonCfg() {
	return SeasonCalendar::Running(SeasonCalendar::InTableOrder<PvPSeasonCfg>());
}

const PvPSeasonCfg *PvPManager::FindCloseAreanaSeasonCfg() {
	return SeasonCalendar::RunningOrNext(SeasonCalendar::InTableOrder<PvPSeasonCfg>());
}

const PvPSeasonCfg *PvPManager::FindShownSeasonCfg() {
	const PvPSeasonCfg *running = FindCurrentPvPSeasonCfg();
	return running ? running : FindCloseAreanaSeasonCfg();
}

bool PvPManager::ShouldSeasonSettlement() {
	return Data().JoinSeasonID != 0 && SeasonCalendar::IsOver<PvPSeasonCfg>(Data().JoinSeasonID);
}

// Boxes

std::vector<const PvPRankCfg *> PvPManager::RanksWithBox() {
	std::vector<const PvPRankCfg *> ranks;
	// The pointers lead into the table's own rows, so nothing is copied.
	for (const PvPRankCfg &rank : Ranks())
		if (rank.RankReward > 0)
			ranks.push_back(&rank);
	return ranks;
}

TaskBoxState PvPManager::CheckBoxState(int rankLevel) const {
	// The rank is compared first, so a box opened at a higher rank reads as Deficiency if the
	// player has dropped below it.
	if (PvpOutsidersData.Rank < rankLevel)
		return TaskBoxState::Deficiency;
	return std::ranges::count(*Data().SeasonReceiveBoxs, rankLevel) ? TaskBoxState::Opened : TaskBoxState::Available;
}

std::vector<RewardShow> PvPManager::ReceiveBox(const PvPRankCfg &rank) {
	if (!FindShownSeasonCfg() || CheckBoxState(rank.ID) != TaskBoxState::Available)
		return {};
	// Noted as opened before the reward is given, so a second call finds it Opened and returns
	// nothing.
	Data().SeasonReceiveBoxs.Edit([&](auto &opened) { opened.push_back(rank.ID); });
	return RewardTools::GetRewardsByBagIDNew(rank.RankReward, TAEvents::NewResChangeReason::PVPBoxReceive, 1, true,
											 true);
}

// Tries

void PvPManager::CheckAndResetChallengeCount() {
	const std::optional<std::string> today = CommonTools::GetTodayDateStr();
	// On the same date nothing is reset, so this can be called as often as needed.
	if (*Data().PvPDayChallengeDate == today)
		return;
	Data().PvPDayChallengeDate = today;
	Data().DailyReset();
}

int PvPManager::GetRemainTimes() {
	// With 5 free tries, 2 purchases of 3 tries each and 4 duels played, 5 + 6 - 4 = 7 remain.
	return Number(FreeTries) + Data().PvPDayDiamondBuyCount * Number(TriesPerPurchase) - Data().PvPDayChallengeCount;
}

bool PvPManager::CanBuyTimes() {
	return Data().PvPDayDiamondBuyCount < Number(PurchasesADay);
}

int PvPManager::GetBuyTimesNeedDiamond() {
	// The price rises with each purchase of the day: at a first price of 50 and a step of 10, the
	// third costs 70.
	return Number(FirstPrice) + Data().PvPDayDiamondBuyCount * Number(PriceStep);
}

}
