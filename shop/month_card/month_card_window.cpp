#include "shop/month_card/month_card_window.h"

#include "data/player_system_unlock.h"
#include "data/tables/shop_rows.h"
#include "hub/city/city_presenter.h"
#include "player/language/language_manager.h"
#include "player/rewards/reward_tools.h"
#include "player/time/time_tools.h"
#include "shop/month_card/month_card_tool.h"

using namespace JXLite;
using Main::SystemDefine::MonthCardDurationType;
using Main::SystemDefine::MonthCardType;

namespace Main {

void CardOffersWindow::OnOpened(const Args &) {
	CloseOn({"btn_close", "btn_mask"});
	SetCardBtn(Inside("btn_week"), MonthCardDurationType::Week);
	SetCardBtn(Inside("btn_month"), MonthCardDurationType::Month);
	SetCardBtn(Inside("btn_season"), MonthCardDurationType::Season);
}

void CardOffersWindow::SetCardBtn(Pane label, MonthCardDurationType duration) {
	const MonthlyCardCfg *offer = MonthCardTool::GetOffer(_kind, duration);
	const bool isSold = offer && offer->PriceId.size() >= 2 && offer->BuyReward.size() >= 2;
	label.Content().SetVisible(isSold);
	if (!isSold)
		return;
	label.SetText("text_class", Tr(offer->TitleKey));
	label.SetText("text_price", MonthCardTool::GetPriceText(offer->ID));
	label.SetText("text_info", Tr("VIP_tag_01") + std::to_string(offer->BuyReward[1]));
	const OrderExtData good{offer->PriceId[1], std::to_string(static_cast<int>(duration))};
	label.OnClick("btn", [this, good] { PayTool::Pay(good, *this); });
}

void CardOffersWindow::RefreshView() {
	const int64_t deadline = MonthCardTool::GetDeadline(_kind);
	const int64_t left = std::max<int64_t>(deadline - CommonTools::GetUtcTimeStamp(), 0);
	SetPage("action/state", left > 0);
	SetText("text_active", Tr(left > 0 ? "Q3_Vip_Tip2" : "Q3_Vip_Tip1"));
	SetText("text_countdown",
			deadline == MonthCardTool::WithoutEnd ? Tr("VIP_btn_03") : CommonTools::GetRemainFormatTime(left));
}

void CardOffersWindow::OnClosed() {
	using enum SystemDefine::PlayerSystemUnlock;
	CityPresenter::RefreshButton(_kind == MonthCardType::Diamond ? MonthCard : AdMonthCard);
}

void MonthCardPresenter::OnCreated() {
	const std::vector<RewardShow> rewards = MonthCardTool::GetDayRewards(1);
	for (size_t i = 0; const char *label : {"effect_1", "effect_2"}) {
		SetVisible(label, i < rewards.size());
		if (i < rewards.size()) {
			SetTitle(label, fmt::format("{} x{}", rewards[i].Name, rewards[i].Number));
			SetIcon(label, rewards[i].Icon);
		}
		++i;
	}
}

}
