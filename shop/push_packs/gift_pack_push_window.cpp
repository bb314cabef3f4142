/*
 * Shows a pushed pack, takes the order for it and hands out what was paid. Opening looks up the
 * pack and its price by id, and the buy button sends an order that carries this id. The paid order
 * comes back through the static Delivery, which needs no open window, while OnSecond counts down
 * and closes the window once the offer is over.
 */
#include "shop/push_packs/gift_pack_push_window.h"

#include "data/game_config.h"
#include "data/tables/shop_rows.h"
#include "data/tables/table_manager.h"
#include "player/language/language_manager.h"
#include "player/rewards/reward_display.h"
#include "player/time/time_tools.h"
#include "services/analytics/change_reasons.h"
#include "shop/offers/offer_tools.h"
#include "shop/push_packs/gift_pack_push_manager.h"

using namespace JXLite;

namespace Main {

bool GiftPackPushPresenter::Delivery(const OrderExtData &good) {
	const auto *pack = VadoZavu::TableMgr().GetTable<TimeGiftPackCfg>().Find(good.Number().value_or(0));
	// Both checks stand before the first change, because after false nothing may have changed: the
	// store keeps the order.
	if (!pack || !good.Pays(pack->RechargeId))
		return false;
	GiftPackPushManager::Ins().OnGiftPackInvalid(pack->ID, GiftPackEnd::Bought);
	OfferTools::Grant(pack->Award, TAEvents::NewResChangeReason::GiftPushReceive);
	return true;
}

void GiftPackPushPresenter::OnCreated() {
	CloseOn({"btn_close", "btn_mask"});
	ShowStars();
}

void GiftPackPushPresenter::OnOpened(const Args &args) {
	_id = args.Get<int>(0);
	const auto *pack = VadoZavu::TableMgr().GetTableData<TimeGiftPackCfg>(_id);
	const auto *money = pack ? VadoZavu::TableMgr().GetTableData<MoneyTemplateCfg>(pack->RechargeId) : nullptr;
	// The second picture is needed for the reward cells below.
	if (!money || pack->Picture.size() < 2)
		return Close();
	SetText("text_title", Tr(pack->Name));
	SetText("sub_script", Tr(pack->IncomeText));
	SetIcon("bg", pack->Picture[0]);
	SetIcon("ware", pack->Icon);
	SetTitle("btn_buy", PayTool::PriceText(money->ID));
	OnClick("btn_buy", [this, money] { PayTool::Pay({money->ID, std::to_string(_id)}, *this); });

	const std::vector<RewardShow> rewards = RewardTools::RollOnce(pack->Award);
	FillList("list_rewards", rewards.size(), [rewards, pack](int i, Pane cell) {
		RewardTools::SetRewardLabel(cell, rewards[static_cast<size_t>(i)]);
		cell.SetIcon("n22", pack->Picture[1]);
	});
	// One plus sign between each two rewards: 3 rewards give 2. The max keeps an empty list at 0,
	// where the unsigned size would wrap around.
	FillList("list_plus", std::max<size_t>(rewards.size(), 1) - 1, [](int, Pane) {});
}

void GiftPackPushPresenter::OnSecond() {
	GiftPackPushManager &packs = GiftPackPushManager::Ins();
	if (const int64_t left = packs.GetRemainTime(_id).value_or(0); left > 0)
		return SetText("text_countdown", CommonTools::GetRemainFormatTime(left - 1)); // this second has begun
	packs.EndExpiredPacks();
	Close();
}

}
