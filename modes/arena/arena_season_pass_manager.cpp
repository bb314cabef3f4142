/*
 * Keeps the pass record in step with the running season and turns flames into levels. Init sorts
 * the table rows by season and level; the record behind Data() holds the player's level, the full
 * flag and the season it belongs to. OnUpdate, EnterScene and Delivery call CheckUpdateSeason,
 * which moves the record on when the open season differs from it. RefreshSeasonExp then trades
 * flames for levels, as it does upon a change of resources. Bought levels go through CheckBuyLv,
 * which the window calls for diamonds and Delivery for money.
 */
#include "modes/arena/arena_season_pass_manager.h"

#include "data/event_ids.h"
#include "data/game_config.h"
#include "data/global_keys.h"
#include "data/player_system_unlock.h"
#include "data/records/local_data_manager.h"
#include "data/records/progress/items_data.h"
#include "data/tables/mode_rows.h"
#include "data/tables/table_manager.h"
#include "framework/jxlite_log.h"
#include "hub/city/city_presenter.h"
#include "modes/arena/season_manager.h"
#include "player/data_manager.h"
#include "player/items/sim_data_manager.h"
#include "player/time/time_tools.h"
#include "player/unlock/system_unlock_manager.h"
#include "services/analytics/change_reasons.h"
#include "services/analytics/ta_sdk.h"
#include "services/payments/order_ext_data.h"

#include <ranges>

using namespace JXLite;
using Main::SystemDefine::BtnState;

