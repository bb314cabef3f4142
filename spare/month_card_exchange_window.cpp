/*
 * Trades an item for more days of the diamond card. Opening finds the offer row and shows its
 * price, how much the player holds and the days gained; the button finds the row again, takes the
 * price, moves the deadline and hands out rewards. An offer that can't be used closes the window
 * as it opens, and the button counts on that.
 */
#include "spare/month_card_exchange_window.h"

#include "data/tables/shop_rows.h"
#include "data/tables/table_manager.h"
#include "player/items/sim_data_manager.h"
#include "player/language/language_manager.h"
#include "player/rewards/reward_tools.h"
#include "player/time/time_manager.h"
#include "services/analytics/change_reasons.h"
#include "shop/month_card/month_card_tool.h"
#include "shop/month_card/month_card_window.h"
#include "ui/common/pop_up_tools.h"
#include "ui/common/rewards/reward_pop_window.h"
#include "ui/ui_manager.h"

using namespace JXLite;
namespace Reason = JXLite::TAEvents::NewResChangeReason;

namespace Main {
namespace {

// Null also for a price of fewer than three parts, as PriceOf reads places 1 and 2 unchecked.
const MonthlyCardCfg *FindExchange() {
	const auto *offer = VadoZavu::TableMgr().GetTableData<MonthlyCardCfg>(MonthCardTool::EXCHANGE_CARD_ID);
	return offer && offer->PriceId.size() >= 3 ? offer : nullptr;
}

ItemsStruct PriceOf(const MonthlyCardCfg &offer) {
	return {offer.PriceId[1], offer.PriceId[2]};
}

}

void MonthCardExchangePresenter::OnCreated() {
	CloseOn({"btn_close", "btn_mask"});
	OnClick("btn_receive", [this] { OnExchangeBtnClick(); });
}

void MonthCardExchangePresenter::OnOpened(const Args &) {
	const MonthlyCardCfg *offer = FindExchange();
	if (!offer)
		return Close();
	const ItemsStruct price = PriceOf(*offer);
	const int held = SimDataManager::Ins().GetResItemNum(price.Id);
	for (const char *label : {"lab_price", "res"})
		SetIcon(label, RewardTools::IconOf(price.Id));
	// Holding exactly the price is enough.
	SetTitle("lab_price", PopUpTools::PriceMarkup(price.Num, held >= price.Num));
	SetTitle("res", std::to_string(held));
	SetText("text_days", fmt::format("+{}{}", offer->Day, Tr("Tag_Day")));
	SetText("title_content", Tr("VIP_exchange_02", price.Num));
}

void MonthCardExchangePresenter::OnExchangeBtnClick() {
	const MonthlyCardCfg &offer = *FindExchange();
	if (!PopUpTools::PayOrTell(PriceOf(offer), Reason::MonthCardExchangeConsume, "item_lack_title"))
		return;
	// Worked out before the deadline moves, handed over after it.
	const std::vector<RewardShow> rewards = MonthCardTool::GetDayRewards(MonthCardTool::SettleDays());
	// Widened before multiplying, so that many days can't overflow an int.
	MonthCardTool::UpdateMonthCardDeadline(SystemDefine::MonthCardType::Diamond, int64_t{offer.Day} * SecondsPerDay,
										   false);
	RewardTools::ReceiveCommonItemDict(rewards, Reason::MonthCardExchangeReceive);
	if (!rewards.empty())
		RewardPopPresenter::Show(rewards);
	if (auto *card = VadoZavu::UIMgr().GetWindow<MonthCardPresenter>())
		card->RefreshView();
	Close();
}

}
