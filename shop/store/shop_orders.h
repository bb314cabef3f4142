// What the shop hands over, whether or not its window is open. Each grant also shows what it granted.
#pragma once

#include <string_view>

#include "data/tables/hub_enums.h"
#include "services/payments/order_ext_data.h"

namespace Main {

struct RewardShow;
struct ShopGiftPackCfg;
struct ShopResourceCfg;

// By its name, the first field of an order's text. A row's id follows; for a daily gift the slot, reward and count.
enum class EPayType { Diamond = 0, ChapterGift = 1, Key = 2, DailyGift = 3 };

namespace ShopOrders {

OrderExtData OrderOf(int moneyTemplateId, EPayType kind, std::initializer_list<int> fields);
bool Delivery(const OrderExtData &good);

bool HasBonus(const ShopResourceCfg &pack); // on its next purchase
void GrantPack(const ShopResourceCfg &pack, std::string_view reason);
void GetChapterAchievementReward(const ShopGiftPackCfg &gift);
bool CanGrant(const RewardShow &reward);
void Grant(const RewardShow &reward, std::string_view reason);

}
}
