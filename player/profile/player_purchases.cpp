/*
 * Records one-time purchases and works out what can still be collected from them: growth funds,
 * first-recharge packs and the limited gift. Buying and receiving only write ids, fund lines, days
 * and times into the profile; the Check methods later combine these with the tables, the levels
 * passed and the calendar. The recording methods neither test whether a step is allowed nor hand
 * out the reward, so both are up to the caller.
 */
#include "player/profile/player_manager.h"

#include "data/tables/shop_rows.h"
#include "data/tables/table_manager.h"
#include "framework/va_dozavu.h"
#include "player/data_manager.h"
#include "player/time/time_tools.h"
#include "shop/fund/fund_tools.h"

using namespace Main::SystemDefine;

namespace Main {
namespace {

constexpr int FirstPack = 1, LargestPack = 3, RewardDays = 3;

bool Has(const std::vector<int> &list, int value) {
	return std::ranges::count(list, value) > 0;
}

// A missing id counts as an empty list. It is tested first, so that at isn't asked for a key it
// lacks.
bool Has(const PlayerDB::IdLists &lists, int id, int value) {
	return lists.contains(id) && Has(lists.at(id), value);
}

std::vector<int> Now() {
	return CommonTools::Date2TimeList(TimeManager::GetCurDateTime());
}

}

// Growth funds

bool PlayerManager::CheckFundBuy(int type, FundLevel level) const {
	return Has(PlayerData.AllFundBuy, type, static_cast<int>(level));
}

void PlayerManager::BuyFund(int type, FundLevel level) {
	// The first purchase of a type creates its list. A repeated one adds a second entry, which
	// changes nothing for CheckFundBuy, as it only asks whether the line is there.
	PlayerData.AllFundBuy.Edit([=](auto &bought) { bought[type].push_back(static_cast<int>(level)); });
}

void PlayerManager::ReceiveFundReward(int type, int passLv, FundLevel level) {
	PlayerData.AllFundReceive.Edit([=](auto &taken) { taken[type][passLv].push_back(static_cast<int>(level)); });
}

bool PlayerManager::CheckReceiveReward(int type) const {
	const auto &taken = *PlayerData.AllFundReceive;
	const int passed = FundTools::GetCurPassLv();
	for (const ActivityFundCfg *row : FundTools::GetFundConfig(type))
		for (const FundLevel line : {FundLevel::FundFree, FundLevel::FundBase, FundLevel::FundPremium}) {
			// The free line needs only the level, the other two also their purchase. With level 12
			// passed and only the base line bought, row 10 offers its free and base rewards, and
			// row 15 offers nothing yet.
			const bool isOpen = row->ID <= passed && (line == FundLevel::FundFree || CheckFundBuy(type, line));
			if (isOpen && !(taken.contains(type) && Has(taken.at(type), row->ID, static_cast<int>(line))))
				return true;
		}
	return false;
}

// A fund opens once the last level of the one before it has been passed.
BtnState PlayerManager::CheckFundBtnState(int type) const {
	// A type with no rows before it counts as open. The rows must be in rising order of level,
	// because back() is taken for the last one.
	const auto before = FundTools::GetFundConfig(type - 1);
	if (!before.empty() && FundTools::GetCurPassLv() < before.back()->ID)
		return BtnState::Lock;
	return CheckReceiveReward(type) ? BtnState::ShowRedPonit : BtnState::HideRedPoint;
}

int PlayerManager::GetOpenFundViewType() const {
	// A reward that waits comes before a line that could be bought. The loops stay separate, or an
	// earlier fund with an unbought line would hide a later one with a reward. With neither, the
	// answer is 1.
	const std::vector<int> open = FundTools::GetUnlockConfigType();
	for (const int type : open)
		if (CheckReceiveReward(type))
			return type;
	for (const int type : open)
		if (!CheckFundBuy(type, FundLevel::FundBase) || !CheckFundBuy(type, FundLevel::FundPremium))
			return type;
	return 1;
}

// The first recharge

void PlayerManager::BuyFirstRecharge(int id) {
	PlayerData.NewFirstRechargeBuyIds.Edit([id](auto &ids) { ids.push_back(id); });
	// Paid for twice, it keeps its first day, or the next day's gift would be locked again.
	PlayerData.NewFirstRechargeBuyTime.Edit([id](auto &times) { times.try_emplace(id, Now()); });
}

// Record each day once: CheckShowFirstCharge compares the number of entries with the number of
// rewards, so a repeat would count as another day.
void PlayerManager::ReceiveFirstReward(int id, int day) {
	PlayerData.NewFirstRechargeReceive.Edit([=](auto &taken) {
		taken[id].push_back(day);
		std::ranges::sort(taken[id]);
	});
}

FirstRechargeState PlayerManager::CheckReceiveFirstReward(int id, int day) const {
	const auto &times = *PlayerData.NewFirstRechargeBuyTime;
	if (!Has(PlayerData.NewFirstRechargeBuyIds, id) || !times.contains(id))
		return FirstRechargeState::Lock;
	// Compares day numbers, not spans of 24 hours. For a pack bought at 23:00 on day 100, day 0 is
	// open at once and day 1 as soon as Today() answers 101.
	const auto boughtOn = std::chrono::floor<std::chrono::days>(CommonTools::TimeList2Date(times.at(id)));
	if (TimeManager::Today() - boughtOn.time_since_epoch().count() < day)
		return FirstRechargeState::Lock;
	return Has(PlayerData.NewFirstRechargeReceive, id, day) ? FirstRechargeState::Received
															: FirstRechargeState::CanReceive;
}

bool PlayerManager::CheckFirstRechargeReceive(int id) const {
	for (int day = 0; day < RewardDays; ++day)
		if (CheckReceiveFirstReward(id, day) == FirstRechargeState::CanReceive)
			return true;
	return false;
}

bool PlayerManager::CheckShowFirstCharge() const {
	const auto *pack = JXLite::VadoZavu::TableMgr().GetTableData<FirstRechargeCfg>(FirstPack);
	const auto &taken = *PlayerData.NewFirstRechargeReceive;
	// Counts the days taken: with three rewards and two days taken, the pack still shows. A pack
	// without a table row never counts as all taken, so it shows too.
	const bool isAllTaken = pack && taken.contains(FirstPack) && taken.at(FirstPack).size() >= pack->Reward.size();
	return !Has(PlayerData.NewFirstRechargeBuyIds, FirstPack) || !isAllTaken;
}

void PlayerManager::ResetFirstShowTime() {
	PlayerData.FirstRechargePopTime = Now();
}

// The limited gift and the largest first pack exclude each other.
bool PlayerManager::CheckPotatoGiftShow() const {
	if (Has(PlayerData.NewFirstRechargeBuyIds, LargestPack) || PlayerData.IsPotatoGiftBuy == 1)
		return false;
	if (PlayerData.PotatoGiftPopTime->empty())
		return true;
	const std::chrono::hours lifetime(GlobalInt(GameConfig::GlobalConfig::PotatoGift));
	// The last moment still counts: with a lifetime of 48 hours, the gift shows at exactly 48
	// hours and is gone a second later.
	return TimeManager::GetCurDateTime() - CommonTools::TimeList2Date(PlayerData.PotatoGiftPopTime) <= lifetime;
}

}
