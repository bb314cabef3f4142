#include "tasks/endless_gift/endless_gift.h"

#include "data/records/local_data_manager.h"
#include "data/tables/shop_rows.h"
#include "data/tables/table_manager.h"
#include "services/analytics/change_reasons.h"
#include "shop/gift_packs/gift_pack_tool.h"
#include "shop/gift_packs/pack_sale.h"
#include "shop/offers/offer_tools.h"
#include "shop/purchases/pay_tool.h"
#include "tasks/activities/operation_activity_manager.h"
#include "tasks/endless_gift/endless_gift_window.h"
#include "ui/common/tip_hud_window.h"
#include "ui/ui_manager.h"

#include <algorithm>

using namespace JXLite;
using namespace Main::PackSale;

namespace Main::EndlessGift {
namespace {

constexpr EActivityType Kind = EActivityType::EndlessGift;

bool IsOfRunningChain(const ShopGiftPackCfg &step) {
	return step.Part == OperationActivityManager::Ins().GetActivityInfo(Kind).RoundID;
}

bool IsReached(const ShopGiftPackCfg &step) {
	constexpr int inOrder = 1;
	return step.GiftType != inOrder || step.Stall <= GetGiftEndlessStall();
}

// An order may come back in a later chain. It is granted, but neither skips a step nor sells out one that lies ahead.
void GetRewardSuccess(const ShopGiftPackCfg &step) {
	OfferTools::Grant(step.Reward, TAEvents::NewResChangeReason::EndlessRewardReceive);
	if (!IsOfRunningChain(step) || !IsReached(step))
		return;
	CountPurchase(step);
	if (step.Stall == GetGiftEndlessStall())
		VadoZavu::DBMgr().Load<EndlessGiftData>().Stall += 1;
	if (auto *window = VadoZavu::UIMgr().GetWindow<EndlessGiftPresenter>())
		window->RefreshView();
	OperationActivityManager::Ins().RefreshReddotWithType(Kind);
}

}

int GetGiftEndlessStall() {
	return VadoZavu::DBMgr().Load<EndlessGiftData>().Stall;
}

bool HasFreeStep() {
	return std::ranges::any_of(VadoZavu::TableMgr().GetTable<ShopGiftPackCfg>(), [](const ShopGiftPackCfg &step) {
		return step.Stall == GetGiftEndlessStall() && IsOfRunningChain(step) &&
			   (PriceKind(step) == ForAdvert || PriceKind(step) == ForFree);
	});
}

bool CheckCanBuy(const ShopGiftPackCfg &step, bool isShowTip) {
	if (IsSoldOut(step))
		return false;
	if (!IsReached(step) && isShowTip)
		SimTools::ShowStringTipHud("Common_Get_Rewards_Before");
	return IsReached(step);
}

void Take(const ShopGiftPackCfg &step) {
	if (!CheckCanBuy(step, true))
		return;
	if (PriceKind(step) == ForAdvert)
		OfferAdvert([&step] { GetRewardSuccess(step); });
	else if (PriceKind(step) == ForMoney)
		PayTool::Pay({.FuncId = PriceValue(step), .Ext = std::to_string(step.ID)});
	else if (PriceKind(step) == ForFree)
		GetRewardSuccess(step);
}

bool Delivery(const OrderExtData &good) {
	const ShopGiftPackCfg *step = PaidPack(good, good.Number());
	if (step)
		GetRewardSuccess(*step);
	return step != nullptr;
}

std::vector<GiftStruct> GetGiftCfg(int partId) {
	std::vector<GiftStruct> steps = GiftPackTool::GetGiftCfg(partId, false, true);
	if (steps.size() % 4 == 3)
		steps.emplace_back();
	for (size_t third = 2; third + 1 < steps.size(); third += 4)
		std::swap(steps[third], steps[third + 1]);
	return steps;
}

}
