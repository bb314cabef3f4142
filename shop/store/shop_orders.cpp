#include "shop/store/shop_orders.h"

#include "data/enum_names.h"
#include "data/event_ids.h"
#include "data/records/local_data_manager.h"
#include "data/records/purchases/first_pay_data.h"
#include "data/tables/shop_rows.h"
#include "data/tables/table_manager.h"
#include "framework/events/event_manager.h"
#include "framework/va_dozavu.h"
#include "player/items/sim_data_manager.h"
#include "player/rewards/reward_tools.h"
#include "player/rewards/show_reward.h"
#include "player/sound/sound_manager.h"
#include "services/analytics/change_reasons.h"
#include "shop/gift_packs/pack_sale.h"
#include "shop/offers/offer_tools.h"
#include "shop/store/shop_manager.h"
#include "ui/common/rewards/reward_pop_window.h"

#include <boost/describe/enum.hpp>

using namespace JXLite;
namespace Reason = JXLite::TAEvents::NewResChangeReason;

namespace Main {

BOOST_DESCRIBE_ENUM(EPayType, Diamond, ChapterGift, Key, DailyGift)

namespace ShopOrders {
namespace {

FirstPayData &FirstPurchases() {
	return VadoZavu::DBMgr().Load<FirstPayData>();
}

bool DeliverPack(const OrderExtData &good, std::string_view reason) {
	const auto *pack = VadoZavu::TableMgr().GetTable<ShopResourceCfg>().Find(good.Number(1).value_or(0));
	if (!pack || pack->ResourceNum.size() < 2 || pack->Price.size() != 1 || !good.Pays(pack->Price[0]))
		return false;
	GrantPack(*pack, reason);
	return true;
}

bool DeliverChapterGift(const OrderExtData &good) {
	const ShopGiftPackCfg *gift = PackSale::PaidPack(good, good.Number(1));
	if (gift)
		GetChapterAchievementReward(*gift);
	return gift != nullptr;
}

// Whether any day's shelf sells it at this price.
bool IsGift(const RewardShow &reward, int price) {
	const auto isIt = [&](const RewardShow &other) { return other.Id == reward.Id && other.Number == reward.Number; };
	return std::ranges::any_of(VadoZavu::TableMgr().GetTable<ShopDayCfg>(), [&](const ShopDayCfg &row) {
		return row.ShopCategory == static_cast<int>(EDailyShopType::DailyGift) && row.Price == price &&
			   std::ranges::any_of(RewardTools::GetAllPossibleReward(row.ShopGoods), isIt);
	});
}

// The reward is the order's own: the slot may hold something else by now, or be gone.
bool GetRewardDailyGift(const OrderExtData &good) {
	const std::optional<int> slot = good.Number(1), id = good.Number(2), count = good.Number(3);
	if (!slot || !id || !count)
		return false;
	const RewardShow reward = RewardTools::GetRewardShowById(*id, *count);
	if (!CanGrant(reward) || !(good.isOurs || IsGift(reward, good.FuncId)))
		return false;
	SoundManager::Ins().PlayEft(SystemDefine::SoundNameDefine::ShopBuy);
	Grant(reward, Reason::ShopBuyItemGet);
	ShopManager::Ins().BuyGoods(*slot, EDailyShopType::DailyGift);
	VadoZavu::EventMgr().SendMessage(EventConfig::OnBuyShopGoods);
	return true;
}

}

OrderExtData OrderOf(int moneyTemplateId, EPayType kind, std::initializer_list<int> fields) {
	OrderExtData good{moneyTemplateId, std::string(NameOf(kind))};
	for (const int field : fields)
		good.Ext += fmt::format(";{}", field);
	return good;
}

bool Delivery(const OrderExtData &good) {
	const std::optional<EPayType> kind = FromName<EPayType>(good.Field(0));
	if (!kind)
		return false;
	switch (*kind) {
		case EPayType::Diamond: return DeliverPack(good, Reason::ShopPayDiamondGet);
		case EPayType::Key: return DeliverPack(good, Reason::ShopPayKeyGet);
		case EPayType::ChapterGift: return DeliverChapterGift(good);
		case EPayType::DailyGift: return GetRewardDailyGift(good);
	}
	return false;
}

bool HasBonus(const ShopResourceCfg &pack) {
	return pack.ExtraReward.size() >= 2 &&
		   (pack.ExtraType == BonusAlways ||
			(pack.ExtraType == BonusOnce && FirstPurchases().IsFirstPay(std::to_string(pack.ID))));
}

void GrantPack(const ShopResourceCfg &pack, std::string_view reason) {
	std::vector<ItemsStruct> items{{pack.ResourceNum.at(0), pack.ResourceNum.at(1)}};
	if (HasBonus(pack)) {
		items.push_back({pack.ExtraReward[0], pack.ExtraReward[1]});
		if (pack.ExtraType == BonusOnce)
			FirstPurchases().PutId(std::to_string(pack.ID));
	}
	SimDataManager::Ins().AddResItemList(items, reason);
	std::vector<RewardShow> shown;
	for (const ItemsStruct &item : items)
		shown.push_back(RewardTools::GetRewardShowById(item.Id, item.Num));
	RewardPopPresenter::Show(std::move(shown));
}

void GetChapterAchievementReward(const ShopGiftPackCfg &gift) {
	OfferTools::GrantPack(gift, Reason::ShopChapterReward);
}

// What has no row has no name.
bool CanGrant(const RewardShow &reward) {
	return reward.Number > 0 && !reward.Name.empty();
}

void Grant(const RewardShow &reward, std::string_view reason) {
	SimTools::ShowReward({.RewardDic = {{reward.Id, reward.Number}}, .IsAddRwd = true}, reason);
}

}
}
