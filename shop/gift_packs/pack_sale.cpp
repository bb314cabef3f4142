#include "shop/gift_packs/pack_sale.h"

#include "data/tables/shop_rows.h"
#include "data/tables/table_manager.h"
#include "framework/singleton.h"
#include "player/language/language_manager.h"
#include "player/profile/player_manager.h"
#include "services/adverts/is_sdk.h"
#include "services/payments/order_ext_data.h"
#include "ui/common/advertisement_window.h"

using namespace JXLite;

namespace Main::PackSale {
namespace {

struct Viewer final : Singleton<Viewer>, engine::Living, IIsRewardedVideo {
	std::function<void()> reward;

	void OnRewardedVideoAdRewarded(const std::string &, const std::string &, int, bool) override {
		if (const auto due = std::exchange(reward, nullptr))
			due();
	}
};

}

int PriceKind(const ShopGiftPackCfg &pack) {
	return pack.Price.empty() ? ForAdvert : pack.Price[0];
}

int PriceValue(const ShopGiftPackCfg &pack) {
	return pack.Price.size() > 1 ? pack.Price[1] : 0;
}

bool IsSoldOut(const ShopGiftPackCfg &pack) {
	return PlayerDB::CountOf(PlayerManager::Ins().PlayerData.GiftTimes, pack.ID) >= pack.LimitNum;
}

void CountPurchase(const ShopGiftPackCfg &pack) {
	PlayerManager::Ins().UpdateGiftTimes(pack.ID, PlayerManager::Ins().GetGiftTimes(pack.ID) + 1);
}

const ShopGiftPackCfg *PaidPack(const OrderExtData &good, std::optional<int> packId) {
	const auto *pack = packId ? VadoZavu::TableMgr().GetTable<ShopGiftPackCfg>().Find(*packId) : nullptr;
	return pack && PriceKind(*pack) == ForMoney && good.Pays(PriceValue(*pack)) ? pack : nullptr;
}

void OfferAdvert(std::function<void()> reward) {
	Viewer::Ins().reward = std::move(reward);
	ADTool::CheckOrShowAdConfirmDialog(Tr("Q3_AD_Tip1"), Viewer::Ins());
}

}
