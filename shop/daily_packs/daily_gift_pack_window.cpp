/*
 * Shows the packs of one part at a time under three tabs, along with the month's reward track.
 * _tab is an index into both Tabs and Parts, so the two must keep the same order. OnSecond lets
 * DailyGiftPacks catch up with the clock before it writes the countdowns, and the refresh methods
 * redraw from the saved data after a tab change, a grant or a claim. A pack whose advert is
 * running waits in _gift until the reward callback takes it.
 */
#include "shop/daily_packs/daily_gift_pack_window.h"

#include "data/records/local_data_manager.h"
#include "data/records/purchases/gift_pack_data.h"
#include "data/tables/shop_rows.h"
#include "engine/ui/graph.h"
#include "framework/jxlite_log.h"
#include "player/language/language_manager.h"
#include "player/rewards/reward_display.h"
#include "player/time/time_tools.h"
#include "player/tools/effect_tools.h"
#include "services/analytics/params/economy_params.h"
#include "services/analytics/params/player_params.h"
#include "services/analytics/ta_events.h"
#include "services/analytics/ta_sdk.h"
#include "shop/gift_packs/pack_sale.h"
#include "shop/offers/offer_tools.h"
#include "ui/common/advertisement_window.h"
#include "ui/common/pop_up_tools.h"
#include "ui/common/res_bar.h"

using namespace JXLite;
using Main::DailyGiftPacks::Parts;

