#include "shop/boxes/shop_pop_item.h"

#include "data/tables/hero_rows.h"
#include "data/tables/table_manager.h"
#include "framework/va_dozavu.h"
#include "heroes/display/hero_tool.h"
#include "player/language/language_manager.h"
#include "player/rewards/reward_tools.h"

namespace Main {

RewardShow ShopPopItem::Describe() const {
	const auto *fruit = IsFruit ? JXLite::VadoZavu::TableMgr().GetTable<DivineTreeFruitCfg>().Find(RewardId) : nullptr;
	if (!fruit)
		return RewardTools::GetRewardShowById(RewardId, Num);
	return {.Id = RewardId,
			.Number = Num,
			.Quality = fruit->Quality,
			.Name = Tr(fruit->FruitName),
			.Icon = fruit->FruitIcon};
}

ShopPopItem GetShopPopItem(int rewardId, int count) {
	const RewardShow reward = RewardTools::GetRewardShowById(rewardId, count);
	if (reward.Type != SystemDefine::RewardType::Hero)
		return {.Num = count, .Icon = reward.Icon, .RewardId = rewardId};
	const auto [cards, progressType] = HeroTool::GetHeroChipProgressType(rewardId);
	return {rewardId, ShopPopItem::Hero, count, reward.Icon, cards.owned, cards.needed, static_cast<int>(progressType),
			rewardId};
}

}
