/*
 * Works out what the player can pay for and fills the cells of gift packs. SetGift lays out a
 * pack's rewards, texts and buy button and hands taps on the pack to the caller's callback.
 * GetExchangeCfg turns table rows into exchanges whose state comes from the player's exchange
 * count and holdings, and HasExchangebleByType asks it whether one can be made now. All of this
 * only reads the player's state: paying and granting are left to the callers.
 */
#include "player/rewards/reward_offers.h"

#include "data/tables/shared_rows.h"
#include "data/tables/shop_rows.h"
#include "data/tables/table_manager.h"
#include "data/tables/task_rows.h"
#include "engine/ui/root.h"
#include "framework/jxlite_log.h"
#include "framework/va_dozavu.h"
#include "player/data_manager.h"
#include "player/items/sim_data_manager.h"
#include "player/language/language_manager.h"
#include "player/profile/player_manager.h"
#include "player/rewards/reward_display.h"
#include "ui/common/pop_up_tools.h"

#include <algorithm>

using namespace JXLite;

namespace Main {
namespace {

// A pack with more rewards shows its first three, in the order of its map.
constexpr int RewardsOnAGift = 3;
constexpr int ForAnAdvert = 0, ForMoney = 1;			   // the first number of a pack's price
constexpr int FreePage = 0, PaidPage = 1, SoldOutPage = 2; // of its button
constexpr int DailyPart = 2, FirstStall = 1;

// A tap on a reward explains it, and neither presses nor buys the pack around it.
void SetGiftReward(Pane cell, int id, int count) {
	// The label's own tap handler is declined, since the one set below must also stop the event.
	// The root is captured by reference and has to outlive the cell's handlers.
	RewardTools::SetRewardLabel(cell, RewardTools::GetRewardShowById(id, count), false);
	engine::ui::Root &root = cell.Content().GetRoot();
	cell.Content().onPress.Set([&root] { root.StopPropagation(); });
	cell.Content().onClick.Set([&root, id] {
		root.StopPropagation();
		PopUpTools::ShowPopUp(id, 1);
	});
}

void SetGiftRewards(Pane comp, const RewardMap &rewards) {
	auto reward = rewards.begin();
	// With two rewards, reward0 and reward1 are filled and reward2 is hidden, which also clears
	// away what an earlier pack left there.
	for (int place = 0; place < RewardsOnAGift; ++place) {
		const std::string name = fmt::format("reward{}", place);
		const bool isUsed = reward != rewards.end();
		if (engine::ui::Element *cell = comp.Content().FindChild(name))
			cell->SetVisible(isUsed);
		if (!isUsed)
			continue;
		SetGiftReward(comp.Inside(name), reward->first, reward->second);
		++reward;
	}
}

void SetBuyButton(Pane button, const GiftStruct &gift) {
	const std::vector<int> &price = gift.Config->Price;
	// Being sold out comes before the price, so a pack with no purchases left shows neither a sum
	// nor an advert.
	if (gift.ResidueNum <= 0) {
		button.SetPage("state", SoldOutPage);
	} else if (price.size() > 1 && price[0] == ForMoney) {
		// For a paid pack the second number is the id of a money row, which holds the sum to show.
		const auto *money = VadoZavu::TableMgr().GetTableData<MoneyTemplateCfg>(price[1]);
		button.SetText("text_num", money ? fmt::format("${}", money->Price) : "");
		button.SetPage("state", PaidPage);
	} else if (!price.empty() && price[0] == ForAnAdvert) {
		button.SetText("text_free", Tr("Common_Free"));
		button.SetVisible("ad", CommonTools::NeedsAdvert(*gift.Config));
		button.SetPage("state", FreePage);
	}
}

// Type holds how often the exchange may be made. With Type 5 and 3 made, 2 are left; holding 10 of
// a cost of 12 then gives Disable. With none left the state is Empty, whatever the player holds.
// ExchangeItem needs an id and a count, or `at` throws.
ExchangeStruct DescribeExchange(const ActivityExchangeCfg &row, RewardShow reward) {
	const int costId = row.ExchangeItem.at(0), cost = row.ExchangeItem.at(1);
	const int left = row.Type - PlayerManager::Ins().GetExchangeTimes(row.Id);
	const int held = SimDataManager::Ins().GetResItemNum(costId);
	const EExchangeType whileLeft = held < cost ? EExchangeType::Disable : EExchangeType::Able;
	return {.ID = row.Id,
			.MaxTimes = row.Type,
			.ResidueTimes = left,
			.NeedHasNum = held,
			.NeedShow = RewardTools::GetRewardShowById(costId, cost),
			.RwdShow = std::move(reward),
			.State = left > 0 ? whileLeft : EExchangeType::Empty};
}

}

// The two parts add up to the amount asked for: holding 7 of 10 gives 7 covered and 3 missing.
Coverage<int> SimTools::SubResCheck(const ItemsStruct &items) {
	const int covered = std::min(SimDataManager::Ins().GetResItemNum(items.Id), items.Num);
	return {covered, items.Num - covered};
}

Coverage<std::vector<ItemsStruct>> SimTools::SubResListCheck(const std::vector<ItemsStruct> &resList) {
	Coverage<std::vector<ItemsStruct>> lists;
	for (const ItemsStruct &cost : resList) {
		const auto [covered, missing] = SubResCheck(cost);
		// Every cost gets an entry here, even with a count of 0, so this list runs parallel to
		// resList while the missing one may be shorter.
		lists.covered.push_back(missing == 0 ? cost : ItemsStruct{cost.Id, covered});
		if (missing > 0)
			lists.missing.push_back({cost.Id, missing});
	}
	return lists;
}

// Three things must hold for a pack to need no advert: the daily part, the first stall, and fewer
// purchases than DailyFreeTimes. With a limit of 1, a count of 0 is still free and a count of 1 is
// not.
bool CommonTools::NeedsAdvert(const ShopGiftPackCfg &pack) {
	return pack.Part != DailyPart || pack.Stall != FirstStall ||
		   PlayerManager::Ins().GetGiftTimes(pack.ID) >= GlobalInt(GameConfig::GlobalConfig::DailyFreeTimes);
}

// gift.Config must not be null. The tap handler keeps a copy of the gift, so that row must live as
// long as the cell can be tapped. The callback is also called for a sold-out pack and sees that in
// ResidueNum.
void CommonTools::SetGift(Pane comp, const GiftStruct &gift, int color,
						  std::function<void(const GiftStruct &)> callback) {
	SetGiftRewards(comp, gift.RwdDic);
	comp.SetPage("state", color);
	comp.SetText("text_num", gift.Config->Discount.empty() ? "" : Tr(gift.Config->Discount));
	comp.SetText("text_tag", gift.ResidueNum <= 0 ? "" : Tr("Carnivaltips04", gift.ResidueNum));
	SetBuyButton(comp.Inside("btn_buy"), gift);
	comp.Content().onClick.Set([gift, callback = std::move(callback)] { callback(gift); });
}

std::vector<ExchangeStruct> CommonTools::GetExchangeCfg(EExchangeActivity egType) {
	std::vector<ExchangeStruct> exchanges;
	for (const ActivityExchangeCfg &row : VadoZavu::TableMgr().GetTable<ActivityExchangeCfg>()) {
		if (row.Activity != static_cast<int>(egType))
			continue;
		// The bag is rolled anew on each call, so it should be one that yields the same single
		// reward every time. The size counts different ids, as equal ones were merged in the roll.
		const std::vector<RewardShow> rewards = RewardTools::RollOnce(row.Reward);
		if (rewards.size() == 1)
			exchanges.push_back(DescribeExchange(row, rewards.front()));
		else
			Debugger::LogError(LogKey::DEV5, "兑换", row.Id, "的兑换奖励的奖励类型数量不为1");
	}
	return exchanges;
}

bool CommonTools::HasExchangebleByType(EExchangeActivity egType) {
	return std::ranges::count(GetExchangeCfg(egType), EExchangeType::Able, &ExchangeStruct::State) > 0;
}

}