namespace Main {
namespace {

constexpr auto PassFeature = SystemDefine::PlayerSystemUnlock::ArenaSeasonPass;
// The index is the offer's value less one: Level3 has the value 3, reads entry 2 and gives 10
// levels. The entries have to keep the order of the enum.
constexpr int LevelsBought[] = {1, 5, 10, 10}; // by ArenaSeasonPassBuyLv
// The purchases log their own values, 1 to 4, so 0 is free for levels gained with flames.
constexpr int RisenByFlames = 0;			   // for analytics, beside the purchases

}

void ArenaSeasonPassManager::Init() {
	// Later code reads Need[0], the item, and Need[1], the count, without looking at the size, so
	// shorter rows are left out here. A level left out makes the one before it count as the last.
	// The map points into the table and owns nothing.
	for (const ArenaSeasonPassCfg &row : VadoZavu::TableMgr().GetTable<ArenaSeasonPassCfg>())
		if (row.Need.size() >= 2)
			_seasons[row.SeasonId][row.Level] = &row;
	Data();
	VadoZavu::EventMgr().AddListener(EventConfig::OnResourceChange, *this, [this] { RefreshSeasonExp(); });
}

ArenaSeasonPassData &ArenaSeasonPassManager::Data() {
	return VadoZavu::DBMgr().Load<ArenaSeasonPassData>();
}

// The season

// A season may end, and a pass may open, while the player stays in one scene.
void ArenaSeasonPassManager::OnUpdate() {
	// The exchange stores the new second and hands back the old one, so the season is checked once
	// per second of the clock and not in every frame.
	const int64_t now = CommonTools::GetUtcTimeStamp();
	if (std::exchange(_checkedAt, now) != now)
		CheckUpdateSeason();
}

// A locked feature counts as no season at all. Unlocking it in mid-season therefore looks like a
// change of season, and CheckUpdateSeason picks it up.
int ArenaSeasonPassManager::OpenSeason() const {
	const ArenaSeasonCfg *season = SeasonManager::Ins().CurrentSeasonCfg();
	const bool isOpen = season && SystemUnlockManager::Ins().CheckSystemUnlock(PassFeature);
	return isOpen ? season->ID : ArenaSeasonPassData::NoSeason;
}

void ArenaSeasonPassManager::CheckUpdateSeason() {
	const int season = OpenSeason();
	if (season == Data().ActiveCenterId)
		return;
	// The error is only logged. Such a season has no levels, so GetCurSeasonCfgs returns an empty
	// map and the button stays locked. A closed pass is no error and isn't logged.
	if (CheckSeasonOpen() && !_seasons.contains(season))
		JXLiteLog::LogError("没有找到赛季配置:", season);
	// This has to come before RefreshSeasonExp, which does nothing while the record belongs to
	// another season.
	Data().CheckSeasonUpdate(season);
	RefreshSeasonExp(); // flames may have been gathered before it opened
	RefreshSeasonState();
}

void ArenaSeasonPassManager::ResetActivityItem(int seasonId) {
	// Looked up by its id and not as the current season, since it may be over by now. An unknown
	// season, or no flames held, changes nothing.
	const ArenaSeasonCfg *season = VadoZavu::TableMgr().GetTable<ArenaSeasonCfg>().Find(seasonId);
	SimDataManager &items = SimDataManager::Ins();
	if (const int held = season ? items.GetResItemNum(season->ExpItem) : 0; held > 0)
		items.ChangeResItemNum(season->ExpItem, -held, {});
}

const ArenaSeasonPassManager::Levels &ArenaSeasonPassManager::GetCurSeasonCfgs() const {
	// Callers get a reference in either case, so a closed pass is told by empty() and there is no
	// null to check.
	static const Levels none;
	const auto found = _seasons.find(OpenSeason());
	return found == _seasons.end() ? none : found->second;
}

BtnState ArenaSeasonPassManager::CheckSeasonBtnState() const {
	if (GetCurSeasonCfgs().empty())
		return BtnState::Lock;
	return CheckReceiveReward() ? BtnState::ShowRedPonit : BtnState::HideRedPoint;
}

void ArenaSeasonPassManager::RefreshSeasonState() {
	CityPresenter::RefreshButton(PassFeature);
}

// Levels

ArenaSeasonPassManager::Progress ArenaSeasonPassManager::GetProgress() const {
	const Levels &levels = GetCurSeasonCfgs();
	const auto level = levels.find(Data().SeasonCurLv);
	// Without a row for the player's level both numbers are 0. Once the pass is full the bar shows
	// need[1] of need[1], say 100/100, whatever is held.
	if (level == levels.end())
		return {};
	const std::vector<int> &need = level->second->Need;
	return {Data().SeasonFull == 1 ? need[1] : SimDataManager::Ins().GetResItemNum(need[0]), need[1]};
}

// Heard after every change of a count. So the flames are taken from the record itself, which tells nobody.
void ArenaSeasonPassManager::RefreshSeasonExp() {
	const Levels &levels = GetCurSeasonCfgs();
	ArenaSeasonPassData &pass = Data();
	// Between the start of a new season and the next check the record still holds the old level,
	// which the new season's flames must not raise.
	if (levels.empty() || pass.ActiveCenterId != OpenSeason())
		return;
	// Need is the price of leaving a level. If levels 1 and 2 cost 100 and 120, 250 flames lead to
	// level 3 with 30 left.
	while (levels.contains(pass.SeasonCurLv)) {
		const std::vector<int> &need = levels.at(pass.SeasonCurLv)->Need;
		if (SimDataManager::Ins().GetResItemNum(need[0]) < need[1])
			break;
		// Nothing is taken at the last level, so without the break the loop would not end. The
		// flag is written once, not again at each later change.
		if (IsAtLastLevel()) {
			if (pass.SeasonFull == 0)
				pass.SeasonFull = 1;
			break;
		}
		pass.SeasonCurLv = *pass.SeasonCurLv + 1;
		// The level has moved on already, but need still refers to the row of the level just left,
		// so the right price is taken.
		VadoZavu::DBMgr().Load<ItemsData>().AddItem({need[0], -need[1]}, {});
		TrackLevel(RisenByFlames);
	}
	RefreshSeasonState();
}

// Also true while the pass is closed, as an empty map has no next level. CheckBuyLv and Delivery
// count on that.
bool ArenaSeasonPassManager::IsAtLastLevel() const {
	return !GetCurSeasonCfgs().contains(*Data().SeasonCurLv + 1);
}

// Reads the level from the record, so it is to be called after the level was raised.
void ArenaSeasonPassManager::TrackLevel(int changeType) const {
	TASDK::Track(TAEvents::ArenaseasonpassLevelChange,
				 TAParams::ArenaseasonpassLevelChange{changeType, Data().SeasonCurLv, OpenSeason()}, true);
}

void ArenaSeasonPassManager::TrackExpGain(int itemId, int num, std::string_view reason) const {
	// Asks for the season itself and not for OpenSeason, so flames gained while the pass is still
	// locked are tracked as well.
	const ArenaSeasonCfg *season = SeasonManager::Ins().CurrentSeasonCfg();
	if (!season || season->ExpItem != itemId)
		return;
	const int fromBattle = reason == TAEvents::NewResChangeReason::FightEndMain;
	TASDK::Track(TAEvents::ArenaseasonpassExpChange,
				 TAParams::ArenaseasonpassExpChange{fromBattle, Data().SeasonCurLv, season->ID, num}, true);
}

// Rewards

RewardMap ArenaSeasonPassManager::RewardsOf(const ArenaSeasonPassCfg &level, Grade grade) {
	return RewardTools::FromPairs(grade == Grade::SeasonPassFree ? level.Free : level.Base);
}

// A grade without rewards has no cell to tap, so it doesn't count.
bool ArenaSeasonPassManager::CanReceiveAt(int level) const {
	// at() throws for a level without a row, so pass the keys of GetCurSeasonCfgs, as
	// CheckReceiveReward does.
	return std::ranges::any_of(Grades, [&](Grade grade) {
		return StateOf(level, grade) == ArenaSeasonPassState::CanReceive &&
			   !RewardsOf(*GetCurSeasonCfgs().at(level), grade).empty();
	});
}

bool ArenaSeasonPassManager::CheckReceiveReward() const {
	return std::ranges::any_of(GetCurSeasonCfgs() | std::views::keys,
							   [this](int level) { return CanReceiveAt(level); });
}

// Purchases

int ArenaSeasonPassManager::GetBuyLvNeedDiamond(ArenaSeasonPassBuyLv type) {
	using namespace GameConfig::GlobalConfig;
	// Level4 is sold for money and costs 0 diamonds here, so callers must sort it out before they
	// ask whether the player can afford it.
	switch (type) {
		case ArenaSeasonPassBuyLv::Level1: return GlobalInt(Q3ArenaSeasonPassBuyLevel1);
		case ArenaSeasonPassBuyLv::Level2: return GlobalInt(Q3ArenaSeasonPassBuyLevel2);
		case ArenaSeasonPassBuyLv::Level3: return GlobalInt(Q3ArenaSeasonPassBuyLevel3);
		default: return 0;
	}
}

bool ArenaSeasonPassManager::CheckBuyLvNeedDiamondState(ArenaSeasonPassBuyLv type) {
	return SimDataManager::Ins().GetResItemNum(GameConfig::Diamond) >= GetBuyLvNeedDiamond(type);
}

void ArenaSeasonPassManager::CheckBuyLv(ArenaSeasonPassBuyLv type) {
	if (IsAtLastLevel())
		return;
	// The map can't be empty here, since IsAtLastLevel would have been true.
	const int last = GetCurSeasonCfgs().rbegin()->first;
	const int wanted = *Data().SeasonCurLv + LevelsBought[static_cast<int>(type) - 1];
	Data().SeasonCurLv = std::min(wanted, last);
	// Levels beyond the last fill the pass up. With 30 levels, 10 more at level 27 give 37, so the
	// player gets level 30 and a full pass; at level 20 they give exactly 30, and the last bar is
	// still to be filled.
	if (wanted > last)
		Data().SeasonFull = 1;
	TrackLevel(static_cast<int>(type));
}

// Without a pass, or with nothing left to gain from it, the order stays with the store and comes again at every start
// until a season has room for it.
bool ArenaSeasonPassManager::Delivery(const OrderExtData &good) {
	using namespace GameConfig::Purchase;
	ArenaSeasonPassManager &pass = Ins();
	// An order may arrive before the season was checked, and what it brings must go to the record
	// of the open season.
	pass.CheckUpdateSeason();
	if (good.Number() != good.FuncId || pass.GetCurSeasonCfgs().empty())
		return false;
	if (good.FuncId == ArenaSeasonPassBaseId && !CheckSeasonBuy(Grade::SeasonPassBase)) {
		BuySeasonPass(Grade::SeasonPassBase);
	} else if (good.FuncId == ArenaSeasonPassLvId && !pass.IsAtLastLevel()) {
		pass.CheckBuyLv(ArenaSeasonPassBuyLv::Level4);
		// Counted upon delivery and not at the tap, so a payment that is broken off uses up no
		// turn.
		Data().MoneyBuyTimes = *Data().MoneyBuyTimes + 1;
	} else {
		return false;
	}
	RefreshSeasonState();
	return true;
}

}
