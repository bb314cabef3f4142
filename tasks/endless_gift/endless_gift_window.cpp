#include "tasks/endless_gift/endless_gift_window.h"

#include "data/tables/shop_rows.h"
#include "engine/ui/list.h"
#include "framework/jxlite_log.h"
#include "player/language/language_manager.h"
#include "player/rewards/reward_display.h"
#include "shop/gift_packs/pack_sale.h"
#include "shop/purchases/pay_tool.h"
#include "tasks/activities/active_tag_window.h"
#include "tasks/activities/activity_window.h"
#include "tasks/activities/operation_activity_manager.h"
#include "tasks/endless_gift/endless_gift.h"
#include "ui/ui_manager.h"

using namespace JXLite;

namespace Main {
namespace {

ActivityInfo ChainInfo() {
	return OperationActivityManager::Ins().GetActivityInfo(EActivityType::EndlessGift);
}

void FillRewards(Pane item, const GiftStruct &gift) {
	constexpr int cells = 4;
	if (std::ssize(gift.RwdDic) > cells)
		JXLiteLog::LogError("The bag ", gift.Config->Reward, " holds more than 4 rewards: a step shows no more");
	int shown = 0;
	for (const auto &[id, count] : gift.RwdDic)
		if (shown < cells)
			RewardTools::SetRewardLabel(item.Inside(fmt::format("reward{}", shown++)),
										RewardTools::GetRewardShowById(id, count));
	item.SetPage("rewardNum", std::max(shown - 1, 0));
}

void FillButton(Pane button, const ShopGiftPackCfg &step) {
	const int stall = EndlessGift::GetGiftEndlessStall(), kind = PackSale::PriceKind(step);
	button.SetPage("state", step.Stall < stall			  ? "taken"
							: kind == PackSale::ForAdvert ? "advert"
							: kind == PackSale::ForMoney  ? "price"
														  : "free");
	if (kind == PackSale::ForMoney)
		button.SetText("text_price", PayTool::PriceText(PackSale::PriceValue(step)));
	button.SetPage("colour", step.Stall == stall ? "amber" : "teal");
	button.SetPage("reddot", step.Stall == stall && kind != PackSale::ForMoney);
	button.SetVisible("lock", step.Stall > stall);
	button.Content().SetGrey(step.Stall < stall);
	button.Content().onClick.Set([&step] { EndlessGift::Take(step); });
}

}

EndlessGiftPresenter::EndlessGiftPresenter() {
	Use(ChainInfo().ActiveUI + "Win", UILayer::PopWin);
}

void EndlessGiftPresenter::OnOpened(const Args &) {
	_data = EndlessGift::GetGiftCfg(ChainInfo().RoundID);
	Child<engine::ui::Text>("text_title").SetVariable("TITLE", Tr(ChainInfo().Title));
	SetText("text_des", Tr(ChainInfo().Des));
	SetVisible("BottomBar", !VadoZavu::UIMgr().GetWindow<ActiveTagPresenter>());
	RefreshView();
	if (!_data.empty())
		Child<engine::ui::List>("list").ScrollIntoView(
			std::min(EndlessGift::GetGiftEndlessStall(), static_cast<int>(_data.size()) - 1));
}

void EndlessGiftPresenter::OnSecond() {
	SetText("text_time", ActivityWindow::TimeLeft(EActivityType::EndlessGift));
}

void EndlessGiftPresenter::RefreshView() {
	FillList("list", _data.size(), [this](int index, Pane item) { RenderListItem(static_cast<size_t>(index), item); });
}

// The gap keeps its place in the grid, so only what is on it is hidden.
void EndlessGiftPresenter::RenderListItem(size_t index, Pane item) const {
	const GiftStruct &gift = _data[index];
	item.SetVisible("step", gift.Config != nullptr);
	if (!gift.Config)
		return;
	FillRewards(item, gift);
	FillButton(item.Inside("btn"), *gift.Config);
	item.SetPage("lamp", gift.Config->Stall <= EndlessGift::GetGiftEndlessStall() ? "lit" : "dark");
	item.SetPage("arrow", ArrowAt(index));
}

std::string_view EndlessGiftPresenter::ArrowAt(size_t index) const {
	constexpr std::string_view winding[] = {"right", "down", "down", "left"};
	const size_t count = _data.size();
	const size_t last = count % 4 == 0 && _data[count - 2].Config ? count - 2 : count - 1;
	return index == last ? "none" : winding[index % 4];
}

}