namespace Main {
namespace {

// In the order of the parts.
constexpr struct {
	// Null in reportedAs means that a tap on the tab is not reported.
	const char *button, *title, *reportedAs;
} Tabs[] = {{"btn_gift1", "ShopGiftPack1", "ad_click_daily_gift"},
			{"btn_gift2", "ShopGiftPack3", "ad_click_weekly_gift"},
			{"btn_gift3", "ShopGiftPack5", nullptr}};

constexpr int FirstStall = 1;
constexpr int AdvertIdBeforeParts = 5; // analytics knows the adverts of the parts 2 to 4 as 7 to 9

}

void DailyGiftPackPresenter::OnCreated() {
	CloseOn({"button_return"});
	ResourcesBar::Host(*this).SetShopCallback([this] { Close(); });
	ShowStars();
	for (size_t tab = 0; tab < std::size(Tabs); ++tab)
		OnClick(Tabs[tab].button, [this, tab] {
			OnTagChanged(tab);
			if (Tabs[tab].reportedAs)
				TASDK::Track(TAEvents::ButtonClick, TAParams::ButtonClick{Tabs[tab].reportedAs}, true);
		});
}

void DailyGiftPackPresenter::OnSecond() {
	// First, because it may move the boundary that the countdown below is measured to.
	DailyGiftPacks::UpdateRefreshTime();
	// The seconds left fall from call to call, so a rise means that the month has turned: 1
	// before, some 2.6 million after. The initial 0 makes the first call redraw as well.
	const int64_t before = std::exchange(_monthLeft, DailyGiftPacks::UpdateRewardProgress());
	if (_monthLeft > before) // a new month
		RefreshRewardProgressView();
	SetText("text_countdown_time", CommonTools::GetRemainFormatTime(DailyGiftPacks::GetPartRemainTime(Parts[_tab])));
	SetText("text_countdown_remainder", Tr("ShopGiftPack8") + CommonTools::GetRemainFormatTime(_monthLeft));
}

// What the player does

void DailyGiftPackPresenter::OnTagChanged(size_t tab) {
	_tab = tab;
	SetPage("bg_color", static_cast<int>(tab));
	SetText("text_title", Tr(Tabs[tab].title));
	// Fills the countdowns at once instead of at the next tick; it reads _tab, which must be set
	// by then.
	OnSecond();
	RefreshView();
	Transition("turn").Play();
}

void DailyGiftPackPresenter::OnClickGift(const ShopGiftPackCfg &pack) {
	if (PackSale::IsSoldOut(pack))
		return;
	if (!CommonTools::NeedsAdvert(pack))
		return FreeDailyGift(pack);
	if (!DailyGiftPacks::IsFree(pack))
		return PayTool::Pay(OfferTools::OrderOf(pack), *this);
	// Kept for OnRewardedVideoAdRewarded, which takes the pack from here and not from its
	// arguments.
	_gift = &pack;
	ADTool::CheckOrShowAdConfirmDialog(Tr("Q3_AD_Tip1"), *this);
}

void DailyGiftPackPresenter::FreeDailyGift(const ShopGiftPackCfg &pack) {
	DailyGiftPacks::DoDelivery(pack);
	RefreshView();
}

void DailyGiftPackPresenter::OnRewardedVideoAdRewarded(const std::string &, const std::string &, int, bool isVip) {
	// Emptied while it is read, so a second callback for the same advert finds null and grants
	// nothing.
	const ShopGiftPackCfg *pack = std::exchange(_gift, nullptr);
	if (!pack)
		return;
	FreeDailyGift(*pack);
	if (!isVip && pack->Stall == FirstStall)
		TASDK::Track(TAEvents::AdPlaySuccess, TAParams::AdPlaySuccess{AdvertIdBeforeParts + pack->Part}, true);
}

void DailyGiftPackPresenter::OnStageRewardClick(int index, int rewardId) {
	// False also covers a stage already claimed or not yet next in line; the tap then shows what
	// the reward is.
	if (DailyGiftPacks::ClaimStage(index))
		RefreshRewardProgressView();
	else
		PopUpTools::ShowPopUp(rewardId, 1);
}

// What is shown

void DailyGiftPackPresenter::RefreshView() {
	SetGifts();
	RefreshRewardProgressView();
	for (size_t tab = 0; tab < std::size(Tabs); ++tab) {
		Child<engine::ui::Button>(Tabs[tab].button).SetSelected(tab == _tab);
		Inside(Tabs[tab].button).SetPage("reddot", DailyGiftPacks::ShouldShowRedDot(Parts[tab]));
	}
}

void DailyGiftPackPresenter::SetGifts() {
	const std::vector<GiftStruct> gifts = DailyGiftPacks::GetGifts(Parts[_tab]);
	FillList("list_gift", gifts.size(), [this, gifts](int i, Pane cell) {
		const GiftStruct &gift = gifts[static_cast<size_t>(i)];
		CommonTools::SetGift(cell, gift, static_cast<int>(_tab),
							 [this](const GiftStruct &tapped) { OnClickGift(*tapped.Config); });
		cell.SetText("text_name", Tr(gift.Config->Name));
		cell.SetVisible("seal", !gift.Config->Discount.empty());
		cell.SetPage("btn_buy/reddot", gift.Reddot);
	});
}

void DailyGiftPackPresenter::RefreshRewardProgressView() {
	const DailyGiftPackData &saved = VadoZavu::DBMgr().Load<DailyGiftPackData>();
	const DailyGiftPacks::Stages stages = DailyGiftPacks::GetRewardProgressCfgs();
	std::vector<RewardShow> rewards;
	for (const RechargeAccumulatedCfg *stage : stages) {
		const std::vector<RewardShow> held = RewardTools::RollOnce(stage->Reward);
		// A stage has one label, so it must hold one reward. Any other number ends the method here
		// and leaves the track as it was drawn.
		if (held.size() != 1)
			return Debugger::LogError(LogKey::DEV3, "阶段奖励类型数量不为1");
		// The stages before this one have each added a reward, so the size is this stage's index;
		// with RewardCount 2, indices 0 and 1 are claimed.
		const bool isClaimed = std::ssize(rewards) < saved.RewardCount;
		RewardShow &reward = rewards.emplace_back(held.front());
		reward.Selected = reward.ShowMask = isClaimed;
		reward.RedDot = !isClaimed && saved.RechargeDay >= stage->NeedDay;
	}

	SetText("text_day", std::to_string(saved.RechargeDay));
	// GetProgress counts in stages, so the bar's maximum is their number, raised to 1 when there
	// are none.
	SetBar("progress_bar", DailyGiftPacks::GetProgress(stages, saved.RechargeDay),
		   static_cast<double>(std::max<size_t>(stages.size(), 1)));
	FillList("list_stage", stages.size(), [this, stages, rewards](int i, Pane item) {
		const RewardShow &reward = rewards[static_cast<size_t>(i)];
		item.Content().SetWidth(Child("list_stage").Width() / static_cast<float>(stages.size()));
		item.SetText("day", std::to_string(stages[static_cast<size_t>(i)]->NeedDay));
		RewardTools::SetRewardLabel(item.Inside("reward"), reward, false);
		item.OnClick("reward", [this, i, id = reward.Id] { OnStageRewardClick(i, id); });
		item.SetVisible("bg_effect", reward.RedDot != 0);
		CommonTools::CreatEffect(item.Child<engine::ui::Graph>("bg_effect"), "light-purple");
	});
}

}
